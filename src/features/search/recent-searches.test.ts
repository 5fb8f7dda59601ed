import { expect, test } from 'vitest';
import { VantorelPreferenceKey, VantorelSharedPreferences } from '#services/preferences';
import { severeRecords } from '../../../tests/severe';
import { RecentSearchNotifier } from './recent-searches';

const key = VantorelPreferenceKey.recentSearches;

async function open(stored?: string) {
  const preferences = new VantorelSharedPreferences();
  if (stored === undefined) await preferences.remove(key);
  else await preferences.setString(key, stored);
  const notifier = new RecentSearchNotifier(preferences);
  const kept = async () => JSON.parse(await preferences.getString(key, '[]'));
  return { notifier, kept };
}

test('the last four searches are kept, plainly written, however fast they come', async () => {
  const { notifier, kept } = await open('["lamp","vase emaille"]');
  const texts = [' Vase Émaillé ', '   ', 'Œuvre', 'clock'];
  await Promise.all(texts.map((text) => notifier.addRecentSearch(text)));
  expect(notifier.state).toEqual(['clock', 'œuvre', 'vase emaille', 'lamp']);
  await notifier.addRecentSearch('ring');
  await notifier.removeFromRecentSearches('clock');
  expect(notifier.state).toEqual(['ring', 'œuvre', 'vase emaille']);
  expect(await kept()).toEqual(notifier.state);
});

test('what cannot be read counts as nothing and is reported', async () => {
  const reports = severeRecords();
  const { notifier } = await open('{"lamp"');
  await notifier.addRecentSearch('ring');
  expect(notifier.state).toEqual(['ring']);
  expect(reports).toHaveLength(1);
});
