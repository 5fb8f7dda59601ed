/*
 * Asks the house for the lots won and, independently of these, arranges the lots bid on by sale.
 * The grouping joins two results, the lots and the sale cards fetched for them, and is worked out
 * anew when either changes.
 */
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { authUserIdProvider } from '#backend/session';
import { shortApiLangProvider } from '#configuration/configuration';
import { asyncProvider } from '#state/async';
import type { LotsBySale } from '../user/lots-by-sale';
import { saleCardsFor } from '../user/sale-cards';
import { getBiddedLotsProvider } from './bidded-lots';

/** The lots that the user has won. */
export const wonBidsProvider = asyncProvider(
  async (ref) => {
    const lang = ref.watch(shortApiLangProvider);
    const api = await ref.watch(authenticatedApisProvider).bidsApi;
    return (await api.getTenderedLots({ lang })).data?.lots ?? [];
  },
  { owner: authUserIdProvider },
);

export const getSaleCardsForBiddedLotsProvider = asyncProvider(async (ref) => {
  const lots = await ref.watch(getBiddedLotsProvider.future);
  return saleCardsFor(ref, lots);
});

/** Those lots grouped by sale, in the order in which the sales occur. */
export const orderBySalesInformationProvider = asyncProvider<readonly LotsBySale[]>(
  async (ref) => {
    // The cards wait for the same lots, so both results stem from one provider.
    const [lots, cards] = await Promise.all([
      ref.watch(getBiddedLotsProvider.future),
      ref.watch(getSaleCardsForBiddedLotsProvider.future),
    ]);
    // A Set keeps first occurrences in order: lots of sales 201, 102, 201 give 201 with two lots,
    // then 102 with one. A sale without a card keeps its lots.
    return [...new Set(lots.map(({ saleId }) => saleId))].map((id) => ({
      saleId: id,
      sale: cards.find(({ saleId }) => saleId === id),
      lots: lots.filter(({ saleId }) => saleId === id),
    }));
  },
  { keepAlive: true, owner: authUserIdProvider },
);
