/*
 * Shows cards for the saved searches with hits, or the full list when none has turned up. The
 * alerts arrive page by page in one shared notifier, so the layout first lets useAlertSearch load
 * on until an alert with hits appears, the pages run out or a load fails. The load function made
 * here is handed to whichever list is drawn, and it also marks new alerts as seen after a
 * successful reload.
 */
import { useDoor } from '#domain/doors';
import { useTexts } from '#l10n/s';
import { useLoadMore } from '#lots/lists/use-load-more';
import { useNavigator } from '#navigation/react';
import { countOf } from '#state/paginated';
import { useContainer, useWatch } from '#state/react';
import { alertOrderedByQueryProvider, alertsPaginatedNotifierProvider } from '#stores/user/alerts';
import { markSeen } from '#stores/user/unseen-flags';
import { ShimmerText } from '#theme/basics/shimmer';
import { Tap } from '#theme/basics/tap';
import { VantorelButton } from '#theme/controls/button';
import { TextLink } from '#theme/controls/text-link';
import { WithVantorelBottomCta } from '#theme/pages/bottom-cta';
import { Section, SectionList } from '#theme/pages/section';
import type { ScrollController } from '#theme/scrolling/scroll-controller';
import { AlertCard, LoadingAlertCard } from './alert-card';
import { AlertCount } from './alert-counts';
import styles from './followed-lots.module.css';
import { FullAlertList } from './full-alert-list';
import { type LoadAlerts, useAlertSearch, useFreshAlerts, useLoadAlerts } from './use-alerts';

/** The saved searches that have found lots. */
export function AlertsTabLayout({ scroll }: { scroll: ScrollController }) {
  const container = useContainer();
  const hasHits = useWatch(alertOrderedByQueryProvider(true), (alerts) => alerts.length > 0);
  // Further pages are fetched while no loaded alert has hits: if the first page brings ten alerts
  // without one, the second is asked for, until hasHits turns true or the list ends.
  const search = useAlertSearch(hasHits);
  const load = useLoadAlerts();
  // A plain call fetches the next page and leaves the flag alone; with reset true the list starts
  // anew and the flag is marked as seen. The state is read after the await, because a failure
  // shows there and not in the result of load.
  const loadAndSee = async (reset?: boolean) => {
    await load(reset);
    // What is new counts as seen only when it is there.
    const hasFailed = 'error' in container.read(alertsPaginatedNotifierProvider);
    if (reset && !hasFailed) await markSeen(container, 'hasUnseenAlerts');
  };
  useFreshAlerts(loadAndSee);

  if (search === 'searching') return <Loading />;
  if (hasHits) return <Found scroll={scroll} load={loadAndSee} />;
  // Both 'missing' and 'failed' end here; FullAlertList reads the same list and tells an empty one
  // from a failed one by itself.
  return <FullAlertList load={loadAndSee} />;
}

interface FoundProps {
  scroll: ScrollController;
  load: LoadAlerts;
}

/**
 * The cards come from the alerts with hits, while the count in the header and the placeholders at
 * the end follow the whole list. Placeholders can thus show although the coming page adds no card.
 */
function Found({ scroll, load }: FoundProps) {
  const s = useTexts();
  const navigator = useNavigator();
  const create = useDoor('createAlert');
  const list = useWatch(alertsPaginatedNotifierProvider);
  const alerts = useWatch(alertOrderedByQueryProvider(true));
  const showAll = () => void navigator.goTo('FullAlertListPage');
  useLoadMore(scroll, list, load);
  return (
    <WithVantorelBottomCta
      includeBottomViewInset={false}
      cta={
        <div className={styles.buttons}>
          <VantorelButton type="outlined" size="expanded" label={s.seeAll} onTap={showAll} />
          <VantorelButton
            type="primary"
            size="expanded"
            leadingIcon="bell"
            label={s.createAlert}
            onTap={() => void create()}
          />
        </div>
      }
    >
      <Section
        header={
          <Tap
            holdsTaps
            aria-label={s.toTop}
            onTap={() => void scroll.animateTo(0, 750)}
            className={styles.toTop}
          >
            <AlertCount count={countOf(list)} />
            <TextLink label={s.seeList} onTap={showAll} />
          </Tap>
        }
      >
        <SectionList scroll={scroll} onRefresh={() => load(true)}>
          <ul className={styles.cards}>
            {alerts.map((alert) => (
              <li key={alert.id}>
                <AlertCard alert={alert} />
              </li>
            ))}
            {(list.kind === 'partiallyLoaded' || list.kind === 'loadingMore') && (
              <>
                <LoadingAlertCard as="li" />
                <LoadingAlertCard as="li" />
              </>
            )}
          </ul>
        </SectionList>
      </Section>
    </WithVantorelBottomCta>
  );
}

function Loading() {
  return (
    <Section header={<ShimmerText height={20} width={160} />}>
      <div className={styles.loadingCards} aria-busy>
        <div className={styles.cards} data-loading>
          {Array.from({ length: 7 }, (_, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: they are all the same
            <LoadingAlertCard key={index} />
          ))}
        </div>
      </div>
    </Section>
  );
}
