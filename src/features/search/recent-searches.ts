import {
  sharedPreferencesProvider,
  VantorelPreferenceKey,
  type VantorelSharedPreferences,
} from '#services/preferences';
import { BaseNotifier, notifierProvider } from '#state/notifier';

const most = 4;
const accented = 'àáâãäåòóôõöøèéêëðçìíîïùúûüñšÿýž';
const plain = 'aaaaaaooooooeeeeeciiiiuuuunsyyz';

export const removeDiacritics = (text: string) =>
  text.replace(/[à-ž]/g, (letter) => plain[accented.indexOf(letter)] ?? letter);

/** The texts that the user searched for last, the newest first. */
export class RecentSearchNotifier extends BaseNotifier<readonly string[]> {
  /** Changes wait for the stored list and for one another. */
  private last: Promise<void>;

  constructor(private readonly preferences: VantorelSharedPreferences) {
    super([], 'RecentSearchNotifier');
    this.last = this.getRecentSearches();
  }

  async getRecentSearches(): Promise<void> {
    try {
      const stored = await this.preferences.getString(VantorelPreferenceKey.recentSearches, '[]');
      const list: unknown = JSON.parse(stored);
      if (!Array.isArray(list)) throw new TypeError('The recent searches are not a list');
      this.state = list.map(String);
    } catch (error) {
      this.logger.severe('The recent searches could not be read', error);
    }
  }

  async addRecentSearch(text: string): Promise<void> {
    const added = removeDiacritics(text.trim().toLowerCase());
    if (added) await this.change((list) => [added, ...without(list, added)].slice(0, most));
  }

  removeFromRecentSearches(text: string): Promise<void> {
    return this.change((list) => without(list, text));
  }

  private change(edit: (list: readonly string[]) => readonly string[]): Promise<void> {
    const done = this.last.then(async () => {
      const next = edit(this.state);
      await this.preferences.setString(VantorelPreferenceKey.recentSearches, JSON.stringify(next));
      this.state = next;
    });
    this.last = done.catch(() => {});
    return done;
  }
}

const without = (list: readonly string[], text: string) => list.filter((one) => one !== text);

export const recentSearchNotifierProvider = notifierProvider(
  (ref) => new RecentSearchNotifier(ref.watch(sharedPreferencesProvider)),
  { keepAlive: true },
);
