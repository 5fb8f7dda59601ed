import { ValueStore } from '#platform/storage';
import { provider } from '#state/provider';

const names = [
  'addToFavDontShowAgain',
  'alertLotToRemove',
  'debugVideoPhenixToken',
  'depositDontShowAgain',
  'firstOpenAppDate',
  'hasUnseenAlerts',
  'hasUnseenWonLots',
  'isExpoSwipeHelperRead',
  'isLotSwipeHelperRead',
  'isViewModeGridBids',
  'isViewModeGridFollowedLots',
  'lastBuildNumber',
  'lastReviewRequestDate',
  'lastUtmId',
  'lastUtmIdDate',
  'recentSearches',
  'removeAlertAndFavDontShowAgain',
  'removeAlertDontShowAgain',
  'shouldDisplayMatureContent',
  'userRecommendationMode',
  'viewModeSalesLots',
  'visitedSales',
  'seenWonLotsIds',
] as const;

type Keys = { readonly [Name in (typeof names)[number]]: `VantorelPreferenceKey.${Name}` };

/** Everything that the device remembers; the values are the names under which it is stored. */
export const VantorelPreferenceKey = Object.fromEntries(
  names.map((name) => [name, `VantorelPreferenceKey.${name}`]),
) as Keys;
export type VantorelPreferenceKey = Keys[keyof Keys];

const storage = new ValueStore('preferences');
let copy: Promise<Map<string, unknown>> | undefined;

const read = () => {
  copy = storage.all();
  // A failed reading is tried again by the next one who asks.
  copy.catch(() => {
    copy = undefined;
  });
  return copy;
};

const succeeds = (change: Promise<void>) =>
  change.then(
    () => true,
    () => false,
  );

/**
 * The small facts that survive a restart. Reading goes to a copy in memory: what the background push handler
 * wrote meanwhile is seen after `reload`. All instances share everything. Writing gives whether it will survive a
 * restart, which a full device prevents.
 */
export class VantorelSharedPreferences {
  setBool = this.set<boolean>;
  setInt = this.set<number>;
  setString = this.set<string>;
  setStringList = this.set<readonly string[]>;

  maybeGetBool(key: VantorelPreferenceKey) {
    return this.get<boolean>(key);
  }

  async getBool(key: VantorelPreferenceKey, absent: boolean): Promise<boolean> {
    return (await this.get<boolean>(key)) ?? absent;
  }

  maybeGetInt(key: VantorelPreferenceKey) {
    return this.get<number>(key);
  }

  async getInt(key: VantorelPreferenceKey): Promise<number> {
    return (await this.get<number>(key)) ?? 0;
  }

  maybeGetString(key: VantorelPreferenceKey) {
    return this.get<string>(key);
  }

  async getString(key: VantorelPreferenceKey, absent: string): Promise<string> {
    return (await this.get<string>(key)) ?? absent;
  }

  maybeGetStringList(key: VantorelPreferenceKey) {
    return this.get<readonly string[]>(key);
  }

  async getStringList(key: VantorelPreferenceKey, absent: readonly string[]): Promise<readonly string[]> {
    return (await this.get<readonly string[]>(key)) ?? absent;
  }

  async remove(key: VantorelPreferenceKey): Promise<boolean> {
    const removing = succeeds(storage.remove(key));
    (await (copy ?? read())).delete(key);
    return removing;
  }

  async reload(): Promise<void> {
    await read();
  }

  private async get<T>(key: VantorelPreferenceKey): Promise<T | undefined> {
    return (await (copy ?? read())).get(key) as T | undefined;
  }

  /** On its way to the store before anything else, so that a reload right after it finds it there. */
  private async set<T>(key: VantorelPreferenceKey, value: T): Promise<boolean> {
    const storing = succeeds(storage.set(key, value));
    (await (copy ?? read())).set(key, value);
    return storing;
  }
}

export const sharedPreferencesProvider = provider(() => new VantorelSharedPreferences(), {
  keepAlive: true,
});
