/*
 * Lists the won lots and keeps track of which ones the user has seen. Loading the list clears the
 * general flag for unseen wins, while the single lots are recorded as seen later: one by one when
 * opened, or all together when the tab unmounts. The tiles watch that record and stay highlighted
 * until their lot is in it.
 */
import { useCallback, useEffect, useEffectEvent } from 'react';
import type { DozLotCard } from '#backend/api/lot';
import { useTexts } from '#l10n/s';
import { FailedList } from '#lots/lists/failed-list';
import { StaggeredViewLot } from '#lots/lists/staggered-view-lot';
import { BatchTile, type BatchTileProps } from '#lots/tiles/batch-tile';
import { useNavigator } from '#navigation/react';
import { inAppReviewRequestStateNotifier } from '#services/in-app-review';
import { useContainer, useWatch } from '#state/react';
import { wonBidsProvider } from '#stores/bidding/won-lots';
import { seenWonLotsNotifierProvider } from '#stores/user/seen-won-lots';
import { markSeen } from '#stores/user/unseen-flags';
import { EmptyState } from '#theme/pages/empty-state';
import { SectionList } from '#theme/pages/section';
import type { ScrollController } from '#theme/scrolling/scroll-controller';
import { ScrollToTopButton } from '#theme/scrolling/scroll-to-top-button';
import { LoadingLots, useOwnLots } from './own-lots';

/** The lots that the user has won. Those that are new there stay so until the user leaves the list. */
export function WonBidsTabLayout({ scroll }: { scroll: ScrollController }) {
  const s = useTexts();
  const container = useContainer();
  const {
    items: lots,
    isLoading,
    refresh,
  } = useOwnLots(wonBidsProvider, {
    reload: () => container.invalidate(wonBidsProvider),
    failure: (s) => s.queryErrorUnknown,
  });
  // Runs again for each new list, so wins that arrive while the tab is open clear the flag as
  // well. It waits for data, so a failed first load leaves the flag alone.
  useEffect(() => {
    if (lots) void markSeen(container, 'hasUnseenWonLots');
  }, [container, lots]);
  // An effect event sees the lots of the latest render. A plain closure in the effect below would
  // keep those of the first one, usually none yet.
  const leave = useEffectEvent(() => {
    const ids = lots?.map(({ id }) => id) ?? [];
    void container.read(seenWonLotsNotifierProvider.notifier).addSeenWonLots(ids);
  });
  // With no dependencies the cleanup runs when the tab unmounts and not on every new list, which
  // would end the highlights too early.
  useEffect(() => () => leave(), []);

  if (isLoading) return <LoadingLots count={4} />;
  if (!lots) return <FailedList onRefresh={refresh} />;
  if (lots.length > 0) return <Purchases lots={lots} scroll={scroll} onRefresh={refresh} />;
  return (
    <EmptyState
      icon="hammer"
      title={s.emptyWonBids}
      description={s.emptyWonBidsDescription}
      onRefresh={refresh}
    />
  );
}

interface Props {
  lots: readonly DozLotCard[];
  scroll: ScrollController;
  onRefresh: () => Promise<unknown>;
}

function Purchases({ lots, scroll, onRefresh }: Props) {
  const container = useContainer();
  const navigator = useNavigator();
  // This component is mounted only with at least one won lot, so an empty list asks for no review.
  // A pull to refresh replaces it with the loader, so the request is made again once it returns.
  useEffect(() => {
    void container.read(inAppReviewRequestStateNotifier).requestAppReview(true);
  }, [container]);
  const open = useCallback(
    ({ id }: DozLotCard) => {
      void container.read(seenWonLotsNotifierProvider.notifier).addSeenWonLots([id]);
      void navigator.goTo('LotDetailsLayout', { lotId: id, origin: 'bids', selected: id });
    },
    [container, navigator],
  );
  return (
    <SectionList scroll={scroll} onRefresh={onRefresh}>
      <StaggeredViewLot lots={lots} onTap={open} origin="tendered" showLabel tile={WonTile} />
      <ScrollToTopButton controller={scroll} />
    </SectionList>
  );
}

function WonTile(props: BatchTileProps) {
  // The record holds ids as strings: lot 12 is looked up as '12', and the bare number would not be
  // found.
  const isSeen = useWatch(seenWonLotsNotifierProvider, (seen) => seen.has(String(props.lot.id)));
  return <BatchTile {...props} highlighted={!isSeen} />;
}
