import { Hit, RemoveFromHitsRequest } from '#backend/api/alert';
import type { DozLotCard } from '#backend/api/lot';
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { authUserIdProvider } from '#backend/session';
import { shortApiLangProvider } from '#configuration/configuration';
import { Logger } from '#platform/log';
import { sharedPreferencesProvider, VantorelPreferenceKey } from '#services/preferences';
import { BaseNotifier, notifierFamily } from '#state/notifier';
import { GenericErrorReason, itemsOf, PageLoads, type Paginated } from '#state/paginated';
import { provider, type Ref } from '#state/provider';

const logger = new Logger('alert hits');

interface Removal {
  readonly alertId: number;
  readonly lotId: number;
}

/** Tells the house which hits the user has removed. What did not arrive is kept on the device and sent again. */
export class HitRemovals {
  private last: Promise<unknown> = Promise.resolve();

  constructor(private readonly ref: Ref) {}

  /** Sends what has waited so far, and one more; throws when the house was not reached. */
  send(removal?: Removal): Promise<void> {
    // One after the other, so that none overwrites what another has stored.
    const sent = this.last.then(async () => {
      const waiting = [...(await this.stored()), ...(removal ? [removal] : [])];
      if (waiting.length > 0) await this.post(waiting);
    });
    this.last = sent.catch(() => {});
    return sent;
  }

  private async post(waiting: readonly Removal[]) {
    const preferences = this.ref.read(sharedPreferencesProvider);
    const key = VantorelPreferenceKey.alertLotToRemove;
    try {
      const api = await this.ref.read(authenticatedApisProvider).deprecatedAlertApi;
      const hits = waiting.filter(({ alertId, lotId }) => alertId && lotId).map((one) => Hit.build(one));
      await api.alertRemoveHitsPost({ body: RemoveFromHitsRequest.build({ hits }) });
    } catch (error) {
      await preferences.setString(key, JSON.stringify(waiting));
      throw error;
    }
    await preferences.remove(key);
  }

  private async stored(): Promise<readonly Removal[]> {
    const preferences = this.ref.read(sharedPreferencesProvider);
    const key = VantorelPreferenceKey.alertLotToRemove;
    try {
      const waiting: unknown = JSON.parse(await preferences.getString(key, '[]'));
      if (!Array.isArray(waiting)) throw new TypeError('The stored removals are no list');
      return waiting;
    } catch (error) {
      logger.severe('The waiting removals of hits could not be read', error);
      await preferences.remove(key);
      return [];
    }
  }
}

export const hitRemovalsProvider = provider((ref) => new HitRemovals(ref), {
  keepAlive: true,
  same: Object.is,
});

/** The lots that match one saved search. */
export class AlertsHitsPaginatedNotifier extends BaseNotifier<Paginated<DozLotCard>> {
  private readonly loads = new PageLoads();

  constructor(
    private readonly ref: Ref,
    private readonly alertId: number,
  ) {
    super({ kind: 'notLoaded' });
    void this.loadMore(true);
  }

  /** Loads the next page, or all anew. */
  loadMore(reset = false): Promise<void> {
    const { ref } = this;
    const offset = reset ? 0 : itemsOf(this.state).length;
    return this.loads.run(
      this.state,
      (next) => {
        this.state = next;
      },
      {
        reset,
        // The house doesn't say how many there are: an empty page ends the list.
        endlessList: true,
        mapError: () => GenericErrorReason.unknown,
        fetch: async () => {
          await ref.read(hitRemovalsProvider).send();
          const api = await ref.read(authenticatedApisProvider).alertApi;
          const lang = ref.read(shortApiLangProvider);
          const { data } = await api.getAlertPaginatedHits({ id: this.alertId, offset, lang });
          const items = data?.lots ?? [];
          return { kind: 'success', items, count: items.length };
        },
      },
    );
  }

  /** Shows at once; gives whether the house knows it. */
  async removeHit(lotId: number): Promise<boolean> {
    const { state } = this;
    if ('pages' in state) {
      const pages = state.pages.map((page) => page.filter(({ id }) => id !== lotId));
      this.state = { ...state, pages };
    }
    const isShort = itemsOf(this.state).length <= 5 && this.state.kind !== 'fullyLoaded';
    try {
      await this.ref.read(hitRemovalsProvider).send({ alertId: this.alertId, lotId });
    } catch {
      return false;
    }
    if (isShort && this.mounted) await this.loadMore();
    return true;
  }
}

export const alertsHitsPaginatedNotifierProvider = notifierFamily((ref, alertId: number) => {
  ref.watch(shortApiLangProvider);
  ref.watch(authUserIdProvider);
  return new AlertsHitsPaginatedNotifier(ref, alertId);
});
