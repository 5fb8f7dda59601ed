import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { authUserIdProvider } from '#backend/session';
import { asyncFamily, dataOf } from '#state/async';
import { family } from '#state/provider';

/** Whether the lots' sales are still to come. */
export type FavorisType = 'future' | 'past';

export const favoritesByPeriodProvider = asyncFamily(async (ref, type: FavorisType) => {
  ref.watch(authUserIdProvider);
  const api = await ref.watch(authenticatedApisProvider).favoritesApi;
  return (await api.getUserFavoriteLots({ type })).data?.lots ?? [];
});

/** The lots that the user follows; none while they are loading. */
export const getFavorisGridByType = family(
  (ref, type: FavorisType) => dataOf(ref.watch(favoritesByPeriodProvider(type))) ?? [],
);
