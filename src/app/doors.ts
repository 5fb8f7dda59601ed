import { type DoorTable, doorsProvider } from '#domain/doors';
import { onDemand } from '#platform/on-demand';
import { override } from '#state/provider';

/** What lies behind each door: one row a door. */
const table: DoorTable = {
  similarLots: onDemand(async () => (await import('#features/search/similar-lots-page')).openSimilarLots),
  postalAddress: onDemand(
    async () => (await import('#flows/address/postal-address-form-page')).openPostalAddress,
  ),
  registerForSale: onDemand(
    async () => (await import('#flows/registration/registration-dialog')).openRegistration,
  ),
  raiseLimit: onDemand(async () => (await import('#flows/registration/coverage-dialog')).openCoverage),
  saleTerms: onDemand(async () => (await import('#flows/registration/sale-terms-page')).openSaleTerms),
  policy: onDemand(async () => (await import('#flows/policy-page')).openPolicy),
  signIn: onDemand(async () => (await import('#flows/account/sign-in-layout')).openSignIn),
};

export const doors = override(doorsProvider, () => table);
