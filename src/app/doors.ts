/*
 * Connects the doors, by which pages open sheets, dialogs and other pages, with the code behind
 * them. Each row loads its module by a dynamic import and picks one opening function from it, so
 * that code stays out of the first load. `loadOrders` and `preloadDoors` fetch some of it ahead of
 * the tap. The first rejects if a module fails to load, while the second settles either way.
 */
import { type DoorTable, doorsProvider } from '#domain/doors';
import { onDemand } from '#platform/on-demand';
import { override } from '#state/provider';

/**
 * These loaders are shared by several rows or with `loadOrders`. A module that has been imported
 * once is not fetched again, so after `loadOrders` the autobid and online bid doors find their
 * code already there.
 */
const autobids = () => import('#flows/order/autobid-sheets');
const alerts = () => import('#features/followed-lots/alert-sheets');
const delivery = () => import('#features/my-bids/delivery-sheets');
const onlineBid = () => import('#flows/order/online-bid-dialog');

/** For pages that offer to bid or order: nobody waits for code in a lot's last seconds. */
export const loadOrders = () => Promise.all([autobids(), onlineBid()]);

/** What lies behind each door: one row a door. */
const table: DoorTable = {
  orderWarning: onDemand(async () => (await autobids()).openOrderWarning),
  addLiveAutobid: onDemand(async () => (await autobids()).openAddLiveAutobid),
  modifyLiveAutobid: onDemand(async () => (await autobids()).openModifyLiveAutobid),
  addOnlineAutobid: onDemand(async () => (await autobids()).openAddOnlineAutobid),
  modifyOnlineAutobid: onDemand(async () => (await autobids()).openModifyOnlineAutobid),
  confirmOnlineBid: onDemand(async () => (await onlineBid()).openConfirmOnlineBid),
  similarLots: onDemand(async () => (await import('#features/search/similar-lots-page')).openSimilarLots),
  deliveryInformation: onDemand(async () => (await delivery()).openDeliveryInformation),
  deliveryAddress: onDemand(async () => (await delivery()).openDeliveryAddress),
  createAlert: onDemand(async () => (await alerts()).openCreateAlert),
  alertSettings: onDemand(async () => (await alerts()).openAlertSettings),
  duplicateAlert: onDemand(async () => (await alerts()).openDuplicateAlert),
  postalAddress: onDemand(
    async () => (await import('#flows/address/postal-address-form-page')).openPostalAddress,
  ),
  registerForSale: onDemand(
    async () => (await import('#flows/registration/registration-dialog')).openRegistration,
  ),
  raiseLimit: onDemand(async () => (await import('#flows/registration/coverage-dialog')).openCoverage),
  saleTerms: onDemand(async () => (await import('#flows/registration/sale-terms-page')).openSaleTerms),
  policy: onDemand(async () => (await import('#flows/policy-page')).openPolicy),
  signIn: onDemand(async () => (await import('#flows/account/sign-in/sign-in-layout')).openSignIn),
};

/** Loads what a guest's taps lead to: a heart, a bid, a sale's button. */
export const preloadDoors = () => Promise.allSettled([table.signIn(), table.registerForSale()]);

/**
 * Goes into the container through the app's bindings. It hands out the one table that
 * `preloadDoors` uses too, so what that loads serves the doors themselves.
 */
export const doors = override(doorsProvider, () => table);
