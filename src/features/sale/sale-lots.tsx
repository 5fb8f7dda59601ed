/*
 * Shows the searchable lots of a sale, or a way to the planning once it is closed. SaleLots feeds
 * saleLotsListProvider to the shared search layout and listens to the same provider, to bring the
 * list's top back into view when other filters are chosen. The scroll controller belongs to the
 * page, because header and lots scroll together. The lots of the user's own tab open through
 * useOpenLot as well.
 */
import { useCallback, useRef } from 'react';
import type { DozLotCard } from '#backend/api/lot';
import type { DozSale } from '#backend/api/sale';
import { useTexts } from '#l10n/s';
import { PaginatedSearchLayout } from '#lots/lists/paginated-search-layout';
import type { LotsDetailOrigin } from '#navigation/parameters';
import { useNavigator } from '#navigation/react';
import { useListen } from '#state/react';
import { saleLotsListProvider } from '#stores/catalogue/search-lots';
import { VantorelButton } from '#theme/controls/button';
import { EmptyState } from '#theme/pages/empty-state';
import type { ScrollController } from '#theme/scrolling/scroll-controller';
import { equals } from '#values/equality';
import styles from './sale-details-page.module.css';

/** Opens a lot of the page's sale, from where Back leads here again. */
export function useOpenLot(origin: LotsDetailOrigin): (lot: DozLotCard) => void {
  const navigator = useNavigator();
  // The callback stays the same while navigator and origin do, so the lists don't get a new one
  // with each render.
  return useCallback(
    ({ id }) =>
      void navigator.goTo('LotDetailsLayout', { lotId: id, origin, selected: id, shouldBack: true }),
    [navigator, origin],
  );
}

/** The lots of a sale; once it is closed the way to others. */
export function SaleLots({ sale, scroll }: { sale: DozSale; scroll: ScrollController }) {
  const openLot = useOpenLot('sale');
  const top = useRef<HTMLDivElement>(null);
  // Another selection is another list.
  useListen(saleLotsListProvider(sale.saleId), ({ filters }, previous) => {
    // The first call has no previous state, and a closed sale has no list to scroll to. The
    // selections are compared by value, so an equal one in a new object moves nothing.
    if (previous && !equals(filters.selected, previous.filters.selected) && top.current) {
      // Scrolls up, never down: with the list at 400, an offset of 900 becomes 400 and one of 100
      // stays. offsetTop counts from the offset parent, so that has to be the scroller for the two
      // to compare.
      scroll.jumpTo(Math.min(scroll.offset, top.current.offsetTop));
    }
  });
  // Stands below the hooks, which must run in the same order when a sale closes while the page is
  // open.
  if (sale.status?.name === 'CLOSED') return <ClosedSale />;
  return (
    <div ref={top}>
      <PaginatedSearchLayout
        provider={saleLotsListProvider(sale.saleId)}
        scroll={scroll}
        onLotTap={openLot}
        tileOrigin="sale"
        useViewModePreference
        showLoaderWhenNotLoaded
      />
    </div>
  );
}

function ClosedSale() {
  const s = useTexts();
  const navigator = useNavigator();
  return (
    <div className={styles.message}>
      <EmptyState
        icon="hammer"
        title={s.liveSaleClosedTitle}
        description={s.saleClosedBody}
        action={
          <VantorelButton
            type="primary"
            size="scaledDown"
            leadingIcon="magnifyingGlass"
            label={s.exploreCta}
            onTap={() => void navigator.goTo('SalesPlanningLayout')}
          />
        }
      />
    </div>
  );
}
