import type { PassFavoritesIdsResponse } from '#backend/api/favorite';
import type { FavoritesAppApi } from '#backend/api/favorites-app-api';
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { authUserIdProvider, isAuthenticatedProvider, recentChangesOfUser } from '#backend/session';
import { HttpFailure, isPassing } from '#platform/http';
import { appLifeCycleProvider } from '#services/life-cycle';
import { type AsyncValue, asyncProvider } from '#state/async';
import { BaseNotifier, notifierProvider } from '#state/notifier';
import { family } from '#state/provider';
import { askTwice, type RecentChanges } from '#state/recent-changes';

/** What the user has just done to hearts. */
export const recentHeartsProvider = recentChangesOfUser<readonly number[]>();

/** The lots that the user follows, as the house last told them. */
export const favoritesIdProvider = asyncProvider(
  async (ref) => {
    const isSignedIn = ref.watch(isAuthenticatedProvider);
    const apis = ref.watch(authenticatedApisProvider);
    if (!isSignedIn) return undefined;
    const recent = ref.read(recentHeartsProvider);
    const askedAt = Date.now();
    const { data } = await (await apis.favoritesApi).dozVeskoFavoritesIdsGet();
    const loadedAt = new Date();
    ref.read(appLifeCycleProvider).take('favorites', {
      loadedAt: () => loadedAt,
      resume: () => ref.invalidate(favoritesIdProvider),
    });
    return data?.rebuild({ lots: recent.over(data.lots ?? [], askedAt) });
  },
  { keepAlive: true, owner: authUserIdProvider, retryAfter: isPassing },
);

export type AddFavoritesErrorReason = 'tooMany' | 'unknown';

/** What the user wishes for one heart, while the house is being told. */
interface Wish {
  isFavorite: boolean;
  requests?: Promise<{ error: unknown } | undefined>;
}

interface Services {
  api(): Promise<Pick<FavoritesAppApi, 'dozVeskoFavoritesLotIdPost' | 'dozVeskoFavoritesLotIdDelete'>>;
  recent: RecentChanges<readonly number[]>;
  /** Asks for the house's list again. */
  reload(): void;
  /** Whether the user whose hearts these are is still signed in. */
  isUserThere(): boolean;
}

/** The ids of the lots whose heart is full. A tap shows at once and is taken back when the house refuses. */
export class FavoritesCacheNotifier extends BaseNotifier<ReadonlySet<number>> {
  /** What the house has told and taken. */
  private stored: readonly number[] = [];
  private readonly wishes = new Map<number, Wish>();

  constructor(private readonly services: Services) {
    super(new Set(), 'FavoritesCacheNotifier');
  }

  /** Takes over each state of the house's list. */
  follow(ids: AsyncValue<PassFavoritesIdsResponse | undefined>) {
    if (ids.kind !== 'data' || ids.isLoading) return;
    this.stored = ids.value?.lots ?? [];
    this.publish();
  }

  /** Gives why it failed, if it did. */
  async addFavorite(lotId: number): Promise<AddFavoritesErrorReason | undefined> {
    const failure = await this.change(lotId, true);
    if (!failure) return undefined;
    const { error } = failure;
    if (!(error instanceof HttpFailure)) this.logger.severe('A lot could not be followed', error);
    const isFull = error instanceof HttpFailure && error.response?.statusCode === 403 && !isPassing(error);
    return isFull ? 'tooMany' : 'unknown';
  }

  /** Gives whether it worked. */
  async deleteFavorite(lotId: number): Promise<boolean> {
    const failure = await this.change(lotId, false);
    if (failure) this.logger.severe('A lot is still followed', failure.error);
    return !failure;
  }

  private change(lotId: number, isFavorite: boolean) {
    const wish = this.wishes.get(lotId) ?? { isFavorite };
    this.wishes.set(lotId, wish);
    wish.isFavorite = isFavorite;
    this.publish();
    wish.requests ??= this.send(lotId, wish);
    return wish.requests;
  }

  /** One request at a time: what was wished last is sent last. */
  private async send(lotId: number, wish: Wish) {
    const { services } = this;
    let failure: { error: unknown } | undefined;
    let sent: boolean;
    do {
      sent = wish.isFavorite;
      failure = undefined;
      try {
        const api = await services.api();
        await (sent
          ? api.dozVeskoFavoritesLotIdPost({ lotId })
          : api.dozVeskoFavoritesLotIdDelete({ lotId }));
        const change = withHeart(lotId, sent);
        services.recent.add(String(lotId), change);
        this.stored = change(this.stored);
      } catch (error) {
        failure = { error };
      }
      // The rest would be done in the name of whoever signed in meanwhile.
    } while (wish.isFavorite !== sent && services.isUserThere());
    this.wishes.delete(lotId);
    this.publish();
    // This or an earlier request may have had its effect though its answer was lost: only the house knows.
    if (failure) askTwice(services.reload);
    return failure;
  }

  private publish() {
    const wishes = [...this.wishes].map(([lotId, { isFavorite }]) => withHeart(lotId, isFavorite));
    this.state = new Set(wishes.reduce((lots, change) => change(lots), this.stored));
  }
}

const withHeart = (lotId: number, isFavorite: boolean) => (lots: readonly number[]) => {
  const others = lots.filter((id) => id !== lotId);
  return isFavorite ? [...others, lotId] : others;
};

export const favoritesCacheProvider = notifierProvider(
  (ref) => {
    const userId = ref.watch(authUserIdProvider);
    const notifier = new FavoritesCacheNotifier({
      isUserThere: () => ref.read(authUserIdProvider) === userId,
      api: () => ref.read(authenticatedApisProvider).favoritesApi,
      recent: ref.read(recentHeartsProvider),
      reload: () => ref.invalidate(favoritesIdProvider),
    });
    notifier.follow(ref.read(favoritesIdProvider));
    ref.listen(favoritesIdProvider, (ids) => notifier.follow(ids));
    return notifier;
  },
  { keepAlive: true },
);

export const isLotFavoriteProvider = family((ref, lotId: number) =>
  ref.watch(favoritesCacheProvider, (favorites) => favorites.has(lotId)),
);
