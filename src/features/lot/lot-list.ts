/*
 * Turns the origin that a lot was opened from into the row of lots that a pager moves through. The
 * provider watches the store behind that origin and folds its state into loading, failed or
 * loaded, by way of `whole`, `paged` or `single`. The two functions at the end act on those stores
 * from outside: one begins the first load of a search, the other asks for more. Neither returns
 * lots; what they load comes back through the watched store.
 */
import type { DozLotCard } from '#backend/api/lot';
import type { LotsDetailOrigin } from '#navigation/parameters';
import { type AsyncValue, dataOf } from '#state/async';
import { itemsOf, needsInitialUpdate, type Paginated } from '#state/paginated';
import { type Container, family } from '#state/provider';
import { getBiddedLotsProvider } from '#stores/bidding/bidded-lots';
import { wonBidsProvider } from '#stores/bidding/won-lots';
import {
  paginatedRecommendedLotsNotifierProvider,
  recommendationModeNotifierProvider,
} from '#stores/catalogue/recommended-lots';
import { myLotsForSaleProvider } from '#stores/catalogue/sale';
import { saleLotsListProvider, searchLotsProvider } from '#stores/catalogue/search-lots';
import { alertsHitsPaginatedNotifierProvider } from '#stores/user/alert-hits';
import { favoritesByPeriodProvider } from '#stores/user/followed-lots';

/** Where a pager's lots come from. */
export interface LotListKey {
  readonly origin: LotsDetailOrigin;
  /**
   * Makes up the whole list for 'bids', 'details' and 'similarLots'; the other origins don't read
   * it here.
   */
  readonly lotId: number;
  /**
   * Read for 'sale' and 'myLotsForSale', with 0 in its place when absent.
   */
  readonly saleId?: number;
  readonly alertId?: number;
  /**
   * Goes to the search for 'search' as well as 'category'; `startLotList` also locks it as the
   * subcategory.
   */
  readonly categoryId?: number;
}

export type LotList =
  | { readonly kind: 'loading' }
  | { readonly kind: 'failed' }
  | {
      readonly kind: 'loaded';
      /**
       * In the order of the cards, except for a single lot, which may have no card or come with
       * cards of other lots.
       */
      readonly lotIds: readonly number[];
      /** What the list shows of them, where it has been seen. */
      readonly cards: readonly DozLotCard[];
      /**
       * Also true after loading more has failed, so that the pager can ask again.
       */
      readonly canLoadMore: boolean;
      /** How the house chose them, for lots that it recommends. */
      readonly policyId?: number;
    };

const listed = (cards: readonly DozLotCard[]) => ({ cards, lotIds: cards.map(({ id }) => id) });

/**
 * For stores that load in one go. Neither loading nor holding a value counts as failed; an empty
 * array is a value and gives a loaded list without lots.
 */
const whole = (lots: AsyncValue<readonly DozLotCard[]>): LotList => {
  if (lots.kind === 'loading') return { kind: 'loading' };
  if (!lots.value) return { kind: 'failed' };
  return { kind: 'loaded', ...listed(lots.value), canLoadMore: false };
};

/**
 * Past the first three kinds there are lots to show, so a failure to load more keeps the list and
 * doesn't turn it into 'failed'.
 */
const paged = (lots: Paginated<DozLotCard>, policyId?: number): LotList => {
  if (lots.kind === 'notLoaded' || lots.kind === 'initialLoading') return { kind: 'loading' };
  if (lots.kind === 'initialLoadingFailed') return { kind: 'failed' };
  const canLoadMore = lots.kind === 'partiallyLoaded' || lots.kind === 'loadingMoreFailed';
  return { kind: 'loaded', ...listed(itemsOf(lots)), canLoadMore, policyId };
};

const single = ({ lotId }: LotListKey) =>
  ({ kind: 'loaded', lotIds: [lotId], cards: [], canLoadMore: false }) as const;

/** The search behind a list, which its screen and the pager share. */
const searchOf = ({ origin, saleId, categoryId }: LotListKey) =>
  origin === 'sale' ? saleLotsListProvider(saleId ?? 0) : searchLotsProvider(categoryId);

export const lotListProvider = family((ref, key: LotListKey): LotList => {
  switch (key.origin) {
    case 'recommended': {
      // Each mode has a notifier of its own, so a change of mode moves the pager to another list.
      const mode = ref.watch(recommendationModeNotifierProvider);
      const { lots, policyId } = ref.watch(paginatedRecommendedLotsNotifierProvider(mode));
      return paged(lots, policyId);
    }
    case 'search':
    case 'category':
    case 'sale':
      return paged(ref.watch(searchOf(key), ({ lots }) => lots));
    case 'myLotsForSale':
      return whole(ref.watch(myLotsForSaleProvider(key.saleId ?? 0)));
    case 'futurFavorites':
      return whole(ref.watch(favoritesByPeriodProvider('future')));
    case 'pastFavorites':
      return whole(ref.watch(favoritesByPeriodProvider('past')));
    case 'alerts':
    case 'singleHitAlert': {
      // More can't be asked for here: `loadMoreLots` would take an alert's key to the general
      // search, so `canLoadMore` is forced to false whatever the store says.
      const hits = paged(ref.watch(alertsHitsPaginatedNotifierProvider(key.alertId ?? 0)));
      return hits.kind === 'loaded' ? { ...hits, canLoadMore: false } : hits;
    }
    case 'tenders':
      return whole(ref.watch(wonBidsProvider));
    case 'bids': {
      // The page that it was opened from has loaded one of them; the other isn't needed.
      const seen = [getBiddedLotsProvider, wonBidsProvider].filter((list) => ref.exists(list));
      // The pager stays on the one lot, while the cards are those of every list that exists. A
      // list without data adds none, and a lot that is in both appears twice.
      return { ...single(key), cards: seen.flatMap((list) => dataOf(ref.read(list)) ?? []) };
    }
    case 'details':
    case 'similarLots':
      return single(key);
  }
});

/** For a pager that is opened from a link, with no list below it that has loaded. */
export function startLotList(container: Container, key: LotListKey) {
  // The remaining origins have no search to set up.
  if (key.origin !== 'search' && key.origin !== 'category' && key.origin !== 'sale') return;
  const list = searchOf(key);
  // Leaves before the notifier is touched, so a list that needs no first load isn't set up again.
  if (!needsInitialUpdate(container.read(list).lots)) return;
  const notifier = container.read(list.notifier);
  // These settings go in before `loadMore`, so that they hold for the first request.
  if (key.origin === 'sale') notifier.setIsEmptyQueryAuthorized();
  if (key.categoryId !== undefined) notifier.lockSubcategory(key.categoryId);
  void notifier.loadMore(true);
}

/**
 * Call it for a list whose `canLoadMore` is true. Apart from 'recommended', each origin ends up in
 * `searchOf`, so a key such as 'bids' would load more of the general search.
 */
export function loadMoreLots(container: Container, key: LotListKey) {
  if (key.origin === 'recommended') {
    // Has to be the mode that `lotListProvider` watches, or the batch would land in a list that
    // isn't on show.
    const mode = container.read(recommendationModeNotifierProvider);
    void container.read(paginatedRecommendedLotsNotifierProvider(mode).notifier).loadRecommendedBatchs();
  } else {
    void container.read(searchOf(key).notifier).loadMore();
  }
}
