/*
 * Lists the saved searches with and without hits, as a page of its own or inside the alerts tab.
 * The page wrapper makes the load function and reloads on arrival, while FullAlertList leaves both
 * to its caller, which lets the tab pass a load with extra duties. The state of the list decides
 * between loader, failure, empty state and rows, and the rows come from two filtered providers.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { useDoor } from '#domain/doors';
import { useTexts } from '#l10n/s';
import { FailedList } from '#lots/lists/failed-list';
import { useLoadMore } from '#lots/lists/use-load-more';
import { countOf, GenericErrorReason } from '#state/paginated';
import { useWatch } from '#state/react';
import { alertOrderedByQueryProvider, alertsPaginatedNotifierProvider } from '#stores/user/alerts';
import { VantorelLoader } from '#theme/basics/loader';
import { VantorelButton } from '#theme/controls/button';
import { showSnackBarError } from '#theme/layers/snack-bar';
import { VantorelAppBar } from '#theme/pages/app-bar';
import { EmptyState } from '#theme/pages/empty-state';
import { PageFrame } from '#theme/pages/page-frame';
import { Section, SectionList } from '#theme/pages/section';
import { ScrollController } from '#theme/scrolling/scroll-controller';
import { AlertCount } from './alert-counts';
import { AlertTile } from './alert-tile';
import styles from './followed-lots.module.css';
import { type LoadAlerts, useFreshAlerts, useLoadAlerts } from './use-alerts';

/** All saved searches, on a page of their own. */
export function FullAlertListPage() {
  const s = useTexts();
  const load = useLoadAlerts();
  useFreshAlerts(load);
  return (
    <PageFrame bar={<VantorelAppBar title={s.alerts} />}>
      <FullAlertList load={load} />
    </PageFrame>
  );
}

/** All saved searches, those that have found lots first. */
export function FullAlertList({ load }: { load: LoadAlerts }) {
  const list = useWatch(alertsPaginatedNotifierProvider);
  const found = useWatch(alertOrderedByQueryProvider(true));
  const others = useWatch(alertOrderedByQueryProvider(false));
  // The initialiser function makes one controller for the life of the component; a plain new in
  // the body would build another at each render.
  const [scroll] = useState(() => new ScrollController());
  useLoadMore(scroll, list, load);
  if (list.kind === 'notLoaded' || list.kind === 'initialLoading') return <Loader />;
  // A first load that ends in noData is no failure: it falls through, and with both halves empty
  // it ends at EmptyAlertsList, which offers to create an alert.
  if (list.kind === 'initialLoadingFailed' && list.error !== GenericErrorReason.noData) {
    return <Failed load={load} />;
  }
  // With hits in A and C and none in B, the rows read A, C, B.
  const alerts = [...found, ...others];
  if (alerts.length === 0) return <EmptyAlertsList load={load} />;
  return (
    <Section header={<AlertCount count={countOf(list)} />}>
      <SectionList scroll={scroll} onRefresh={() => load(true)}>
        <ul>
          {alerts.map((alert) => (
            <li key={alert.id}>
              <AlertTile alert={alert} />
            </li>
          ))}
        </ul>
        {(list.kind === 'partiallyLoaded' || list.kind === 'loadingMore') && <Loader />}
      </SectionList>
    </Section>
  );
}

const Loader = () => (
  <div className={styles.loader} aria-busy>
    <VantorelLoader size="regular" />
  </div>
);

function Failed({ load }: { load: LoadAlerts }) {
  const announce = useEffectEvent(() =>
    showSnackBarError((texts) => texts.errorWhileLoading, { ctaCallBack: () => void load(true) }),
  );
  // The empty dependencies show the snack bar once per mount and not again at each render; the
  // effect event lets it use load without listing it as a dependency.
  useEffect(() => announce(), []);
  return <FailedList onRefresh={() => load(true)} />;
}

function EmptyAlertsList({ load }: { load: LoadAlerts }) {
  const s = useTexts();
  const create = useDoor('createAlert');
  return (
    <EmptyState
      icon="bell"
      title={s.emptyAlerts}
      description={s.emptyAlertsDescription}
      action={
        <VantorelButton
          type="primary"
          size="expanded"
          leadingIcon="bell"
          label={s.createAlert}
          onTap={() => void create()}
        />
      }
      onRefresh={() => load(true)}
    />
  );
}
