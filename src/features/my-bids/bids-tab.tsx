/*
 * Shows the user's open bids either grouped by sale or as a grid of tiles, depending on the view
 * mode watched for 'bids'. Both views go through one wrapper that handles loading, failure,
 * emptiness and pull to refresh, and both share the same reload and the same tap handler. The
 * header's count and the check for timed lots read the bidded lots directly, whichever view is
 * shown.
 */
import { type ReactNode, useCallback } from 'react';
import type { DozLotCard } from '#backend/api/lot';
import { DozLotCardExtension, isTimed } from '#domain/lot';
import { useTexts } from '#l10n/s';
import { FailedList } from '#lots/lists/failed-list';
import { LotsBySaleList } from '#lots/lists/lots-by-sale-list';
import { StaggeredViewLot } from '#lots/lists/staggered-view-lot';
import { ViewModePicker } from '#lots/lists/view-mode-picker';
import { BatchTile, type BatchTileProps } from '#lots/tiles/batch-tile';
import { useOnlineDisconnectionWhenActive } from '#lots/tiles/online-disconnection';
import { useNavigator } from '#navigation/react';
import { viewModeNotifierProvider } from '#services/view-mode';
import { type AsyncProvider, dataOf } from '#state/async';
import type { Container } from '#state/provider';
import { useContainer, useWatch } from '#state/react';
import { getBiddedLotsProvider } from '#stores/bidding/bidded-lots';
import { registrationsProvider } from '#stores/bidding/registrations';
import { userBidsNotifierProvider } from '#stores/bidding/user-bids';
import { orderBySalesInformationProvider } from '#stores/bidding/won-lots';
import { IconLabel } from '#theme/basics/icon-label';
import { ShimmerText } from '#theme/basics/shimmer';
import { EmptyState } from '#theme/pages/empty-state';
import { Section, SectionList } from '#theme/pages/section';
import type { ScrollController } from '#theme/scrolling/scroll-controller';
import { ScrollToTopButton } from '#theme/scrolling/scroll-to-top-button';
import { LoadingLots, useOwnLots } from './own-lots';

/**
 * Marks the registrations and the bidded lots as stale, then returns what the refresh of the
 * user's bids returns. A caller that awaits this therefore waits for that last step and not for
 * the two invalidated providers.
 */
function reloadBids(container: Container) {
  container.invalidate(registrationsProvider);
  container.invalidate(getBiddedLotsProvider);
  return container.read(userBidsNotifierProvider.notifier).refresh();
}

/** The open lots that the user has bid on or left an order for. */
export function OrdersTabLayout({ scroll }: { scroll: ScrollController }) {
  const container = useContainer();
  const isList = useWatch(viewModeNotifierProvider('bids')) === 'list';
  // The selector reduces the list to whether it holds a timed lot. It is undefined as long as
  // there is no data, which counts as none on the next line, so no callback is passed.
  const hasTimed = useWatch(getBiddedLotsProvider, (lots) => dataOf(lots)?.some(isTimed));
  useOnlineDisconnectionWhenActive(hasTimed ? () => void reloadBids(container) : undefined);
  const open = useOpenLot();
  return (
    <Section
      header={
        <>
          <Count />
          <ViewModePicker origin="bids" onChanged={() => scroll.jumpTo(0)} />
        </>
      }
    >
      {isList ? (
        <Bids provider={orderBySalesInformationProvider} scroll={scroll}>
          {(sections) => <LotsBySaleList sections={sections} onLotTap={open} />}
        </Bids>
      ) : (
        <Bids provider={getBiddedLotsProvider} scroll={scroll}>
          {(lots) => (
            <StaggeredViewLot lots={lots} onTap={open} origin="orders" showLabel tile={TileWithAutobid} />
          )}
        </Bids>
      )}
    </Section>
  );
}

function TileWithAutobid(props: BatchTileProps) {
  // Selects this lot's entry alone from the live autobids; it is undefined when the user has none
  // on the lot or the bids haven't loaded.
  const autobid = useWatch(userBidsNotifierProvider, (bids) => dataOf(bids)?.autobids.live.get(props.lot.id));
  return <BatchTile {...props} autobid={autobid} />;
}

/**
 * Chooses where a tapped lot leads. The callback is memoised on the navigator, so the lists get
 * the same function from render to render.
 */
function useOpenLot() {
  const navigator = useNavigator();
  return useCallback(
    (lot: DozLotCard) => {
      const { id, saleId, date } = lot;
      // Dates are in seconds and Date.now() in milliseconds: a date of 1000 is compared as
      // 1000000. Without a date, the lot's own live status decides.
      const hasBegun =
        date === undefined ? DozLotCardExtension.isLiveInProgress(lot) : date * 1000 < Date.now();
      // A live sale that has begun takes bids in its room only.
      if (!isTimed(lot) && hasBegun) {
        void navigator.goTo('SaleDetailsPage', { saleId, lotId: id });
      } else void navigator.goTo('LotDetailsLayout', { lotId: id, origin: 'bids', selected: id });
    },
    [navigator],
  );
}

function Count() {
  const s = useTexts();
  const lots = useWatch(getBiddedLotsProvider);
  if (lots.kind === 'loading') return <ShimmerText height={20} width={96} />;
  // An empty list is still truthy and gives a count of 0, whereas a missing value gives no label
  // at all.
  const label = lots.value && `${lots.value.length} ${s.myBidsOrders}`;
  return (
    <div>
      <IconLabel leadingIcon="hammer" iconSize={3} label={label} labelSize="paragraph500" />
    </div>
  );
}

interface BidsProps<T> {
  provider: AsyncProvider<readonly T[]>;
  scroll: ScrollController;
  children: (items: readonly T[]) => ReactNode;
}

/**
 * Generic over the item, so that it serves sale sections and single lots alike. Its children are
 * called with a non-empty list only.
 */
function Bids<T>({ provider, scroll, children }: BidsProps<T>) {
  const s = useTexts();
  const container = useContainer();
  const { items, isLoading, refresh } = useOwnLots(provider, {
    reload: () => reloadBids(container),
    failure: (s) => s.errorWhileLoading,
  });
  // The order matters: items are missing during a first load too, so testing for them first would
  // show the failure before there is one.
  if (isLoading) return <LoadingLots count={6} />;
  if (!items) return <FailedList onRefresh={refresh} />;
  if (items.length > 0) {
    return (
      <SectionList scroll={scroll} onRefresh={refresh}>
        {children(items)}
        <ScrollToTopButton controller={scroll} />
      </SectionList>
    );
  }
  return (
    <EmptyState icon="tag" title={s.emptyOrders} description={s.emptyOrdersDescription} onRefresh={refresh} />
  );
}
