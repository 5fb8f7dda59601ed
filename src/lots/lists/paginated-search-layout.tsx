/*
 * Shows a paginated search in whichever state it is: skeletons, an error with a retry, a message
 * that nothing was found, or the lots themselves. The component watches the provider's lots, asks
 * its notifier for further pages as the surrounding page scrolls, and passes errors on to a
 * listener. Once a page has arrived the lots stay on screen through later loading and failures, as
 * a grid or, if the user prefers it, a list.
 */
import type { ReactNode } from 'react';
import type { DozLotCard } from '#backend/api/lot';
import { useTexts } from '#l10n/s';
import { viewModeNotifierProvider } from '#services/view-mode';
import type { NotifierProvider } from '#state/notifier';
import { countOf, GenericErrorReason } from '#state/paginated';
import { useContainer, useListen, useWatch } from '#state/react';
import type { SearchLotState, SearchLotsNotifier } from '#stores/catalogue/search-lots';
import { VantorelButton } from '#theme/controls/button';
import { paginatedErrorListenerCallback } from '#theme/layers/paginated-errors';
import { EmptyState } from '#theme/pages/empty-state';
import type { ScrollController } from '#theme/scrolling/scroll-controller';
import { FailedList } from './failed-list';
import { LoadingGridView } from './loading-grid-view';
import { LotListView } from './lot-list-view';
import styles from './paginated-search-layout.module.css';
import { StaggeredViewLot } from './staggered-view-lot';
import type { TileOrigin } from './tile-origin';
import { useItems } from './use-items';
import { useLoadMore } from './use-load-more';

interface Props {
  provider: NotifierProvider<SearchLotsNotifier, SearchLotState>;
  /** Of the page around the list, which scrolls with it. */
  scroll: ScrollController;
  /** Keep the same function between drawings. */
  onLotTap: (lot: DozLotCard) => void;
  tileOrigin: TileOrigin;
  /** Stands above the lots, also when there are none. */
  header?: (count: number) => ReactNode;
  /** Keeps the header when nothing was found. */
  keepsHeader?: boolean;
  /** As a grid or as a list, as the user has chosen; otherwise always a grid. */
  useViewModePreference?: boolean;
  /**
   * Without it nothing is drawn until loading begins.
   */
  showLoaderWhenNotLoaded?: boolean;
}

/** The lots of a search or of a sale, page by page. */
export function PaginatedSearchLayout(props: Props) {
  const { provider, scroll, showLoaderWhenNotLoaded = false, keepsHeader = false } = props;
  const container = useContainer();
  // Watches only the lots, so other changes of the search state don't redraw the list.
  const lots = useWatch(provider, (state) => state.lots);
  const items = useItems(lots);
  // Looks up the notifier at the time of the call. Scrolling, the error listener and the retry
  // button share this function; only the retry passes `true`.
  const loadMore = (reset?: boolean) => container.read(provider.notifier).loadMore(reset);
  useLoadMore(scroll, lots, loadMore);
  // The listener hears every change of the search state. Comparing the lots by reference keeps one
  // error from being reported again when something else changes.
  useListen(provider, (state, previous) => {
    if (state.lots !== previous?.lots) paginatedErrorListenerCallback(state.lots, loadMore);
  });
  switch (lots.kind) {
    case 'notLoaded':
      return showLoaderWhenNotLoaded && <LoadingGridView />;
    case 'initialLoading':
      return <LoadingGridView />;
    case 'initialLoadingFailed':
      // A first page that fails for want of data counts as an empty result, so it offers no retry.
      return lots.error === GenericErrorReason.noData ? (
        <NoResults />
      ) : (
        <InitialLoadingError onRetry={() => loadMore(true)} />
      );
    case 'partiallyLoaded':
    case 'loadingMore':
    case 'loadingMoreFailed':
    case 'fullyLoaded': {
      // A partly loaded list counts as loading too: more is to come, so skeletons already stand
      // below the last lot. After a failed page they go away.
      const isLoadingMore = lots.kind === 'partiallyLoaded' || lots.kind === 'loadingMore';
      // Only a fully loaded list can be called empty. With no lots yet but more pages to come, the
      // grid shows its skeletons instead.
      const isEmpty = lots.kind === 'fullyLoaded' && items.length === 0;
      return (
        <>
          {(!isEmpty || keepsHeader) && props.header?.(countOf(lots))}
          {isEmpty ? <NoResults /> : <Lots {...props} lots={items} isLoadingMore={isLoadingMore} />}
        </>
      );
    }
  }
}

function Lots(props: Props & { lots: readonly DozLotCard[]; isLoadingMore: boolean }) {
  const { lots, onLotTap, tileOrigin, isLoadingMore, useViewModePreference = false } = props;
  // Watched even when the preference doesn't count, since a hook has to run at every drawing.
  const isList = useWatch(viewModeNotifierProvider('salesLots')) === 'list';
  // The list has no skeletons at its end and takes no tile origin; both are for the grid alone.
  if (useViewModePreference && isList) return <LotListView lots={lots} onTap={onLotTap} />;
  return <LotGridView lots={lots} onTap={onLotTap} tileOrigin={tileOrigin} showLoadingTail={isLoadingMore} />;
}

interface GridProps {
  lots: readonly DozLotCard[];
  onTap: (lot: DozLotCard) => void;
  tileOrigin: TileOrigin;
  showLoadingTail?: boolean;
}

export function LotGridView({ lots, onTap, tileOrigin, showLoadingTail }: GridProps) {
  return (
    <StaggeredViewLot
      lots={lots}
      onTap={onTap}
      origin={tileOrigin}
      showLabel
      isLoadingMore={showLoadingTail}
    />
  );
}

/**
 * The button and the refresh of `FailedList` run the same retry. The button drops the promise,
 * while `FailedList` is given the function that returns it.
 */
function InitialLoadingError({ onRetry }: { onRetry: () => Promise<unknown> }) {
  const s = useTexts();
  return (
    <div className={styles.message}>
      <FailedList
        action={
          <VantorelButton type="primary" size="expanded" label={s.retry} onTap={() => void onRetry()} />
        }
        onRefresh={onRetry}
      />
    </div>
  );
}

function NoResults() {
  const s = useTexts();
  return (
    <div className={styles.message}>
      <EmptyState icon="magnifyingGlass" title={s.noResults} description={s.noSearchResultSubtitle} />
    </div>
  );
}
