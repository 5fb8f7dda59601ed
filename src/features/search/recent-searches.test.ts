import { expect, test, vi } from 'vitest';
import type { ErrorMonitoringService } from '#services/monitoring';
import { VantorelPreferenceKey, VantorelSharedPreferences } from '#services/preferences';
import { RecentSearchNotifier } from './recent-searches';

const key = VantorelPreferenceKey.recentSearches;

async function open(stored?: string) {
  const preferences = new VantorelSharedPreferences();
  if (stored === undefined) await preferences.remove(key);
  else await preferences.setString(key, stored);
  const captureException = vi.fn();
  const notifier = new RecentSearchNotifier(preferences, {
    captureException,
  } as unknown as ErrorMonitoringService);
  const kept = async () => JSON.parse(await preferences.getString(key, '[]'));
  return { notifier, kept, captureException };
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
  const { notifier, captureException } = await open('{"lamp"');
  await notifier.addRecentSearch('ring');
  expect(notifier.state).toEqual(['ring']);
  expect(captureException).toHaveBeenCalledOnce();
});
