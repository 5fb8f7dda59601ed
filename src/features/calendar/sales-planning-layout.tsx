/*
 * Builds the calendar page: tabs and chosen filters on top, and below them placeholders, a
 * failure, the days or an empty state, depending on the pages being shown. The planning notifier
 * holds the tab and the lists; the parts of the page watch its state and call its methods.
 * Scrolling asks for further pages, while a listener moves a new list to its top and passes the
 * list on for error messages.
 */
import { useEffect, useState } from 'react';
import { Flavor, flavorProvider } from '#configuration/configuration';
import { useTexts } from '#l10n/s';
import { useLoadMore } from '#lots/lists/use-load-more';
import { LoadingSaleCard } from '#lots/sales/loading-sale-card';
import { useParams } from '#navigation/react';
import { itemsOf } from '#state/paginated';
import { useContainer, useListen, useWatch } from '#state/react';
import { registrationsProvider } from '#stores/bidding/registrations';
import {
  type SelectedPlanningTab,
  salesPlanningProvider,
  shownPages,
} from '#stores/catalogue/sales-planning';
import { VantorelLoader } from '#theme/basics/loader';
import { ShimmerText } from '#theme/basics/shimmer';
import { VantorelButton } from '#theme/controls/button';
import { ScrollableSectionPicker } from '#theme/controls/section-picker';
import { paginatedErrorListenerCallback } from '#theme/layers/paginated-errors';
import { VantorelAppBar } from '#theme/pages/app-bar';
import { EmptyState } from '#theme/pages/empty-state';
import { PageFrame } from '#theme/pages/page-frame';
import { VantorelRefreshIndicator } from '#theme/scrolling/refresh-indicator';
import { ScrollController } from '#theme/scrolling/scroll-controller';
import { ScrollToTopButton } from '#theme/scrolling/scroll-to-top-button';
import { CalendarDays } from './calendar-days';
import { EmptyCalendar } from './empty-calendar';
import { FiltersButton, FiltersList } from './filters';
import styles from './sales-planning-layout.module.css';

const { notifier } = salesPlanningProvider;

/** The calendar of the sales to come. */
export function SalesPlanningLayout() {
  const s = useTexts();
  const container = useContainer();
  const { myReg } = useParams('SalesPlanningLayout');
  const pages = useWatch(salesPlanningProvider, shownPages);
  // The initialiser runs once, so the page keeps one controller for as long as it is mounted. A
  // new one on each render would lose its tie to the scrolled element.
  const [scroll] = useState(() => new ScrollController());
  const planning = container.read(notifier);
  const hasFailed = pages.kind === 'initialLoadingFailed';
  // A list that has not started loading counts as loading too, so the placeholders are there from
  // the first render and the empty state does not flash up.
  const isLoading = pages.kind === 'notLoaded' || pages.kind === 'initialLoading';
  // Judged by the items rather than by the kind, so the days stay in place while a further page is
  // loading.
  const hasItems = itemsOf<unknown, unknown>(pages).length > 0;

  useEffect(() => {
    // Runs on mounting and when the parameter changes. A later choice of another tab therefore
    // stands, and without the parameter the tab is left as it was.
    if (myReg) void planning.selectTab('mySubscriptions');
  }, [planning, myReg]);

  useLoadMore(scroll, pages, () => planning.loadMore());
  useListen(salesPlanningProvider, (state, previous) => {
    const list = shownPages(state);
    // The planning state also changes for reasons that leave the list alone. Lists are compared by
    // identity, so an unchanged one neither moves the scroll position nor reports the same error
    // twice.
    if (previous && list === shownPages(previous)) return;
    // Another tab, selection or language is another list.
    if (list.kind === 'notLoaded' || state.selectedTab !== previous?.selectedTab) scroll.jumpTo(0);
    // The second argument is the way to try again: it loads more, from the start if reset is asked
    // for.
    paginatedErrorListenerCallback(list, (reset) => planning.loadMore({ reset }));
  });

  const refresh = () => {
    // Their own tab loads them anew by itself.
    if (planning.state.selectedTab !== 'mySubscriptions') container.invalidate(registrationsProvider);
    return planning.reload();
  };
  return (
    <PageFrame bar={<VantorelAppBar title={s.salesPlanningTitle} action={<FiltersButton />} />}>
      <VantorelRefreshIndicator onRefresh={refresh}>
        <div ref={scroll.attach} className={styles.list} aria-busy={isLoading}>
          <Tabs />
          <FiltersList />
          {isLoading && <Loading />}
          {hasFailed && <Failed />}
          {hasItems && <CalendarDays />}
          {pages.kind === 'fullyLoaded' && !hasItems && <EmptyCalendar />}
          {pages.kind === 'loadingMore' && (
            <div className={styles.end}>
              <VantorelLoader size="regular" />
            </div>
          )}
          {hasItems && <ScrollToTopButton controller={scroll} />}
        </div>
      </VantorelRefreshIndicator>
    </PageFrame>
  );
}

/**
 * Stands in for the list only when its first load failed. The button reloads, as there are no
 * items yet to continue from.
 */
function Failed() {
  const s = useTexts();
  const planning = useContainer().read(notifier);
  return (
    <div className={styles.failed}>
      <EmptyState
        icon="warning"
        title={s.salesPlanningErrorTitle}
        description={s.salesPlanningErrorDescription}
        action={
          <VantorelButton
            type="primary"
            size="expanded"
            label={s.salesPlanningErrorRetryButton}
            onTap={() => void planning.reload()}
          />
        }
      />
    </div>
  );
}

function Tabs() {
  const s = useTexts();
  const planning = useContainer().read(notifier);
  const selected = useWatch(salesPlanningProvider, ({ selectedTab }) => selectedTab);
  const hasOwnVenue = useWatch(flavorProvider) === Flavor.briselLive;
  // The picker speaks in positions, and these shift with the flavor: the user's registrations are
  // at 2 with the on-site tab and at 1 without it. Both directions must therefore go through this
  // same array. A selected tab that is not in it gives the index -1.
  const tabs: { tab: SelectedPlanningTab; title: string }[] = [
    { tab: 'all', title: s.salesPlanningCategoriesAll },
    ...(hasOwnVenue ? [{ tab: 'onSite', title: s.salesPlanningCategoriesOnSite } as const] : []),
    { tab: 'mySubscriptions', title: s.salesPlanningCategoriesMySubscriptions },
  ];
  return (
    <ScrollableSectionPicker
      selectedIndex={tabs.findIndex(({ tab }) => tab === selected)}
      sections={tabs}
      onSelect={(index) => {
        // Without this, a tab chosen while exhibitions are shown could open on exhibitions instead
        // of its sales.
        planning.setExposVisibility(false);
        void planning.selectTab(tabs[index]!.tab);
      }}
    />
  );
}

function Loading() {
  const isOnSite = useWatch(salesPlanningProvider, ({ selectedTab }) => selectedTab === 'onSite');
  return (
    <>
      <div className={styles.titles}>
        <ShimmerText height={32} width={140} />
        {isOnSite && <ShimmerText height={32} width={140} />}
      </div>
      <div className={styles.cards}>
        <LoadingSaleCard />
        <LoadingSaleCard />
        <LoadingSaleCard />
        <LoadingSaleCard />
      </div>
    </>
  );
}
