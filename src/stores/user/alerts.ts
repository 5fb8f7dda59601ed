import { DozAlert, MobileAlert, ModifyAlertRequest } from '#backend/api/alert';
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { authUserIdProvider } from '#backend/session';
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
import { alertsSettledProvider, noteAlertChange } from './alert-changes';
import { removeHitsNotifierProvider } from './hit-removals';

const isGone = (error: unknown) => error instanceof HttpFailure && error.response?.statusCode === 404;

/** The searches that the user has saved, to hear of new lots that match them. */
export class AlertsPaginatedNotifier extends PaginatedNotifier<MobileAlert> {
  constructor(
    private readonly ref: Ref,
    private readonly userId: number | undefined,
  ) {
    super('alerts');
    void this.loadMore(true);
  }

  protected async fetch(before: Paginated<MobileAlert>): Promise<PaginatedUpdate<MobileAlert>> {
    const { ref, userId: id } = this;
    if (id === undefined) throw new Error('Nobody is signed in');
    await ref.read(removeHitsNotifierProvider).removeHitsRequest();
    const settled = ref.read(alertsSettledProvider);
    // Whoever sees nothing yet sees at once what there is.
    if (this.state.kind === 'initialLoading')
      void settled.then(() => (this.mounted ? this.loadMore(true) : undefined));
    else await settled;
    const api = await ref.read(authenticatedApisProvider).alertApi;
    const offset = itemsOf(before).length;
    const isFirst = before.kind === 'notLoaded';
    const { data } = await api.getMobileAlerts({ id, offset, requestCount: isFirst });
    if (!data?.alerts) return { kind: 'failed', error: GenericErrorReason.noData };
    const count = isFirst ? (data.count ?? 0) : countOf(before);
    return { kind: 'success', items: newItems(before, data.alerts), count };
  }

  /** Without categories those of the alert stay. Gives whether it worked. */
  async updateAlert(id: number, query: string, categs?: readonly number[]): Promise<boolean> {
    try {
      const api = await this.ref.read(authenticatedApisProvider).alertApi;
      const alert = DozAlert.build({ id, query, categs });
      const { data } = await api.modifyAlert({ id, body: ModifyAlertRequest.build({ alert }) });
      noteAlertChange(this.ref);
      const changed = data?.alert;
      if (changed) {
        this.change(id, (old) => old.rebuild({ query: changed.query, categs: changed.categs ?? old.categs }));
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
    noteAlertChange(this.ref);
    this.replace(withItems(this.state, (alert) => (alert.id === alertId ? undefined : alert)));
    return true;
  }

  /** Takes up an alert that was just created. */
  addSingleAlert(id: number, query: string) {
    const { state } = this;
    if (!('pages' in state)) return;
    const alert = MobileAlert.build({ id, query, hitCount: 0 });
    const pages = [...state.pages.slice(0, -1), [...(state.pages.at(-1) ?? []), alert]];
    const isComplete = state.kind === 'fullyLoaded';
    this.replace(isComplete ? { ...state, pages } : { ...state, pages, itemCount: state.itemCount + 1 });
  }

  /** All hits have been counted. */
  updateAlertHitsList(alertId: number, hitCount: number) {
    this.change(alertId, (alert) => alert.rebuild({ hitCount }));
  }

  updateAfterHitRemoval(alertId: number, lotId: number) {
    this.change(alertId, (alert) =>
      alert.rebuild({
        hitCount: alert.hitCount && Math.max(0, alert.hitCount - 1),
        firstLotsData: alert.firstLotsData?.filter(({ id }) => id !== lotId),
      }),
    );
  }

  private change(alertId: number, change: (alert: MobileAlert) => MobileAlert) {
    this.replace(withItems(this.state, (alert) => (alert.id === alertId ? change(alert) : alert)));
  }
}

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
