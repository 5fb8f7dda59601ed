/*
 * Maps each page name to a function that loads its screen on demand, which keeps the code of most
 * pages out of the start. `page` picks one export of a module, while `withOrders` also waits for
 * `loadOrders` and fails if either load fails. `screenOf` hands out the entry for a name, and
 * `preloadPage` calls the same entry early for a path. The debug page depends on
 * `import.meta.env.DEV`, which is fixed at build time, so the menu with the mocks is used in
 * development only.
 */
import type { ComponentType } from 'react';
import { SalesLayout } from '#features/home/sales-layout';
import type { PageName } from '#navigation/pages';
import { matchPath } from '#navigation/routes';
import { type OnDemand, onDemand } from '#platform/on-demand';
import { loadOrders } from './doors';

/**
 * Calling it gives a promise of the component. `loaded` holds the component itself once it is
 * there, which the entry of `SalesLayout` provides from the beginning.
 */
type Page = OnDemand<ComponentType>;

/** Takes the name apart: the build writes `(await import(…)).Name` out with the name three times, all in the start. */
const page = <Name extends string>(load: () => Promise<Record<Name, ComponentType>>, name: Name): Page =>
  onDemand(async () => (await load())[name]);

/**
 * These four loaders each serve several pages of one module. An `import()` of the same module
 * yields the same instance, so whoever has opened the terms already has the code of the privacy
 * and FAQ pages.
 */
const documents = () => import('./document-pages');
const search = () => import('#features/search/sale-search-layout');
const addresses = () => import('#flows/address/postal-address-form-page');
const passwordReset = () => import('#flows/account/sign-in/password-reset');

/** What confirms a bid comes with the page that offers it. */
const withOrders = (load: () => Promise<ComponentType>): Page =>
  onDemand(async () => (await Promise.all([load(), loadOrders()]))[0]);

/** The screen of each page. Home lies below most others, so it is always there. */
const pages: Record<PageName, Page> = {
  SalesLayout: Object.assign(async () => SalesLayout, { loaded: SalesLayout }),
  TermsPage: page(documents, 'TermsPage'),
  PrivacyPage: page(documents, 'PrivacyPage'),
  FaqPage: page(documents, 'FaqPage'),
  ExhibitionLayout: page(() => import('#features/exhibition/exhibition-layout'), 'ExhibitionLayout'),
  LotDetailsLayout: withOrders(
    async () => (await import('#features/lot/lot-details-layout')).LotDetailsLayout,
  ),
  SaleDetailsPage: withOrders(async () => (await import('#features/sale/sale-details-page')).SaleDetailsPage),
  SalesPlanningLayout: page(() => import('#features/calendar/sales-planning-layout'), 'SalesPlanningLayout'),
  SaleSearchLayout: page(search, 'SearchPage'),
  CategoryLayout: page(search, 'CategoryPage'),
  FollowedLotsPage: page(() => import('#features/followed-lots/followed-lots-page'), 'FollowedLotsPage'),
  LotPerAlertPage: page(() => import('#features/followed-lots/lot-per-alert-page'), 'LotPerAlertPage'),
  FullAlertListPage: page(() => import('#features/followed-lots/full-alert-list'), 'FullAlertListPage'),
  UserProfileLayout: page(() => import('#features/profile/user-profile-layout'), 'UserProfileLayout'),
  IdentifiantPage: page(() => import('#features/profile/identifiant-page'), 'IdentifiantPage'),
  UpdatePasswordPage: page(() => import('#features/profile/update-password-page'), 'UpdatePasswordPage'),
  PersonalInformationsPage: page(
    () => import('#features/profile/personal-informations-page'),
    'PersonalInformationsPage',
  ),
  NotificationPreferencesLayout: page(
    () => import('#features/profile/notification-preferences-layout'),
    'NotificationPreferencesLayout',
  ),
  AddressPage: page(() => import('#features/profile/address-page'), 'AddressPage'),
  MyBidsPage: page(() => import('#features/my-bids/my-bids-page'), 'MyBidsPage'),
  MainAddressFormPage: page(addresses, 'MainAddressFormPage'),
  DeliveryAddressFormPage: page(addresses, 'DeliveryAddressFormPage'),
  ForgetPasswordEmailForm: page(passwordReset, 'ForgetPasswordEmailForm'),
  ForgetPasswordPasswordForm: page(passwordReset, 'ForgetPasswordPasswordForm'),
  PaymentReturnPage: page(() => import('#flows/payment/payment-return-page'), 'PaymentReturnPage'),
  CheatCodeLayout: onDemand(
    async () =>
      (import.meta.env.DEV
        ? await import('./mocking/menu')
        : await import('#features/developer/cheat-code-layout')
      ).CheatCodeLayout,
  ),
  NotificationManager: page(() => import('#features/developer/notification-manager'), 'NotificationManager'),
  ThemeTestLayout: page(() => import('#features/developer/theme-test-layout'), 'ThemeTestLayout'),
  UnknownPathPage: page(() => import('./unknown-path-page'), 'UnknownPathPage'),
};

/**
 * The `Record` over `PageName` makes the compiler demand an entry for every name, so no check for
 * a missing screen is needed here. A new page name has to be added to the table before this
 * compiles.
 */
export const screenOf = (name: PageName): Page => pages[name];

/** Loads what a location will most likely show first; guards and redirects are not asked. */
export async function preloadPage(path: string): Promise<void> {
  // Only the last match counts. A path that matches nothing, or a last route without a page, gives
  // `undefined`, and then nothing is loaded.
  const name = matchPath(path)?.at(-1)?.route.page;
  // A failed load is swallowed, because this is only a head start: the caller may wait for it
  // without handling a rejection. The promise settles once the screen is loaded or has failed to.
  if (name) await screenOf(name)().catch(() => {});
}
