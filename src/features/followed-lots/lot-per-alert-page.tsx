/*
 * Shows the lots found by one saved search, named in the route by alertId. Two sources meet here:
 * the alert gives title, count and query, and a paginated notifier per alertId gives the lots. The
 * alert may sit on a later page of the alerts, so useAlert loads on until it turns up, and the
 * lots can be drawn meanwhile. A reset renews both sources. The page goes back to the saved
 * searches once the alert is gone or counts no lots.
 */
import { useCallback, useEffect, useState } from 'react';
import type { MobileAlert } from '#backend/api/alert';
import type { DozLotCard } from '#backend/api/lot';
import { useDoor } from '#domain/doors';
import { useTexts } from '#l10n/s';
import { GenericErrorView } from '#lots/lists/generic-error-view';
import { LoadingGridView } from '#lots/lists/loading-grid-view';
import { StaggeredViewLot } from '#lots/lists/staggered-view-lot';
import { useAppReturn } from '#lots/lists/use-app-return';
import { useItems } from '#lots/lists/use-items';
import { useLoadMore } from '#lots/lists/use-load-more';
import { useIsPageInSight, useNavigator, useParams } from '#navigation/react';
import { useContainer, useListen, useWatch } from '#state/react';
import { alertsHitsPaginatedNotifierProvider } from '#stores/user/alert-hits';
import { alertFromListProvider } from '#stores/user/alerts';
import { IconLabel } from '#theme/basics/icon-label';
import { paginatedErrorListenerCallback } from '#theme/layers/paginated-errors';
import { VantorelAppBar } from '#theme/pages/app-bar';
import { VantorelAppBarButton } from '#theme/pages/app-bar-button';
import { PageFrame } from '#theme/pages/page-frame';
import { Section, SectionList } from '#theme/pages/section';
import { ScrollController } from '#theme/scrolling/scroll-controller';
import { useAlert, useLoadAlerts } from './use-alerts';

/** The lots that one saved search has found. */
export function LotPerAlertPage() {
  const { alertId = 0 } = useParams('LotPerAlertPage');
  const s = useTexts();
  const container = useContainer();
  const navigator = useNavigator();
  const openSettings = useDoor('alertSettings');
  const { alert, search } = useAlert(alertId);
  const provider = alertsHitsPaginatedNotifierProvider(alertId);
  const loadAlerts = useLoadAlerts();
  // The returned promise is that of the lots; the alerts renew alongside, so a pull to refresh
  // doesn't wait for them. Without reset just the next page of lots is fetched.
  const load = (reset?: boolean) => {
    // Who counts the lots is the alert.
    if (reset) void loadAlerts(true);
    return container.read(provider.notifier).loadMore(reset);
  };
  const [scroll] = useState(() => new ScrollController());
  useAppReturn(() => void load(true));
  useListen(provider, (list) => paginatedErrorListenerCallback(list, load));

  // Only from here: whoever removed the last lot on its own page stays there.
  const isInSight = useIsPageInSight();
  // An alert that isn't there yet, or has no hitCount, gives undefined and not 0, so the page
  // stays. It stays after a 'failed' search as well, since that doesn't prove the alert gone.
  const isOver = isInSight && (search === 'missing' || alert?.hitCount === 0);
  const leave = useCallback(() => void navigator.goTo('FollowedLotsPage', { defaultTab: 2 }), [navigator]);
  // Leaving has to wait for an effect, as rendering must stay free of navigation.
  useEffect(() => {
    if (isOver) leave();
  }, [isOver, leave]);
  const change = async () => {
    await openSettings(alertId);
    // Here alert is the one from the render that the tap came from, before the settings opened,
    // while the provider is read after they close. Present before and absent now counts as
    // deleted; an alert that had not loaded yet can't pass for one.
    const isDeleted = alert && !container.read(alertFromListProvider(alertId));
    if (isDeleted) leave();
  };

  return (
    <PageFrame
      bar={
        <VantorelAppBar
          title={alert?.query ?? ''}
          action={
            <VantorelAppBarButton
              icon="pencilUpdate"
              aria-label={s.alertSettings}
              onTap={() => void change()}
            />
          }
        />
      }
    >
      <Section
        header={
          <IconLabel
            leadingIcon="bell"
            iconSize={3}
            label={alert && s.numberOfResults(alert.hitCount ?? 0)}
            labelSize="paragraph500"
          />
        }
      >
        <SectionList scroll={scroll} onRefresh={() => load(true)}>
          <Hits alertId={alertId} alert={alert} scroll={scroll} load={load} />
        </SectionList>
      </Section>
    </PageFrame>
  );
}

interface HitsProps {
  alertId: number;
  /** Absent until the list of alerts has got to it. */
  alert: MobileAlert | undefined;
  scroll: ScrollController;
  load: (reset?: boolean) => Promise<void>;
}

function Hits({ alertId, alert, scroll, load }: HitsProps) {
  // Both stay undefined until the alert is there, which the lots don't wait for; open then passes
  // on no query.
  const { query, hitCount } = alert ?? {};
  const navigator = useNavigator();
  const list = useWatch(alertsHitsPaginatedNotifierProvider(alertId));
  const lots = useItems(list);
  useLoadMore(scroll, list, load);
  const open = useCallback(
    ({ id }: DozLotCard) =>
      void navigator.goTo('LotDetailsLayout', { lotId: id, origin: 'alerts', selected: id, query }),
    [navigator, query],
  );
  switch (list.kind) {
    case 'notLoaded':
    case 'initialLoading':
      return <LoadingGridView />;
    case 'initialLoadingFailed':
      return <GenericErrorView reason={list.error} onRetry={() => void load(true)} />;
    case 'partiallyLoaded':
    case 'loadingMore':
    case 'loadingMoreFailed':
    case 'fullyLoaded': {
      // With a hitCount of 40 and 25 lots loaded, hasMore is true and the loading display goes on;
      // at 40 lots it stops, though the list may still be 'partiallyLoaded'. Without a count the
      // state of the list alone decides.
      const isLoadingMore = list.kind === 'partiallyLoaded' || list.kind === 'loadingMore';
      // Only an empty page ends the list, but nobody waits for that.
      const hasMore = hitCount === undefined || lots.length < hitCount;
      return (
        <StaggeredViewLot
          lots={lots}
          onTap={open}
          origin="alert"
          showLabel
          isLoadingMore={isLoadingMore && hasMore}
        />
      );
    }
  }
}
