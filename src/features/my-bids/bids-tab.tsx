import { useCallback } from 'react';
import type { DozLotCard } from '#backend/api/lot';
import { isTimed } from '#domain/lot';
import { useTexts } from '#l10n/s';
import { LotsBySaleList } from '#lots/lists/lots-by-sale-list';
import { StaggeredViewLot } from '#lots/lists/staggered-view-lot';
import { ViewModePicker } from '#lots/lists/view-mode-picker';
import { useOnlineDisconnectionWhenActive } from '#lots/tiles/online-disconnection';
import { useNavigator } from '#navigation/react';
import { viewModeNotifierProvider } from '#services/view-mode';
import { useContainer, useWatch } from '#state/react';
import { registrationsProvider } from '#stores/bidding/registrations';
import { userBidsNotifierProvider } from '#stores/bidding/user-bids';
import { getBiddedLotsProvider, orderBySalesInformationProvider } from '#stores/user/won-lots';
import { IconLabel } from '#theme/basics/icon-label';
import { ShimmerText } from '#theme/basics/shimmer';
import { EmptyState } from '#theme/pages/empty-state';
import { Section, SectionList } from '#theme/pages/section';
import type { ScrollController } from '#theme/scrolling/scroll-controller';
import { Failed, LoadingLots, useFailureNotice, useOwnLots } from './own-lots';

/** The open lots that the user has bid on or left an order for. */
export function OrdersTabLayout({ scroll }: { scroll: ScrollController }) {
  const s = useTexts();
  const container = useContainer();
  const reload = () => {
    container.invalidate(registrationsProvider);
    container.invalidate(getBiddedLotsProvider);
    return container.read(userBidsNotifierProvider.notifier).refresh();
  };
  const { lots, isLoading, refresh } = useOwnLots(getBiddedLotsProvider, {
    reload,
    failure: (s) => s.errorWhileLoading,
  });
  useOnlineDisconnectionWhenActive(lots?.some(isTimed) ? reload : undefined);

  const body = () => {
    if (isLoading) return <LoadingLots count={6} />;
    if (!lots) return <Failed onRefresh={refresh} />;
    if (lots.length > 0) return <Lots lots={lots} scroll={scroll} onRefresh={refresh} />;
    return (
      <EmptyState
        icon="tag"
        title={s.emptyOrders}
        description={s.emptyOrdersDescription}
        onRefresh={refresh}
      />
    );
  };
  return (
    <Section
      header={
        <>
          {isLoading ? (
            <ShimmerText height={20} width={96} />
          ) : (
            <IconLabel
              leadingIcon="hammer"
              iconSize={3}
              label={lots && `${lots.length} ${s.myBidsOrders}`}
              labelSize="paragraph500"
            />
          )}
          <ViewModePicker origin="bids" onChanged={() => scroll.jumpTo(0)} />
        </>
      }
    >
      {body()}
    </Section>
  );
}

interface LotsProps {
  lots: readonly DozLotCard[];
  scroll: ScrollController;
  onRefresh: () => Promise<unknown>;
}

function Lots({ lots, scroll, onRefresh }: LotsProps) {
  const navigator = useNavigator();
  const isList = useWatch(viewModeNotifierProvider('bids')) === 'list';
  const open = useCallback(
    (lot: DozLotCard) => {
      const { id, saleId, date = 0 } = lot;
      // A live sale that has begun takes bids in its room only.
      if (!isTimed(lot) && date * 1000 < Date.now()) {
        void navigator.goTo('SaleDetailsPage', { saleId, lotId: id });
      } else void navigator.goTo('LotDetailsLayout', { lotId: id, origin: 'bids', selected: id });
    },
    [navigator],
  );
  return (
    <SectionList scroll={scroll} onRefresh={onRefresh}>
      {isList ? (
        <LotsBySale onLotTap={open} onRefresh={onRefresh} />
      ) : (
        <StaggeredViewLot lots={lots} onTap={open} origin="orders" showLabel withUserBids />
      )}
    </SectionList>
  );
}

interface LotsBySaleProps {
  onLotTap: (lot: DozLotCard) => void;
  onRefresh: () => Promise<unknown>;
}

function LotsBySale({ onLotTap, onRefresh }: LotsBySaleProps) {
  const sections = useWatch(orderBySalesInformationProvider);
  useFailureNotice(orderBySalesInformationProvider, (s) => s.errorWhileLoading, onRefresh);
  if (sections.kind === 'loading') return <LoadingLots count={6} />;
  return sections.value ? <LotsBySaleList sections={sections.value} onLotTap={onLotTap} /> : <Failed />;
}
