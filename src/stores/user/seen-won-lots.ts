/*
 * Keeps the ids of won lots already looked at, in memory as map keys and on the device as a list
 * of strings. Loading starts on construction, and adding waits for it before writing the whole set
 * back.
 */
import {
  sharedPreferencesProvider,
  VantorelPreferenceKey,
  type VantorelSharedPreferences,
} from '#services/preferences';
import { BaseNotifier, notifierProvider } from '#state/notifier';

type Seen = ReadonlyMap<string, true>;

const seen = (ids: Iterable<string>): Seen => new Map([...ids].map((id) => [id, true]));

/** The won lots that the user has looked at; the others are marked as new. */
export class SeenWonLotsNotifier extends BaseNotifier<Seen> {
  private readonly loaded: Promise<void>;

  constructor(private readonly preferences: VantorelSharedPreferences) {
    super(new Map());
    this.loaded = this.refreshSeenWonLots();
  }

  async refreshSeenWonLots() {
    const ids = await this.preferences.getStringList(VantorelPreferenceKey.seenWonLotsIds, []);
    // Merges with what is in memory; the map drops duplicates, so stored "5" and added 5 and 7 end
    // as "5", "7".
    this.state = seen([...ids, ...this.state.keys()]);
  }

  async addSeenWonLots(ids: readonly number[]) {
    // Writing earlier would replace the stored list with one that lacks its old ids.
    await this.loaded;
    this.state = seen([...this.state.keys(), ...ids.map(String)]);
    await this.preferences.setStringList(VantorelPreferenceKey.seenWonLotsIds, [...this.state.keys()]);
  }
}

export const seenWonLotsNotifierProvider = notifierProvider(
  (ref) => new SeenWonLotsNotifier(ref.read(sharedPreferencesProvider)),
  { keepAlive: true },
);
