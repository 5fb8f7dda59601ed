import { DozAlert, type MobileAlert, ModifyAlertRequest } from '#backend/api/alert';
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { authUserIdProvider, recentChangesOfUser } from '#backend/session';
import { shortApiLangProvider } from '#configuration/configuration';
import { HttpFailure } from '#platform/http';
import { notifierProvider } from '#state/notifier';
import {
  countOf,
  GenericErrorReason,
  itemsOf,
  newItems,
  type Paginated,
  type PaginatedUpdate,
  withItems,
} from '#state/paginated';
import { PaginatedNotifier } from '#state/paginated-notifier';
import { family, type Ref } from '#state/provider';
import type { RecentChanges } from '#state/recent-changes';
import { removeHitsNotifierProvider } from './hit-removals';

const isGone = (error: unknown) => error instanceof HttpFailure && error.response?.statusCode === 404;

type Alerts = readonly MobileAlert[];

/** What the user has just done to alerts. */
export const recentAlertsProvider = recentChangesOfUser<Alerts>();

/** The searches that the user has saved, to hear of new lots that match them. */
export class AlertsPaginatedNotifier extends PaginatedNotifier<MobileAlert> {
  private readonly recent: RecentChanges<Alerts>;

  constructor(
    private readonly ref: Ref,
    private readonly userId: number | undefined,
  ) {
    super('alerts');
    this.recent = ref.read(recentAlertsProvider);
    void this.loadMore(true);
  }

  protected async fetch(before: Paginated<MobileAlert>): Promise<PaginatedUpdate<MobileAlert>> {
    const { ref, userId: id } = this;
    if (id === undefined) throw new Error('Nobody is signed in');
    await ref.read(removeHitsNotifierProvider).removeHitsRequest();
    const api = await ref.read(authenticatedApisProvider).alertApi;
    const offset = itemsOf(before).length;
    const isFirst = before.kind === 'notLoaded';
    const askedAt = Date.now();
    const { data } = await api.getMobileAlerts({ id, offset, requestCount: isFirst });
    if (!data?.alerts) return { kind: 'failed', error: GenericErrorReason.noData };
    const count = isFirst ? (data.count ?? 0) : countOf(before);
    return { kind: 'success', items: newItems(before, this.recent.over(data.alerts, askedAt)), count };
  }

  /** Without categories those of the alert stay. Gives whether it worked. */
  async updateAlert(id: number, query: string, categs?: readonly number[]): Promise<boolean> {
    try {
      const api = await this.ref.read(authenticatedApisProvider).alertApi;
      const alert = DozAlert.build({ id, query, categs });
      const { data } = await api.modifyAlert({ id, body: ModifyAlertRequest.build({ alert }) });
      const changed = data?.alert;
      if (changed) {
        this.take(id, (old) => old.rebuild({ query: changed.query, categs: changed.categs ?? old.categs }));
      }
      return true;
    } catch {
      return false;
    }
  }

  /** Gives whether the alert is gone, be it through another device. */
  async deleteAlert(alertId: number): Promise<boolean> {
    try {
      const api = await this.ref.read(authenticatedApisProvider).alertApi;
      await api.deleteAlert({ id: alertId });
    } catch (error) {
      if (!isGone(error)) {
        if (!(error instanceof HttpFailure)) this.logger.severe('An alert could not be deleted', error);
        return false;
      }
    }
    this.take(alertId, () => undefined);
    return true;
  }

  /** Takes up an alert that was just created. */
  addSingleAlert(alert: MobileAlert) {
    const { state } = this;
    if (!('pages' in state)) return;
    const pages = [...state.pages.slice(0, -1), [...(state.pages.at(-1) ?? []), alert]];
    const isComplete = state.kind === 'fullyLoaded';
    this.replace(isComplete ? { ...state, pages } : { ...state, pages, itemCount: state.itemCount + 1 });
  }

  /** All hits have been counted. */
  updateAlertHitsList(alertId: number, hitCount: number) {
    this.change(alertId, (alert) => alert.rebuild({ hitCount }));
  }

  /** At once, before the house has taken it. */
  updateAfterHitRemoval(alertId: number, lotId: number) {
    this.change(alertId, (alert) =>
      withoutHit(alert, lotId, alert.hitCount && Math.max(0, alert.hitCount - 1)),
    );
  }

  /** The house has taken it. */
  confirmHitRemoval(alertId: number, lotId: number) {
    const { hitCount } = itemsOf(this.state).find(({ id }) => id === alertId) ?? {};
    if (hitCount === undefined) return;
    const change = (alert: MobileAlert) =>
      withoutHit(alert, lotId, Math.min(hitCount, alert.hitCount ?? hitCount));
    this.recent.add(`${alertId} without ${lotId}`, (alerts) => changed(alerts, alertId, change));
  }

  private change(alertId: number, change: Change) {
    this.replace(withItems(this.state, (alert) => (alert.id === alertId ? change(alert) : alert)));
  }

  /** For what the house has taken. */
  private take(alertId: number, change: Change) {
    this.recent.add(String(alertId), (alerts) => changed(alerts, alertId, change));
    this.change(alertId, change);
  }
}

/** Gives nothing for an alert that is gone. */
type Change = (alert: MobileAlert) => MobileAlert | undefined;

const changed = (alerts: Alerts, alertId: number, change: Change) =>
  alerts.flatMap((alert) => (alert.id === alertId ? (change(alert) ?? []) : alert));

const withoutHit = (alert: MobileAlert, lotId: number, hitCount: number | undefined) =>
  alert.rebuild({ hitCount, firstLotsData: alert.firstLotsData?.filter(({ id }) => id !== lotId) });

export const alertsPaginatedNotifierProvider = notifierProvider(
  (ref) => {
    ref.watch(shortApiLangProvider);
    return new AlertsPaginatedNotifier(ref, ref.watch(authUserIdProvider));
  },
  { keepAlive: true },
);

/** For news about alerts: who has not asked for them yet will be told by the house. */
export const knownAlerts = (ref: Ref): AlertsPaginatedNotifier | undefined =>
  ref.exists(alertsPaginatedNotifierProvider.notifier)
    ? ref.read(alertsPaginatedNotifierProvider.notifier)
    : undefined;

/** The alerts that have found lots, or the others, by their text. */
export const alertOrderedByQueryProvider = family((ref, withHits: boolean): readonly MobileAlert[] => {
  // One can come twice: the house's list may move on between two pages.
  const alerts = new Map(itemsOf(ref.watch(alertsPaginatedNotifierProvider)).map((one) => [one.id, one]));
  return [...alerts.values()]
    .filter(({ hitCount = 0 }) => hitCount > 0 === withHits)
    .map((alert) => ({ alert, key: alert.query.toLowerCase() }))
    .sort((one, other) => (one.key < other.key ? -1 : one.key > other.key ? 1 : 0))
    .map(({ alert }) => alert);
});

export const alertFromListProvider = family((ref, alertId: number) =>
  itemsOf(ref.watch(alertsPaginatedNotifierProvider)).find(({ id }) => id === alertId),
);
