/*
 * Lays out a sale whose data has arrived: a title bar with the filter button, a header, a picker
 * of tabs with the chosen tab's content, and a button at the bottom. LoadedSale owns the selected
 * tab and the scroll controller, which it passes through useTabs to the list of lots. The lots
 * themselves live in saleLotsListProvider, which is loaded from here, counted for the tab title
 * and narrowed by the filter page. Pulling down invalidates or reloads the stores that the page
 * draws from.
 */
import { type ReactNode, useEffect, useMemo, useState } from 'react';
import type { DozSale } from '#backend/api/sale';
import { SaleExtension } from '#domain/sale';
import { SaleContext } from '#domain/sale-context';
import { showable } from '#domain/showable';
import { useTexts } from '#l10n/s';
import { VantorelFilterButton } from '#lots/filters/filter-button';
import { SalesFiltersLayout } from '#lots/filters/sales-filters-layout';
import { SaleTerms } from '#lots/sales/sale-terms';
import { useOnlineDisconnectionWhenActive } from '#lots/tiles/online-disconnection';
import { useNavigator } from '#navigation/react';
import { dataOf } from '#state/async';
import { countOf } from '#state/paginated';
import { useContainer, useWatch } from '#state/react';
import { registrationsProvider } from '#stores/bidding/registrations';
import { userBidsNotifierProvider } from '#stores/bidding/user-bids';
import { hasSelectedFilters } from '#stores/catalogue/lot-filters';
import { myLotsForSaleProvider, saleProvider } from '#stores/catalogue/sale';
import { saleLotsListFilterProvider, saleLotsListProvider } from '#stores/catalogue/search-lots';
import { ScrollableSectionPicker } from '#theme/controls/section-picker';
import { VantorelAppBar } from '#theme/pages/app-bar';
import { WithVantorelBottomCta } from '#theme/pages/bottom-cta';
import { PageFrame } from '#theme/pages/page-frame';
import { VantorelRefreshIndicator } from '#theme/scrolling/refresh-indicator';
import { ScrollController } from '#theme/scrolling/scroll-controller';
import { BottomButtonSaleDetails } from './bottom-button';
import { Information } from './information';
import { SaleMyLotsSection } from './my-lots';
import styles from './sale-details-page.module.css';
import { SaleDetailsHeader } from './sale-header';
import { SaleLots } from './sale-lots';
import { SaleTitle } from './sale-title';

/**
 * A count of 12 turns the active title into "title (12)"; 0 and undefined both leave the bare
 * title.
 */
interface SaleDetailTab {
  name: 'lots' | 'myLots' | 'terms' | 'information';
  title: string;
  /** Told while the tab is selected. */
  count?: number;
  /**
   * Made for all tabs on each render, but only the selected one is mounted, so a tab loses its
   * local state when the user leaves it.
   */
  content: ReactNode;
}

export function LoadedSale({ sale }: { sale: DozSale }) {
  const container = useContainer();
  const { saleId, type } = sale;
  // The list holds one sale, so the first result is its context, or undefined if the sale can't be
  // shown as one.
  const [context] = useMemo(() => showable([sale], SaleContext.fromDozSale), [sale]);
  // Kept in state so that the same controller serves the scroller and the lots through all
  // renders.
  const [scroll] = useState(() => new ScrollController());
  const [selected, select] = useState<SaleDetailTab['name']>('lots');
  const tabs = useTabs(sale, scroll);
  // The selected tab can vanish: when the sale closes while 'myLots' is chosen, findIndex gives -1
  // and the maximum makes it 0, the lots.
  const index = Math.max(
    0,
    tabs.findIndex(({ name }) => name === selected),
  );

  useEffect(() => {
    // An empty query has to be authorized before the list is asked for more, since the page opens
    // without a search text.
    const lots = container.read(saleLotsListProvider(saleId).notifier);
    lots.setIsEmptyQueryAuthorized();
    // The page of a lot that lies over this one may have asked already.
    if (lots.state.lots.kind !== 'initialLoading') void lots.loadMore(true);
  }, [container, saleId]);

  const loadLots = () => void container.read(saleLotsListProvider(saleId).notifier).loadMore(true);
  // Nothing is awaited, so the promise given to the indicator settles at once while the loads go
  // on.
  const refresh = async () => {
    // The section invalidates these lots itself when it mounts, so they are renewed here only
    // while it is selected.
    if (selected === 'myLots') container.invalidate(myLotsForSaleProvider(saleId));
    if (type?.name === 'ONLINE') void container.read(userBidsNotifierProvider.notifier).refresh();
    container.invalidate(registrationsProvider);
    container.invalidate(saleProvider(saleId));
    loadLots();
  };
  // Lots of these sales end by the clock, so they are loaded again after a disconnection; other
  // sales pass undefined.
  const hasTimedLots = type?.name === 'ONLINE' || SaleExtension.isCollectivity(sale);
  useOnlineDisconnectionWhenActive(hasTimedLots ? loadLots : undefined);
  return (
    <PageFrame
      bar={
        <VantorelAppBar titleWidget={<SaleTitle sale={sale} />} action={<FilterButton saleId={saleId} />} />
      }
    >
      <WithVantorelBottomCta
        cta={<BottomButtonSaleDetails sale={sale} context={context} />}
        includeBottomViewInset
      >
        <VantorelRefreshIndicator onRefresh={refresh}>
          <div ref={scroll.attach} className={styles.scroller}>
            <SaleDetailsHeader sale={sale} context={context} />
            <ScrollableSectionPicker
              selectedIndex={index}
              sections={tabs.map(({ title, count }) => ({
                title,
                activeTitle: count ? `${title} (${count})` : title,
              }))}
              onSelect={(chosen) => select(tabs[chosen]!.name)}
            />
            <div className={styles.content}>{tabs[index]!.content}</div>
          </div>
        </VantorelRefreshIndicator>
      </WithVantorelBottomCta>
    </PageFrame>
  );
}

/**
 * Puts together the tabs that suit the sale. The lots come first in any case, which LoadedSale
 * relies on when it falls back to index 0, and the information is there in any case too.
 */
function useTabs(sale: DozSale, scroll: ScrollController): SaleDetailTab[] {
  const s = useTexts();
  const { saleId, conditions, conditionLang } = sale;
  const lotCount = useWatch(saleLotsListProvider(saleId), ({ lots }) => countOf(lots));
  // Undefined until the lots have come, which leaves the title without a number.
  const myLotCount = useWatch(myLotsForSaleProvider(saleId), (lots) => dataOf(lots)?.length);
  const isClosed = sale.status?.name === 'CLOSED';
  // Tabs that don't apply become false and are dropped at the end: a closed sale has no 'myLots',
  // and missing or empty conditions give no 'terms'.
  const tabs: (SaleDetailTab | false | undefined)[] = [
    {
      name: 'lots',
      title: s.saleDetailsLots,
      count: lotCount,
      content: <SaleLots sale={sale} scroll={scroll} />,
    },
    !isClosed && {
      name: 'myLots',
      title: s.myLots,
      count: myLotCount,
      content: <SaleMyLotsSection saleId={saleId} />,
    },
    !!conditions && {
      name: 'terms',
      title: s.cgvSectionTitle,
      content: <SaleTerms conditions={conditions} language={conditionLang} />,
    },
    { name: 'information', title: s.saleDetailsInformations, content: <Information sale={sale} /> },
  ];
  return tabs.filter((tab) => !!tab);
}

/** There once the house has said what can be filtered. */
function FilterButton({ saleId }: { saleId: number }) {
  const container = useContainer();
  const navigator = useNavigator();
  // The filter page gets the provider rather than its present value, so it can follow changes
  // while it is open. Its selection goes to the list's notifier, and SaleLots then scrolls back to
  // the top of the list.
  const filtersProvider = saleLotsListFilterProvider(saleId);
  const filters = useWatch(filtersProvider);
  // The hooks stand above this return because React needs them in the same order on each render.
  if (!filters.available) return null;
  const open = () =>
    void navigator.push(
      <SalesFiltersLayout
        filtersProvider={filtersProvider}
        onSelected={(selection) =>
          container.read(saleLotsListProvider(saleId).notifier).selectFilters(selection)
        }
        showCategories
        showDates={false}
      />,
    );
  return <VantorelFilterButton showLabel isActive={hasSelectedFilters(filters)} onPressed={open} />;
}
