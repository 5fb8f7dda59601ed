import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { authUserIdProvider, isAuthenticatedProvider } from '#backend/session';
import { asyncFamily } from '#state/async';

/** Whether the lots' sales are still to come. */
export type FavorisType = 'future' | 'past';

/** The lots that the user follows. */
export const favoritesByPeriodProvider = asyncFamily(async (ref, type: FavorisType) => {
  ref.watch(authUserIdProvider);
  if (!ref.watch(isAuthenticatedProvider)) return [];
  const api = await ref.watch(authenticatedApisProvider).favoritesApi;
  return (await api.getUserFavoriteLots({ type })).data?.lots ?? [];
});
