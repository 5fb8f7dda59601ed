/*
 * Checks that the hearts stay right while taps, list loads and sign-ins cross each other. The
 * tests compare what the app shows with what the simulated house has on record and with the
 * requests in its log. They share one app, house and lot; the helpers look these up when called,
 * so they follow a new app or the next lot.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { authProvider, isAuthenticatedProvider } from '#backend/session';
import type { Container } from '#state/provider';
import { lag } from '#state/recent-changes';
import type { House } from '../../../house/house';
import { password } from '../../../house/seed/people';
import { startApp } from '../../../tests/start-app';
import { favoritesCacheProvider, favoritesIdProvider, isLotFavoriteProvider } from './favorites';

let house: House;
let app: Container;
let lot: number;

const open = async (email: string, at?: House) => {
  ({ app, house } = await startApp(email, at));
  // The cache is read first so that it listens before the ids arrive.
  app.read(favoritesCacheProvider);
  await app.read(favoritesIdProvider.future);
};
beforeEach(async () => {
  await open('buyer@example.test');
  lot = house.sales.get(102).lots[0]!.id;
});

const hearts = () => app.read(favoritesCacheProvider.notifier);
const isFull = (id = lot) => app.read(isLotFavoriteProvider(id));
const follows = (email = 'buyer@example.test') =>
  house.people.byEmail(email)!.favorites.has(house.sales.lot(lot));
const asked = () =>
  house.log.read({ match: `/dozVesko/favorites/${lot}` }).map((entry) => 'method' in entry && entry.method);
const post = 'POST /dozVesko/favorites/{lotId}';

test('quick taps go out one after the other, and the last one holds', async () => {
  house.rules.add({ match: post, delay: 60, times: 1 });
  const first = hearts().addFavorite(lot);
  expect(isFull()).toBe(true);
  const second = hearts().deleteFavorite(lot);
  expect(isFull()).toBe(false);
  expect(await Promise.all([first, second])).toEqual([undefined, true]);
  expect([isFull(), follows(), asked()]).toEqual([false, false, ['POST', 'DELETE']]);

  house.rules.add({ match: post, delay: 60, times: 1 });
  void hearts().addFavorite(lot);
  void hearts().deleteFavorite(lot);
  await hearts().addFavorite(lot);
  // The log still has the first two requests. Add, remove and add again needed one POST more: when
  // it was answered, the last wish was already what had been sent.
  expect([isFull(), follows(), asked()]).toEqual([true, true, ['POST', 'DELETE', 'POST']]);
});

test('a heart goes back to what the house has when the change fails', async () => {
  house.rules.add({ match: post, cut: true, times: 1 });
  expect(await hearts().addFavorite(lot)).toBe('unknown');
  expect(isFull()).toBe(false);
  await hearts().addFavorite(lot);
  house.rules.add({ match: 'DELETE /dozVesko/favorites/{lotId}', status: 500, times: 1 });
  expect(await hearts().deleteFavorite(lot)).toBe(false);
  expect([isFull(), follows()]).toEqual([true, true]);
  house.rules.add({ match: post, after: true, cut: true, times: 1 });
  expect(await hearts().addFavorite(lot + 1)).toBe('unknown');
  // The house took this one although the answer was lost, which shows once the failure has made
  // the app ask for the list again.
  await expect.poll(() => isFull(lot + 1)).toBe(true);

  app.dispose();
  await open('full@example.test', house);
  // This user has room for one more lot, so the one after it is refused.
  expect(await hearts().addFavorite(lot)).toBeUndefined();
  lot++;
  expect(await hearts().addFavorite(lot)).toBe('tooMany');
  expect(isFull()).toBe(false);
});

test('a list that is older than a tap, or lags behind it, does not undo it; a newer one holds', async () => {
  house.rules.add({ match: post, delay: 80, times: 1 });
  const added = hearts().addFavorite(lot);
  // Makes the list load while the POST is still held back, so it can come without the lot; the
  // wish laid over it keeps the heart full.
  app.invalidate(favoritesIdProvider);
  await app.read(favoritesIdProvider.future);
  expect(isFull()).toBe(true);
  await added;
  expect(isFull()).toBe(true);

  house.rules.add({ match: 'GET /dozVesko/favorites-ids', behind: 3000 });
  expect(await hearts().deleteFavorite(lot)).toBe(true);
  const reload = async () => {
    app.invalidate(favoritesIdProvider);
    await app.read(favoritesIdProvider.future);
  };
  await reload();
  expect(isFull()).toBe(false);
  await hearts().addFavorite(lot);
  await reload();
  expect(isFull()).toBe(true);

  house.rules.set([]);
  // Beyond this span a recorded tap no longer overrides a list. Only Date is faked, as requests
  // and polls still need real timers.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + lag });
  onTestFinished(() => void vi.useRealTimers());
  // Taken off on another device.
  house.people.byEmail('buyer@example.test')!.favorites.delete(house.sales.lot(lot));
  house.rules.add({ match: 'GET /dozVesko/favorites-ids', status: 500, times: 1 });
  app.invalidate(favoritesIdProvider);
  await expect(app.read(favoritesIdProvider.future)).rejects.toThrow();
  // follow passes over a load that failed, so the last known hearts stay.
  expect(isFull()).toBe(true);
  await reload();
  await expect.poll(() => isFull()).toBe(false);
});

test('after a lost answer the heart shows what the next list says, also when one was under way', async () => {
  const ids = { match: 'GET /dozVesko/favorites-ids', delay: 80 };
  for (const after of [true, false]) {
    // The answer is lost after 40 while the list already asked for takes 80. That list may not
    // tell of the tap, so one more must be asked for.
    house.rules.set([{ match: post, cut: true, after, delay: 40, times: 1 }, ids]);
    const added = hearts().addFavorite(lot);
    app.invalidate(favoritesIdProvider);
    await added;
    // Refused, the next tap tells no more than the one before.
    house.rules.set([{ match: post, status: 403, times: 1 }, ids]);
    expect(await hearts().addFavorite(lot)).toBe('tooMany');
    await app.read(favoritesIdProvider.future);
    await expect.poll(() => isFull()).toBe(after);
    lot++;
  }
});

test('the hearts are those of whoever is signed in', async () => {
  const followed = [...house.people.byEmail('buyer@example.test')!.favorites][0]!.id;
  expect(isFull(followed)).toBe(true);
  house.rules.add({ match: post, delay: 60, times: 1 });
  void hearts().addFavorite(lot);
  void hearts().deleteFavorite(lot);
  void hearts().addFavorite(lot + 1);
  await app.read(authProvider.notifier).signIn('pro@example.test', password);
  expect([isFull(followed), isFull(lot + 1)]).toEqual([false, false]);
  await app.read(favoritesIdProvider.future);
  await hearts().addFavorite(lot);
  // What the first user still wished for is not done in the name of the second.
  await new Promise((done) => setTimeout(done, 100));
  // The wait outlasts the delay of 60. Had the first user's pending removal gone out after the
  // sign-in, it would have taken this lot from the second.
  expect(follows('pro@example.test')).toBe(true);
  await app.read(authProvider.notifier).signOut();
  expect([app.read(isAuthenticatedProvider), isFull()]).toEqual([false, false]);
});
