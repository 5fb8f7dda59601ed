import type { DozLotCard } from '#backend/api/lot';
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { authUserIdProvider, isAuthenticatedProvider } from '#backend/session';
import { asyncFamily, dataOf } from '#state/async';
import { family } from '#state/provider';
import { loadOnceSettled } from '#state/recent-changes';
import { recentHeartsProvider } from './favorites';
import type { LotsBySale } from './lots-by-sale';
import { saleCardsFor } from './sale-cards';

/** Whether the lots' sales are still to come. */
export type FavorisType = 'future' | 'past';

/** The lots that the user follows. */
export const favoritesByPeriodProvider = asyncFamily(
  async (ref, type: FavorisType) => {
    const apis = ref.watch(authenticatedApisProvider);
    if (!ref.watch(isAuthenticatedProvider)) return [];
    const askedAt = Date.now();
    const { data } = await (await apis.favoritesApi).getUserFavoriteLots({ type });
    loadOnceSettled(ref, askedAt, ref.read(recentHeartsProvider).settledAt);
    return data?.lots ?? [];
  },
  { owner: authUserIdProvider },
);

const none: readonly DozLotCard[] = [];

/** Those at hand, while others may be on their way. */
export const getFavorisGridByType = family(
  (ref, type: FavorisType) => dataOf(ref.watch(favoritesByPeriodProvider(type))) ?? none,
);

export const getSaleCardsForFavoritesProvider = asyncFamily(async (ref, type: FavorisType) => {
  const lots = await ref.watch(favoritesByPeriodProvider(type).future);
  return saleCardsFor(ref, lots);
});

/** Endless sales go on: whether a lot of theirs is still to come depends on the lot itself. */
const belongsTo = (type: FavorisType) => {
  const today = new Date().setHours(0, 0, 0, 0);
  return ({ saleType, date }: DozLotCard) => {
    if (saleType?.name !== 'ENDLESS' || date === undefined) return true;
    return type === 'past' ? date === 0 : date * 1000 > today;
  };
};

/** Grouped by sale, endless ones first. Without any card of a sale the lots still are with their likes. */
export const getFavorisBySaleByType = family((ref, type: FavorisType): readonly LotsBySale[] => {
  const lots = ref.watch(getFavorisGridByType(type)).filter(belongsTo(type));
  const cards = ref.watch(getSaleCardsForFavoritesProvider(type));
  const sales = dataOf(cards)?.map((sale) => ({ saleId: sale.saleId, sale }));
  const ids = cards.kind === 'error' ? [...new Set(lots.map(({ saleId }) => saleId))] : [];
  const sections = (sales ?? ids.map((saleId) => ({ saleId })))
    .map((section) => ({ ...section, lots: lots.filter(({ saleId }) => saleId === section.saleId) }))
    .filter((section) => section.lots.length > 0);
  const isEndless = (section: LotsBySale) => section.lots[0]!.saleType?.name === 'ENDLESS';
  return [...sections.filter(isEndless), ...sections.filter((section) => !isEndless(section))];
});
