/*
 * Starts a house and an app signed in as a buyer, then checks that hits removed while the
 * connection is cut vanish from the list, are kept in the preferences, and reach the house with a
 * later load.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { sharedPreferencesProvider, VantorelPreferenceKey } from '#services/preferences';
import { itemsOf } from '#state/paginated';
import type { Container } from '#state/provider';
import { startApp } from '../../../house/device';
import { createHouse, type House } from '../../../house/house';
import { alertsHitsPaginatedNotifierProvider } from './alert-hits';

let house: House;
let app: Container;
beforeEach(async () => {
  house = createHouse();
  app = await startApp(house, await house.listen(), 'buyer@example.test');
});
afterEach(async () => {
  // The app goes first, so it is no longer running when its house closes.
  app.dispose();
  await house.close();
});

const follow = (alertId: number) => {
  const provider = alertsHitsPaginatedNotifierProvider(alertId);
  const stop = app.listen(provider, () => {});
  return {
    notifier: app.read(provider.notifier),
    ids: () => itemsOf(app.read(provider)).map(({ id }) => id),
    stop,
  };
};

test('a hit that was removed without a connection is gone at once, and the house hears of it later', async () => {
  // The test needs an alert with exactly two hits, so that two removals empty it.
  const alert = house.people.byEmail('buyer@example.test')!.alerts.find(({ hits }) => hits.length === 2)!;
  const [first, second] = alert.hits.map(({ id }) => id) as [number, number];
  const { notifier, ids } = follow(alert.id);
  // The first page arrives some time after follow, hence the polling.
  await expect.poll(ids).toEqual([first, second]);

  // The rule covers two requests and is used up by the two removals below, so those that loadMore
  // causes get through.
  house.rules.add({ match: 'POST /alert/remove-hits', cut: true, times: 2 });
  // Here false means that the house has not confirmed, though the hits leave the list anyway. Both
  // run at once to show that neither stored removal overwrites the other.
  expect(await Promise.all([notifier.removeHit(first), notifier.removeHit(second)])).toEqual([false, false]);
  expect(ids()).toEqual([]);
  expect(alert.hits).toHaveLength(2);
  const stored = () =>
    app.read(sharedPreferencesProvider).maybeGetString(VantorelPreferenceKey.alertLotToRemove);
  expect(JSON.parse((await stored())!)).toEqual(
    [first, second].map((lotId) => ({ alertId: alert.id, lotId })),
  );

  await notifier.loadMore(true);
  expect(alert.hits).toHaveLength(0);
  // Once nothing is left to remove, the entry itself is gone, not just emptied.
  expect(await stored()).toBeUndefined();
});
