/*
 * Checks that preferences outlive a page and how several contexts see each other's writes. Each
 * call of `open` gives a new copy of the modules, with its own map in memory over the same store,
 * so a second call stands for a restart or for the service worker. The keys are removed before
 * each test because the store outlives those copies.
 */
import { beforeEach, expect, test, vi } from 'vitest';

/** A fresh copy of the modules, as another page or the service worker has it. */
async function open() {
  // Without the reset the import would return the module already loaded, whose map all instances
  // share, and a second `open` would see writes that never reached the store.
  vi.resetModules();
  const { VantorelPreferenceKey, VantorelSharedPreferences } = await import('./preferences');
  return { key: VantorelPreferenceKey, preferences: new VantorelSharedPreferences() };
}

beforeEach(async () => {
  const { key, preferences } = await open();
  for (const name of Object.values(key)) await preferences.remove(name);
});

test('what is written survives, what is absent has its default', async () => {
  const { key, preferences } = await open();
  expect(await preferences.getBool(key.isViewModeGridBids, true)).toBe(true);
  expect(await preferences.getInt(key.lastUtmIdDate)).toBe(0);
  expect(await preferences.maybeGetString(key.lastBuildNumber)).toBeUndefined();
  await preferences.setBool(key.isViewModeGridBids, false);
  await preferences.setStringList(key.seenWonLotsIds, ['3', '1']);

  const later = (await open()).preferences;
  // The default given here is true, so false can only have come from the store.
  expect(await later.getBool(key.isViewModeGridBids, true)).toBe(false);
  expect(await later.getStringList(key.seenWonLotsIds, [])).toEqual(['3', '1']);
  await later.remove(key.seenWonLotsIds);
  expect(await later.getStringList(key.seenWonLotsIds, [])).toEqual([]);
});

test('what another context writes is seen after a reload', async () => {
  const app = await open();
  // This first read fills the app's map. Without it the map would be read after the background's
  // write, and the value would show before any reload.
  expect(await app.preferences.maybeGetBool(app.key.hasUnseenAlerts)).toBeUndefined();
  const background = await open();
  await background.preferences.setBool(background.key.hasUnseenAlerts, true);
  expect(await app.preferences.maybeGetBool(app.key.hasUnseenAlerts)).toBeUndefined();
  await app.preferences.reload();
  expect(await app.preferences.maybeGetBool(app.key.hasUnseenAlerts)).toBe(true);
});

test('a reload does not undo what was written a moment before', async () => {
  const { key, preferences } = await open();
  await preferences.setBool(key.shouldDisplayMatureContent, false);
  // Left unawaited on purpose: `set` hands the value to the store before its first await, so the
  // reading that `reload` starts comes after it. The earlier false would show up if this write
  // were lost.
  void preferences.setBool(key.shouldDisplayMatureContent, true);
  await preferences.reload();
  expect(await preferences.maybeGetBool(key.shouldDisplayMatureContent)).toBe(true);
});

test('without storage the values live as long as the page', async () => {
  vi.stubGlobal('indexedDB', undefined);
  const { key, preferences } = await open();
  await preferences.setString(key.lastBuildNumber, '7');
  // The reload replaces the map in memory, so '7' must come from the value store beneath it.
  await preferences.reload();
  expect(await preferences.maybeGetString(key.lastBuildNumber)).toBe('7');
  vi.unstubAllGlobals();
});
