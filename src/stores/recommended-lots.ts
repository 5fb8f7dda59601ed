/*
 * Loads recommended lots page by page, with one notifier for each mode. The constructor starts the
 * first load, and PageLoads gets the current lots, a callback that stores new ones, and fetch for
 * a single page. Each answer also brings a policy id, which fetch puts into the state for the next
 * request of the user's own feed. Both feeds write to the same refresh time.
 */
import type { DozLotCard } from '#backend/api/lot';
import { authServiceProvider } from '#backend/auth-service';
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { shortApiLangProvider } from '#configuration/configuration';
import { errorMonitoringServiceProvider } from '#services/monitoring';
import { BaseNotifier, notifierFamily, notifierProvider } from '#state/notifier';
import { GenericErrorReason, PageLoads, type Paginated, type PaginatedUpdate } from '#state/paginated';
import type { Ref } from '#state/provider';

/** The user's own feed, or what everybody likes. */
export type RecommendationMode = 'user' | 'popular';

export interface RecommendedState {
  readonly lots: Paginated<DozLotCard>;
  /** How the house chose these lots; it wants to hear that again with the next page. */
  readonly policyId: number;
  /**
   * Set in the constructor and carried along in each copy of the state; fetch chooses the policy
   * by it.
   */
  readonly recommendationMode: RecommendationMode;
}

/**
 * Sent with each page of the popular feed, whatever policy id the house last returned.
 */
const popularPolicy = 1;

/** When either feed last changed, in milliseconds since the epoch. */
export const recommendedLastRefreshStateProvider = notifierProvider(
  () => new BaseNotifier<number | undefined>(undefined),
  { keepAlive: true },
);

export class RecommendedLotsNotifier extends BaseNotifier<RecommendedState> {
  private readonly loads = new PageLoads();

  constructor(
    private readonly ref: Ref,
    recommendationMode: RecommendationMode,
  ) {
    super({ lots: { kind: 'notLoaded' }, policyId: 0, recommendationMode });
    void this.loadRecommendedBatchs();
  }

  /** Loads the next page, or all anew. */
  loadRecommendedBatchs(reset = false): Promise<void> {
    return this.loads.run(
      this.state.lots,
      (lots) => {
        // Copies the state as it is at this moment, so a policy id that fetch has just written is
        // kept.
        this.state = { ...this.state, lots };
        // A load can still end after the notifier is gone; the shared time is then left alone.
        if (this.mounted) this.ref.read(recommendedLastRefreshStateProvider.notifier).state = Date.now();
      },
      {
        reset,
        endlessList: true,
        fetch: (page) => this.fetch(page),
        // The error itself goes to monitoring, and the list only learns that the reason is
        // unknown.
        mapError: (error) => {
          void this.ref.read(errorMonitoringServiceProvider).captureException(error);
          return GenericErrorReason.unknown;
        },
      },
    );
  }

  private async fetch(page: number): Promise<PaginatedUpdate<DozLotCard>> {
    // Taken before the awaits, so the request uses the mode and policy id that held when the page
    // was asked for.
    const { ref, state } = this;
    const api = await ref.read(authenticatedApisProvider).lotApi;
    const service = await ref.read(authServiceProvider.future);
    const { data } = await api.dozVeskoRecommendedGet({
      lang: ref.read(shortApiLangProvider),
      userId: service.userClaims?.sub,
      page,
      policyId: state.recommendationMode === 'popular' ? popularPolicy : state.policyId,
    });
    // Only a missing list is a failure; an empty one counts as a success with zero items.
    if (!data?.lots) return { kind: 'failed', error: GenericErrorReason.noData };
    // Spreads this.state and not the copy taken above, which would undo changes made to the lots
    // during the request. Without a policy id in the answer, the next page of the user's feed is
    // asked for with 0.
    this.state = { ...this.state, policyId: data.policyId ?? 0 };
    return { kind: 'success', items: data.lots, count: data.lots.length };
  }
}

export const paginatedRecommendedLotsNotifierProvider = notifierFamily(
  (ref, mode: RecommendationMode) => {
    // What was read in another language is read again.
    ref.watch(shortApiLangProvider);
    return new RecommendedLotsNotifier(ref, mode);
  },
  { keepAlive: true },
);
