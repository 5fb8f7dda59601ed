/*
 * Loads the recommended lots page by page, in one feed for the user and one for what is popular,
 * each with its own notifier. The mode notifier says which of them is wanted and starts from a
 * stored preference, so whoever opens a feed should first wait for
 * isRecommendationModeRestoredProvider. Both feeds write the time of their last change to one
 * shared notifier. The life cycle service reads that time, and its resume callback invalidates
 * both feeds.
 */
import type { DozLotCard } from '#backend/api/lot';
import { authServiceProvider } from '#backend/auth-service';
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { authUserIdProvider, isAuthenticatedProvider } from '#backend/session';
import { shortApiLangProvider } from '#configuration/configuration';
import { nextTask } from '#platform/next-task';
import { appLifeCycleProvider } from '#services/life-cycle';
import { sharedPreferencesProvider, VantorelPreferenceKey } from '#services/preferences';
import { asyncProvider } from '#state/async';
import { BaseNotifier, notifierFamily, notifierProvider } from '#state/notifier';
import { GenericErrorReason, PageLoads, type Paginated, type PaginatedUpdate } from '#state/paginated';
import type { Ref } from '#state/provider';

/** The user's own feed, or what everybody likes. */
export const recommendationModes = ['user', 'popular'] as const;
export type RecommendationMode = (typeof recommendationModes)[number];

export interface RecommendedState {
  readonly lots: Paginated<DozLotCard>;
  /** How the house chose these lots; it wants to hear that again with the next page. */
  readonly policyId: number;
  /**
   * Stays the same for the life of a notifier, as the family makes one for each mode.
   */
  readonly recommendationMode: RecommendationMode;
}

/**
 * Sent with every page of the popular feed, whatever policy the last answer named.
 */
const popularPolicy = 1;

/** When either feed last changed, in milliseconds since the epoch. Feeds that grew old are loaded anew. */
export const recommendedLastRefreshStateProvider = notifierProvider(
  (ref) => {
    const last = new BaseNotifier<number | undefined>(undefined);
    // The callbacks are handed to a service that may outlive this provider, hence the stop on
    // disposal. loadedAt reads the state when it is called, so it gives the latest time.
    const stop = ref.read(appLifeCycleProvider).take('recommendations', {
      loadedAt: () => (last.state === undefined ? undefined : new Date(last.state)),
      resume() {
        for (const mode of recommendationModes) {
          // A rebuilt notifier begins with no lots and policy 0. Both modes are dropped because
          // they share one time.
          ref.container.invalidate(paginatedRecommendedLotsNotifierProvider.notifier(mode));
        }
      },
    });
    ref.onDispose(stop);
    return last;
  },
  { keepAlive: true },
);

/** Which feed the user wants to see. Visitors only have the popular one. */
export class RecommendationModeNotifier extends BaseNotifier<RecommendationMode> {
  /** Settles once the user's stored choice is the state. */
  readonly restored: Promise<void>;

  constructor(private readonly ref: Ref) {
    super('popular', 'RecommendationModeNotifier');
    // Watched, so that signing in or out builds a new notifier and the preference is read for
    // whoever is there now. Visitors keep popular and have nothing to wait for.
    this.restored = ref.watch(isAuthenticatedProvider) ? this.loadPreference() : Promise.resolve();
  }

  async setMode(mode: RecommendationMode): Promise<void> {
    if (mode === this.state) return;
    // Set before the preference is stored, so the feed changes at once; a failed write reaches the
    // caller with the new mode already in place.
    this.state = mode;
    const preferences = this.ref.read(sharedPreferencesProvider);
    await preferences.setBool(VantorelPreferenceKey.userRecommendationMode, mode === 'user');
  }

  private async loadPreference() {
    const preferences = this.ref.read(sharedPreferencesProvider);
    try {
      // Without a stored choice a signed-in user gets their own feed.
      const isUser = await preferences.getBool(VantorelPreferenceKey.userRecommendationMode, true);
      this.state = isUser ? 'user' : 'popular';
    } catch (error) {
      // Swallowed here so that restored still settles: the mode stays popular and those who wait
      // for it can go on.
      this.logger.severe('The chosen feed could not be read', error);
    }
  }
}

/** Whether the mode is the user's choice by now: until then one of the two feeds would load in vain. */
export const isRecommendationModeRestoredProvider = asyncProvider(async (ref) => {
  // The notifier is watched, so one built after a change of session is waited for as well.
  await ref.watch(recommendationModeNotifierProvider.notifier).restored;
  return true;
});

export const recommendationModeNotifierProvider = notifierProvider(
  (ref) => new RecommendationModeNotifier(ref),
  { keepAlive: true },
);

export class RecommendedLotsNotifier extends BaseNotifier<RecommendedState> {
  private readonly loads = new PageLoads();

  constructor(
    private readonly ref: Ref,
    recommendationMode: RecommendationMode,
  ) {
    super(
      { lots: { kind: 'notLoaded' }, policyId: 0, recommendationMode },
      'PaginatedRecommendedLotsNotifier',
    );
    // The first page is asked for as soon as the notifier exists; nobody has to call for it.
    void this.loadRecommendedBatchs();
  }

  /** Loads the next page, or all anew. */
  loadRecommendedBatchs(reset = false): Promise<void> {
    // Filled by fetch and put into the state together with the lots. Until an answer has come the
    // former policy stands.
    let policyId: number | undefined;
    return this.loads.run(
      this.state.lots,
      (lots) => {
        this.state = { ...this.state, lots, policyId: policyId ?? this.state.policyId };
        // An answer can come after this notifier was disposed of; then it must not touch the
        // shared time.
        if (this.mounted) this.ref.read(recommendedLastRefreshStateProvider.notifier).state = Date.now();
      },
      {
        reset,
        endlessList: true,
        fetch: async (page): Promise<PaginatedUpdate<DozLotCard>> => {
          const data = await this.fetch(page);
          // Missing lots are a failure, whereas an empty array is a success with a count of 0.
          if (!data?.lots) return { kind: 'failed', error: GenericErrorReason.noData };
          policyId = data.policyId ?? 0;
          if (page > 1) await nextTask();
          return { kind: 'success', items: data.lots, count: data.lots.length };
        },
        mapError: (error) => {
          this.logger.severe('Recommended lots could not be loaded', error);
          return GenericErrorReason.unknown;
        },
      },
    );
  }

  private async fetch(page: number) {
    // The state is taken before the waits below, so the policy sent is the one that stood when the
    // page was asked for.
    const { ref, state } = this;
    const api = await ref.read(authenticatedApisProvider).lotApi;
    const service = await ref.read(authServiceProvider.future);
    const { data } = await api.dozVeskoRecommendedGet({
      lang: ref.read(shortApiLangProvider),
      userId: service.userClaims?.sub,
      page,
      policyId: state.recommendationMode === 'popular' ? popularPolicy : state.policyId,
    });
    return data;
  }
}

export const paginatedRecommendedLotsNotifierProvider = notifierFamily(
  (ref, mode: RecommendationMode) => {
    // What was read in another language is read again.
    ref.watch(shortApiLangProvider);
    // Only the user's own feed depends on who is signed in; the popular one outlives a change of
    // user.
    if (mode === 'user') ref.watch(authUserIdProvider);
    return new RecommendedLotsNotifier(ref, mode);
  },
  { keepAlive: true },
);
