import type { DozLotCard } from '#backend/api/lot';
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { authUserIdProvider } from '#backend/session';
import { shortApiLangProvider } from '#configuration/configuration';
import { cacheFor } from '#state/async';
import { notifierFamily } from '#state/notifier';
import { itemsOf, newItems, type Paginated, type PaginatedUpdate, withItems } from '#state/paginated';
import { PaginatedNotifier } from '#state/paginated-notifier';
import type { Ref } from '#state/provider';
import { lag } from '#state/recent-changes';
import { knownAlerts } from './alerts';
import { removeHitsNotifierProvider } from './hit-removals';

/** The lots that match one saved search. */
export class AlertsHitsPaginatedNotifier extends PaginatedNotifier<DozLotCard> {
  /** The house's list can still have them for a while. */
  private readonly removed = new Set<number>();

  constructor(
    private readonly ref: Ref,
    private readonly alertId: number,
  ) {
    // The house doesn't say how many there are.
    super('alert hits', true);
    this.addListener((list) => {
      if (list.kind === 'fullyLoaded') {
        knownAlerts(ref)?.updateAlertHitsList(alertId, itemsOf(list).length);
      }
    });
    void this.loadMore(true);
  }

  protected async fetch(before: Paginated<DozLotCard>): Promise<PaginatedUpdate<DozLotCard>> {
    const { ref, alertId: id } = this;
    await ref.read(removeHitsNotifierProvider).removeHitsRequest();
    const api = await ref.read(authenticatedApisProvider).alertApi;
    const lang = ref.read(shortApiLangProvider);
    const { data } = await api.getAlertPaginatedHits({ id, offset: itemsOf(before).length, lang });
    const items = newItems(before, data?.lots ?? []).filter((lot) => !this.removed.has(lot.id));
    return { kind: 'success', items, count: items.length };
  }

  /** Shows at once; gives whether the house knows it. */
  async removeHit(lotId: number): Promise<boolean> {
    const { alertId } = this;
    this.removed.add(lotId);
    // For whoever leaves the list and comes back.
    cacheFor(this.ref, lag);
    // On its way before the list asks for more.
    const sent = this.ref.read(removeHitsNotifierProvider).removeHitsRequest({ alertId, lotId });
    knownAlerts(this.ref)?.updateAfterHitRemoval(alertId, lotId);
    this.replace(withItems(this.state, (lot) => (lot.id === lotId ? undefined : lot)));
    return sent.then(
      () => {
        knownAlerts(this.ref)?.confirmHitRemoval(alertId, lotId);
        return true;
      },
      () => false,
    );
  }
}

export const alertsHitsPaginatedNotifierProvider = notifierFamily((ref, alertId: number) => {
  ref.watch(shortApiLangProvider);
  ref.watch(authUserIdProvider);
  return new AlertsHitsPaginatedNotifier(ref, alertId);
});
