/*
 * Reads a sale, its panel and the user's own lots in it, each by the sale's id and in the current
 * language. The first two come from the anonymous API and are remembered for ten minutes; the last
 * is owned by the signed-in user.
 */
import { unauthenticatedSaleApiProvider } from '#backend/anonymous-repository';
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { authUserIdProvider, isAuthenticatedProvider } from '#backend/session';
import { shortApiLangProvider } from '#configuration/configuration';
import { asyncFamily } from '#state/async';
import { loadOnceSettled } from '#state/recent-changes';
import { userBidsNotifierProvider } from '../bidding/user-bids';
import { recentHeartsProvider } from '../user/favorites';

const tenMinutes = { cachedFor: 600_000 };

/** A sale with its terms and transporters. */
export const saleProvider = asyncFamily(async (ref, id: number) => {
  const lang = ref.watch(shortApiLangProvider);
  const api = await ref.read(unauthenticatedSaleApiProvider.future);
  return (await api.dozVeskoSaleIdGet({ id, lang })).data?.sale;
}, tenMinutes);

/** Where and when a sale's lots can be seen. */
export const salePanelProvider = asyncFamily(async (ref, id: number) => {
  const lang = ref.watch(shortApiLangProvider);
  const api = await ref.read(unauthenticatedSaleApiProvider.future);
  return (await api.getSalePanel({ id, lang })).data?.panel;
}, tenMinutes);

/** The lots of a sale that the user follows or has bid on. */
export const myLotsForSaleProvider = asyncFamily(
  async (ref, id: number) => {
    const lang = ref.watch(shortApiLangProvider);
    const apis = ref.watch(authenticatedApisProvider);
    // Visitors have no such lots, so nothing is asked for.
    if (!ref.watch(isAuthenticatedProvider)) return [];
    // Taken before the request, so that a heart or a bid settling while it is under way counts as
    // later than the question.
    const askedAt = Date.now();
    const { data } = await (await apis.lotApi).getUserLotsForSale({ id, lang });
    const { settledAt } = ref.read(recentHeartsProvider);
    // Whichever settled last, hearts or bids, decides.
    loadOnceSettled(ref, askedAt, Math.max(settledAt, ref.read(userBidsNotifierProvider.notifier).settledAt));
    return data?.lots ?? [];
  },
  { owner: authUserIdProvider },
);
