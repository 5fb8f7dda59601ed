import { Hit, RemoveFromHitsRequest } from '#backend/api/alert';
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { authUserIdProvider } from '#backend/session';
import { isPassing, isRefusal } from '#platform/http';
import { Logger } from '#platform/log';
import { sharedPreferencesProvider, VantorelPreferenceKey } from '#services/preferences';
import { provider, type Ref } from '#state/provider';

const logger = new Logger('hit removals');
const key = VantorelPreferenceKey.alertLotToRemove;

interface Removal {
  readonly alertId: number;
  readonly lotId: number;
  /** Who removed it; it waits until they are signed in. */
  readonly userId?: number;
}

/** Tells the house which hits the user has removed. What did not arrive is kept on the device and sent again. */
export class RemoveHitsNotifier {
  private last: Promise<unknown> = Promise.resolve();

  constructor(private readonly ref: Ref) {}

  /** Sends what has waited so far, and one more; throws when the house was not reached. */
  removeHitsRequest(removal?: Removal): Promise<void> {
    const added = removal ? [{ ...removal, userId: this.ref.read(authUserIdProvider) }] : [];
    // One after the other, so that none overwrites what another has stored.
    const sent = this.last.then(() => this.sendWith(added));
    this.last = sent.catch(() => {});
    return sent;
  }

  private async sendWith(added: readonly Removal[]) {
    const stored = await this.getHitsToRemoveFromSharedPref();
    const userId = this.ref.read(authUserIdProvider);
    const isOwn = (one: Removal) => (one.userId ?? userId) === userId;
    const removals = [...stored, ...added];
    const waiting = await this.post(removals.filter(isOwn));
    const kept = [...removals.filter((one) => !isOwn(one)), ...waiting];
    const preferences = this.ref.read(sharedPreferencesProvider);
    if (kept.length > 0) await preferences.setString(key, JSON.stringify(kept));
    else if (stored.length > 0) await preferences.remove(key);
    if (waiting.length > 0) throw new Error('The house does not know yet which hits were removed');
  }

  /** Gives what has to wait. One that the house refuses is dropped and holds up no other. */
  private async post(removals: readonly Removal[]): Promise<readonly Removal[]> {
    const hits = removals.filter(({ alertId, lotId }) => alertId && lotId);
    if (hits.length === 0) return [];
    try {
      const api = await this.ref.read(authenticatedApisProvider).deprecatedAlertApi;
      const body = RemoveFromHitsRequest.build({
        hits: hits.map(({ alertId, lotId }) => Hit.build({ alertId, lotId })),
      });
      await api.alertRemoveHitsPost({ body });
      return [];
    } catch (error) {
      if (!isRefusal(error) || isPassing(error)) return hits;
      if (hits.length === 1) return [];
      const waiting = [];
      for (const hit of hits) waiting.push(...(await this.post([hit])));
      return waiting;
    }
  }

  private async getHitsToRemoveFromSharedPref(): Promise<readonly Removal[]> {
    const preferences = this.ref.read(sharedPreferencesProvider);
    try {
      const stored: unknown = JSON.parse(await preferences.getString(key, '[]'));
      if (!Array.isArray(stored)) throw new TypeError('The stored removals are no list');
      return stored;
    } catch (error) {
      logger.severe('The waiting removals of hits could not be read', error);
      await preferences.remove(key);
      return [];
    }
  }
}

export const removeHitsNotifierProvider = provider((ref) => new RemoveHitsNotifier(ref), {
  keepAlive: true,
  same: Object.is,
});
