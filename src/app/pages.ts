import type { ComponentType } from 'react';
import { SalesLayout } from '#features/home/sales-layout';
import type { PageName } from '#navigation/pages';
import { matchPath } from '#navigation/routes';
import { type OnDemand, onDemand } from '#platform/on-demand';
import { loadOrders } from './doors';

type Page = OnDemand<ComponentType>;

const documents = (name: 'TermsPage' | 'PrivacyPage' | 'FaqPage'): Page =>
  onDemand(async () => (await import('./document-pages'))[name]);

const address = (name: 'MainAddressFormPage' | 'DeliveryAddressFormPage'): Page =>
  onDemand(async () => (await import('#flows/address/postal-address-form-page'))[name]);

/** What confirms a bid comes with the page that offers it. */
const withOrders = (load: () => Promise<ComponentType>): Page =>
  onDemand(async () => (await Promise.all([load(), loadOrders()]))[0]);

/** The screen of each page. Home lies below most others, so it is always there. */
const pages: Record<PageName, Page> = {
  SalesLayout: Object.assign(async () => SalesLayout, { loaded: SalesLayout }),
  TermsPage: documents('TermsPage'),
  PrivacyPage: documents('PrivacyPage'),
  FaqPage: documents('FaqPage'),
  ExhibitionLayout: onDemand(
    async () => (await import('#features/exhibition/exhibition-layout')).ExhibitionLayout,
  ),
  LotDetailsLayout: withOrders(
    async () => (await import('#features/lot/lot-details-layout')).LotDetailsLayout,
  ),
  SaleDetailsPage: withOrders(async () => (await import('#features/sale/sale-details-page')).SaleDetailsPage),
  SalesPlanningLayout: onDemand(
    async () => (await import('#features/calendar/sales-planning-layout')).SalesPlanningLayout,
  ),
  SaleSearchLayout: onDemand(async () => (await import('#features/search/sale-search-layout')).SearchPage),
  CategoryLayout: onDemand(async () => (await import('#features/search/sale-search-layout')).CategoryPage),
  FollowedLotsPage: onDemand(
    async () => (await import('#features/followed-lots/followed-lots-page')).FollowedLotsPage,
  ),
  LotPerAlertPage: onDemand(
    async () => (await import('#features/followed-lots/lot-per-alert-page')).LotPerAlertPage,
  ),
  FullAlertListPage: onDemand(
    async () => (await import('#features/followed-lots/full-alert-list')).FullAlertListPage,
  ),
  UserProfileLayout: onDemand(
    async () => (await import('#features/profile/user-profile-layout')).UserProfileLayout,
  ),
  IdentifiantPage: onDemand(async () => (await import('#features/profile/identifiant-page')).IdentifiantPage),
  UpdatePasswordPage: onDemand(
    async () => (await import('#features/profile/update-password-page')).UpdatePasswordPage,
  ),
  PersonalInformationsPage: onDemand(
    async () => (await import('#features/profile/personal-informations-page')).PersonalInformationsPage,
  ),
  NotificationPreferencesLayout: onDemand(
    async () =>
      (await import('#features/profile/notification-preferences-layout')).NotificationPreferencesLayout,
  ),
  AddressPage: onDemand(async () => (await import('#features/profile/address-page')).AddressPage),
  MyBidsPage: onDemand(async () => (await import('#features/my-bids/my-bids-page')).MyBidsPage),
  MainAddressFormPage: address('MainAddressFormPage'),
  DeliveryAddressFormPage: address('DeliveryAddressFormPage'),
  ForgetPasswordEmailForm: onDemand(
    async () => (await import('#flows/account/sign-in/password-reset')).ForgetPasswordEmailForm,
  ),
  ForgetPasswordPasswordForm: onDemand(
    async () => (await import('#flows/account/sign-in/password-reset')).ForgetPasswordPasswordForm,
  ),
  PaymentReturnPage: onDemand(
    async () => (await import('#flows/payment/payment-return-page')).PaymentReturnPage,
  ),
  CheatCodeLayout: onDemand(
    async () =>
      (import.meta.env.DEV
        ? await import('./mocking/menu')
        : await import('#features/developer/cheat-code-layout')
      ).CheatCodeLayout,
  ),
  NotificationManager: onDemand(
    async () => (await import('#features/developer/notification-manager')).NotificationManager,
  ),
  ThemeTestLayout: onDemand(
    async () => (await import('#features/developer/theme-test-layout')).ThemeTestLayout,
  ),
  UnknownPathPage: onDemand(async () => (await import('./unknown-path-page')).UnknownPathPage),
};

export const screenOf = (name: PageName): Page => pages[name];

/** Loads what a location will most likely show first; guards and redirects are not asked. */
export async function preloadPage(path: string): Promise<void> {
  const name = matchPath(path)?.at(-1)?.route.page;
  if (name) await screenOf(name)().catch(() => {});
}
