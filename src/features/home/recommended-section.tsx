/*
 * Shows the feed of one recommendation mode as a grid that grows as the user scrolls.
 * `RecommendedSection` makes the one loading function, which pull to refresh, the retry after a
 * failure, the error listener and `useLoadMore` share. What it loads comes back through the
 * provider of that mode, and the kind of `lots` there decides whether `BatchSection` shows
 * placeholders, an error or the grid.
 */
import { useCallback, useState } from 'react';
import type { DozLotCard } from '#backend/api/lot';
import { GenericErrorView } from '#lots/lists/generic-error-view';
import { LoadingGridView } from '#lots/lists/loading-grid-view';
import { SuccessGridView } from '#lots/lists/staggered-view-lot';
import { useItems } from '#lots/lists/use-items';
import { useLoadMore } from '#lots/lists/use-load-more';
import { useNavigator } from '#navigation/react';
import { useContainer, useListen, useWatch } from '#state/react';
import {
  paginatedRecommendedLotsNotifierProvider,
  type RecommendationMode,
} from '#stores/catalogue/recommended-lots';
import { paginatedErrorListenerCallback } from '#theme/layers/paginated-errors';
import { VantorelRefreshIndicator } from '#theme/scrolling/refresh-indicator';
import type { ScrollController } from '#theme/scrolling/scroll-controller';
import { ScrollToTopButton } from '#theme/scrolling/scroll-to-top-button';
import styles from './recommended-section.module.css';

interface Props {
  mode: RecommendationMode;
  scroll: ScrollController;
}

/** One endless feed; pulling it down loads it anew. */
export function RecommendedSection({ mode, scroll }: Props) {
  const container = useContainer();
  const feed = paginatedRecommendedLotsNotifierProvider(mode);
  // The notifier is looked up at each call, so this needs no render to be current. Pulling down
  // and retrying pass true to start over; without it the call asks for more of the same feed.
  const load = (reset?: boolean) => container.read(feed.notifier).loadRecommendedBatchs(reset);
  // A change that leaves `lots` the same object is passed over, so an error is not reported again
  // because of it.
  useListen(feed, ({ lots }, previous) => {
    if (lots !== previous?.lots) paginatedErrorListenerCallback(lots, load);
  });
  return (
    <VantorelRefreshIndicator onRefresh={() => load(true)}>
      <div ref={scroll.attach} className={styles.feed}>
        <BatchSection mode={mode} scroll={scroll} load={load} />
        <ScrollToTopButton controller={scroll} />
      </div>
    </VantorelRefreshIndicator>
  );
}

function BatchSection({ mode, scroll, load }: Props & { load: (reset?: boolean) => unknown }) {
  const navigator = useNavigator();
  const lots = useWatch(paginatedRecommendedLotsNotifierProvider(mode), (state) => state.lots);
  const items = useItems(lots);
  useLoadMore(scroll, lots, load);
  const open = useCallback(
    ({ id }: DozLotCard) =>
      void navigator.goTo('LotDetailsLayout', { lotId: id, origin: 'recommended', selected: id }),
    [navigator],
  );
  const isLoading = lots.kind === 'notLoaded' || lots.kind === 'initialLoading';
  // They stay beneath the lots that take their place, until those have come in.
  const [hasPlaceholders, setPlaceholders] = useState(isLoading);
  // A feed that starts over brings the placeholders back. Setting this while rendering makes React
  // render again at once, before anything is painted; the check of `hasPlaceholders` keeps that
  // from repeating without end.
  if (isLoading && !hasPlaceholders) setPlaceholders(true);
  // This return has to stay below the hooks, which must run in the same order on each render.
  if (lots.kind === 'initialLoadingFailed') {
    return <GenericErrorView reason={lots.error} onRetry={() => load(true)} />;
  }
  return (
    <>
      {hasPlaceholders && (
        <div
          className={isLoading ? styles.waiting : styles.leaving}
          onAnimationEnd={() => setPlaceholders(false)}
        >
          <LoadingGridView />
        </div>
      )}
      {!isLoading && (
        <div className={hasPlaceholders ? styles.entering : undefined}>
          <SuccessGridView
            lots={items}
            onTap={open}
            origin="recommended"
            isLoadingMore={lots.kind === 'partiallyLoaded' || lots.kind === 'loadingMore'}
          />
        </div>
      )}
    </>
  );
}
