/*
 * Drives the saved searches and their hits against a simulated house, for one signed-in buyer. The
 * tests add rules that hold back, cut, age or replace the house's answers, then compare what the
 * app shows with the buyer's own record there, which the requests change too. Notifiers begin to
 * load as soon as they are built, which is why many checks poll instead of looking once.
 */
import { beforeEach, expect, test } from 'vitest';
import { authProvider } from '#backend/session';
import { sharedPreferencesProvider, VantorelPreferenceKey } from '#services/preferences';
import { countOf, itemsOf } from '#state/paginated';
import type { Container } from '#state/provider';
import type { House } from '../../../house/house';
import { password } from '../../../house/seed/people';
import type { User } from '../../../house/world/user';
import { gate } from '../../../tests/gate';
import { startApp } from '../../../tests/start-app';
import { alertsHitsPaginatedNotifierProvider } from './alert-hits';
import { alertFromListProvider, alertsPaginatedNotifierProvider } from './alerts';
import { postAlertNotifierProvider } from './post-alert';

let house: House;
let app: Container;
let buyer: User;
beforeEach(async () => {
  ({ app, house } = await startApp('buyer@example.test'));
  buyer = house.people.byEmail('buyer@example.test')!;
});

/**
 * Listening keeps the list in use until leave is called. The notifier is the one of this moment,
 * while ids and kind look up the current state.
 */
const follow = (alertId: number) => {
  const provider = alertsHitsPaginatedNotifierProvider(alertId);
  const leave = app.listen(provider, () => {});
  return {
    leave,
    notifier: app.read(provider.notifier),
    ids: () => itemsOf(app.read(provider)).map(({ id }) => id),
    kind: () => app.read(provider).kind,
  };
};
const alerts = () => app.read(alertsPaginatedNotifierProvider.notifier);
const shown = () => itemsOf(alerts().state).map(({ id }) => id);
const kind = () => alerts().state.kind;

const list = 'GET /dozVesko/mobile/alert/';

/** Begins to load the list, whose first answer is on its way until the returned function is called. */
async function beginToLoad(reset: boolean) {
  const answer = gate();
  // The house deals with the request before it waits, so the held answer still lists what the test
  // deletes in the meantime.
  house.rules.add({ match: `${list}{id}`, until: answer.opened, after: true, times: 1 });
  // Taken before loading: the request goes out some awaits after loadMore is called, so the poll
  // below waits for the log to grow by one.
  const asked = house.log.read({ match: list }).length;
  const loaded = alerts().loadMore(reset);
  await expect.poll(() => house.log.read({ match: list }).length).toBe(asked + 1);
  return () => {
    answer.open();
    return loaded;
  };
}

test('an alert removed while others load is gone for good, and none of the others is left out', async () => {
  await expect.poll(kind).toBe('partiallyLoaded');
  expect(countOf(alerts().state)).toBe(50);

  const arrive = await beginToLoad(false);
  expect(await alerts().deleteAlert(shown()[3]!)).toBe(true);
  await arrive();
  await expect.poll(kind).toBe('partiallyLoaded');
  // Fifty less the one deleted. fetch takes the count of a later page from the list it was given
  // before asking, so the removal has to be subtracted all the same.
  expect(countOf(alerts().state)).toBe(49);
  await alerts().loadMore();
  expect(shown()).toEqual(buyer.alerts.map(({ id }) => id));

  const arriveAnew = await beginToLoad(true);
  expect(kind()).toBe('fullyLoaded');
  // The answer is lost on its way: what is gone already counts as removed.
  house.rules.add({ match: 'DELETE /dozVesko/alert/{id}', cut: true, after: true, times: 1 });
  const gone = shown()[0]!;
  expect(await alerts().deleteAlert(gone)).toBe(false);
  // The alert is gone from the house by now, and deleteAlert takes a 404 as success. The held
  // answer still has it; the change recorded on this second try keeps it out.
  expect(await alerts().deleteAlert(gone)).toBe(true);
  await arriveAnew();
  await expect.poll(shown).toEqual(buyer.alerts.map(({ id }) => id));
  expect(shown()).toHaveLength(48);
});

test('an alert from another device moves no other into the list twice', async () => {
  await expect.poll(kind).toBe('partiallyLoaded');
  const before = buyer.alerts.map(({ id }) => id);
  // Put in front, it pushes the others back by one: what stood at index 19 is now at 20, so the
  // next page starts with an alert that is already shown. newItems has to leave that one out.
  buyer.alerts.unshift({ id: 1, query: 'Telescope', hits: [] });
  while (kind() === 'partiallyLoaded') await alerts().loadMore();
  expect(shown()).toEqual(before);
});

test('what is new is there although the next alerts were asked for at the same time', async () => {
  await expect.poll(kind).toBe('partiallyLoaded');
  buyer.alerts.unshift({ id: 1, query: 'Telescope', hits: [] });
  // Left running on purpose: the reset must bring a fresh first page even though another load is
  // under way.
  void alerts().loadMore();
  await alerts().loadMore(true);
  expect(shown()[0]).toBe(1);
});

test('an alert that was created after all is in the list', async () => {
  await expect.poll(kind).toBe('partiallyLoaded');
  const post = (query: string) => app.read(postAlertNotifierProvider.notifier).postNewAlert(query);
  expect(await post('Bohemian glass')).toBe(true);
  expect(itemsOf(alerts().state).at(-1)).toMatchObject({ query: 'Bohemian glass', hitCount: 0 });
  house.rules.add({ match: 'POST /dozVesko/alert', cut: true, after: true, times: 1 });
  expect(await post('Sèvres')).toBe(false);
  expect(await post('Sèvres')).toBe(true);
  await expect.poll(() => itemsOf(alerts().state).map(({ query }) => query)).toContain('Sèvres');
});

test('an alert whose answer comes late is not among those of the next user', async () => {
  await alerts().loadMore();
  const answer = gate();
  house.rules.add({ match: 'POST /dozVesko/alert', after: true, until: answer.opened });
  const posted = app.read(postAlertNotifierProvider.notifier).postNewAlert('Sèvres');
  await expect.poll(() => buyer.alerts.some(({ query }) => query === 'Sèvres')).toBe(true);
  await app.read(authProvider.notifier).signIn('pro@example.test', password);
  // The provider watches the user's id, so this is a new notifier, not the one the late answer was
  // meant for.
  await alerts().loadMore();
  answer.open();
  await posted;
  expect(shown()).toEqual([]);
});

test('the first look at the alerts has a new one though the house’s list lags behind', async () => {
  const before = buyer.alerts.slice(0, 1);
  expect(await app.read(postAlertNotifierProvider.notifier).postNewAlert('Sèvres')).toBe(true);
  // An answer from before the post, with one alert: Sèvres can then come from nothing but the
  // changes that fetch lays over it.
  const body = JSON.stringify({ count: 1, alerts: before.map(({ id, query }) => ({ id, query })) });
  house.rules.add({ match: `${list}{id}`, body });
  await alerts().loadMore();
  expect(itemsOf(alerts().state).map(({ query }) => query)).toEqual([before[0]!.query, 'Sèvres']);
});

test('what was done to alerts stays done though the house’s lists lag behind', async () => {
  house.rules.set([
    { match: `${list}{id}`, behind: 3000 },
    { match: 'GET /dozVesko/alert/{id}/hits', behind: 3000 },
  ]);
  await alerts().loadMore(true);
  const [gone, other] = shown() as [number, number];
  expect(await alerts().deleteAlert(gone)).toBe(true);
  expect(await alerts().updateAlert(other, 'Astrolabe')).toBe(true);
  expect(await app.read(postAlertNotifierProvider.notifier).postNewAlert('Sèvres')).toBe(true);
  await alerts().loadMore(true);
  expect(shown()).not.toContain(gone);
  const queries = itemsOf(alerts().state).map(({ query }) => query);
  expect(queries).toEqual(expect.arrayContaining(['Astrolabe', 'Sèvres']));

  const { id, hits } = buyer.alerts.find((alert) => alert.hits.length === 2)!;
  const { notifier, ids, leave } = follow(id);
  const [first, second] = hits.map((lot) => lot.id) as [number, number];
  await expect.poll(ids).toEqual([first, second]);
  await notifier.removeHit(second);
  // One hit is shown, so this asks from offset 1, where the lagging list still has the second hit.
  // The notifier's set of removed ids drops it.
  await notifier.loadMore();
  expect(ids()).toEqual([first]);
  await notifier.loadMore(true);
  expect(ids()).toEqual([first]);
  // The list is left, and opened again.
  leave();
  // Gives leaving time to take effect. removeHit has asked for the notifier to be kept for a
  // while, and the removed ids with it; a new one would start with an empty set.
  await new Promise((next) => setTimeout(next, 50));
  await expect.poll(follow(id).ids).toEqual([first]);
});

test('the lots of an alert end with an empty page, and its card follows what is removed', async () => {
  await expect.poll(kind).toBe('partiallyLoaded');
  const { id, hits } = buyer.alerts[3]!;
  const { notifier, ids, kind: hitsKind } = follow(id);
  // The constructor loads the first page and each pass asks for the next. With 45 shown there are
  // no more, but the list learns this from an empty answer, as no total comes with the hits.
  for (const count of [20, 40, 45]) {
    await expect.poll(() => ids().length).toBe(count);
    await notifier.loadMore();
  }
  expect(hitsKind()).toBe('fullyLoaded');
  const card = () => app.read(alertFromListProvider(id))!;
  expect(card().firstLotsData?.map((lot) => lot.id)).toEqual(hits.slice(0, 3).map((lot) => lot.id));
  expect(await notifier.removeHit(hits[1]!.id)).toBe(true);
  // Reaching the end set the card's count to 45, and the removal takes one off. The second of its
  // three lots goes without another moving up.
  expect(card()).toMatchObject({ hitCount: 44, firstLotsData: [{ id: hits[0]!.id }, { id: hits[2]!.id }] });
});

test('a hit removed without a connection is gone at once, and the house hears of it later', async () => {
  const alert = buyer.alerts.find(({ hits }) => hits.length === 2)!;
  const [first, second] = alert.hits.map(({ id }) => id) as [number, number];
  const { notifier, ids } = follow(alert.id);
  await expect.poll(ids).toEqual([first, second]);
  await notifier.loadMore();

  const remove = 'POST /alert/remove-hits';
  house.rules.add({ match: remove, cut: true, times: 2 });
  expect(await Promise.all([notifier.removeHit(first), notifier.removeHit(second)])).toEqual([false, false]);
  expect(ids()).toEqual([]);
  expect(alert.hits).toHaveLength(2);
  const preferences = app.read(sharedPreferencesProvider);
  const stored = async () =>
    JSON.parse(await preferences.getString(VantorelPreferenceKey.alertLotToRemove, '[]'));
  const removals = [first, second].map((lotId) => ({ alertId: alert.id, lotId, userId: buyer.id }));
  expect(await stored()).toEqual(removals);

  // One that the house refuses holds up neither the others nor any list; another user's stay.
  const others = { alertId: 1, lotId: 2, userId: 1 };
  await preferences.setString(
    VantorelPreferenceKey.alertLotToRemove,
    JSON.stringify([{ alertId: 7, lotId: 7 }, others, ...removals]),
  );
  house.rules.add({ match: remove, status: 400, times: 2 });
  // fetch sends the waiting removals before it asks for hits, so loading the list is enough to get
  // them through. The refused one leaves the store as well.
  await notifier.loadMore(true);
  expect(alert.hits).toHaveLength(0);
  expect(await stored()).toEqual([others]);
});
