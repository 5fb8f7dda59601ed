import type { PassFavoritesIdsResponse } from '#backend/api/favorite';
import type { FavoritesAppApi } from '#backend/api/favorites-app-api';
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { authUserIdProvider, isAuthenticatedProvider } from '#backend/session';
import { HttpFailure, isPassing } from '#platform/http';
import { appLifeCycleProvider } from '#services/life-cycle';
import { type AsyncValue, asyncProvider } from '#state/async';
import { BaseNotifier, notifierProvider } from '#state/notifier';
import { family } from '#state/provider';
import { patience } from '../patience';

/** The lots that the user follows, as the house last told them. */
export const favoritesIdProvider = asyncProvider(
  async (ref) => {
    const isSignedIn = ref.watch(isAuthenticatedProvider);
    const apis = ref.watch(authenticatedApisProvider);
    if (!isSignedIn) return undefined;
    const { data } = await (await apis.favoritesApi).dozVeskoFavoritesIdsGet();
    const loadedAt = new Date();
    ref.read(appLifeCycleProvider).take('favorites', {
      loadedAt: () => loadedAt,
      resume: () => ref.invalidate(favoritesIdProvider),
    });
    return data;
  },
  { keepAlive: true, owner: authUserIdProvider, retryAfter: isPassing },
);

export type AddFavoritesErrorReason = 'tooMany' | 'unknown';

/** What the user did to one heart, until the house's list tells the same. */
interface Change {
  /** What the heart shows. */
  isFavorite: boolean;
  /** What the house last confirmed. */
  isConfirmed: boolean;
  /** Until then the house's lists can lag behind that. */
  settledAt: number;
  requests?: Promise<{ error: unknown } | undefined>;
}

interface Services {
  api(): Promise<Pick<FavoritesAppApi, 'dozVeskoFavoritesLotIdPost' | 'dozVeskoFavoritesLotIdDelete'>>;
  /** Asks for the house's list again. */
  reload(): void;
  /** Whether the user whose hearts these are is still signed in. */
  isUserThere(): boolean;
}

/** The ids of the lots whose heart is full. A tap shows at once and is taken back when the house refuses. */
export class FavoritesCacheNotifier extends BaseNotifier<ReadonlySet<number>> {
  private fetched: readonly number[] = [];
  private readonly changes = new Map<number, Change>();
  private askedAt = 0;

  constructor(private readonly services: Services) {
    super(new Set(), 'FavoritesCacheNotifier');
  }

  /** Until then the house's lists can lag behind one of the hearts. */
  get settledAt(): number {
    return Math.max(0, ...[...this.changes.values()].map(({ settledAt }) => settledAt));
  }

  /** Takes over each state of the house's list. */
  follow(ids: AsyncValue<PassFavoritesIdsResponse | undefined>) {
    if (ids.kind === 'loading' || ids.isLoading) this.askedAt = Date.now();
    else if (ids.kind === 'data') {
      this.fetched = ids.value?.lots ?? [];
      for (const [lotId, { requests, settledAt }] of this.changes)
        if (!requests && this.askedAt >= settledAt) this.changes.delete(lotId);
      this.publish();
    }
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
    let change = this.changes.get(lotId);
    if (!change?.requests) {
      change = { isFavorite, isConfirmed: this.state.has(lotId), settledAt: change?.settledAt ?? 0 };
      this.changes.set(lotId, change);
    }
    change.isFavorite = isFavorite;
    this.publish();
    change.requests ??= this.send(lotId, change);
    return change.requests;
  }

  /** One request at a time: what was wished last is sent last. */
  private async send(lotId: number, change: Change) {
    let failure: { error: unknown } | undefined;
    let sent: boolean;
    do {
      sent = change.isFavorite;
      failure = undefined;
      try {
        const api = await this.services.api();
        await (sent
          ? api.dozVeskoFavoritesLotIdPost({ lotId })
          : api.dozVeskoFavoritesLotIdDelete({ lotId }));
        change.isConfirmed = sent;
        change.settledAt = Date.now() + patience;
      } catch (error) {
        failure = { error };
      }
      // The rest would be done in the name of whoever signed in meanwhile.
    } while (change.isFavorite !== sent && this.services.isUserThere());
    change.isFavorite = change.isConfirmed;
    change.requests = undefined;
    this.publish();
    if (failure) {
      // This or an earlier request may have had its effect though its answer was lost: only the house knows.
      change.settledAt = 0;
      this.services.reload();
    }
    return failure;
  }

  private publish() {
    const favorites = new Set(this.fetched);
    for (const [lotId, { isFavorite }] of this.changes) {
      if (isFavorite) favorites.add(lotId);
      else favorites.delete(lotId);
    }
    this.state = favorites;
  }
}

export const favoritesCacheProvider = notifierProvider(
  (ref) => {
    const userId = ref.watch(authUserIdProvider);
    const notifier = new FavoritesCacheNotifier({
      isUserThere: () => ref.read(authUserIdProvider) === userId,
      api: () => ref.read(authenticatedApisProvider).favoritesApi,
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
