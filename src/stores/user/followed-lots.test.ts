/*
 * Checks how the lots a user follows are grouped by sale and split into future and past. The first
 * test feeds a fixed favourites answer through the app's providers and compares the resulting
 * sections, first with sale cards and then with that request failing. The second follows a lot
 * while the list request lags and waits for it to turn up.
 */
import { beforeEach, expect, test } from 'vitest';
import type { Container } from '#state/provider';
import type { House } from '../../../house/house';
import { lotRecord } from '../../../house/world/records';
import { startApp } from '../../../tests/start-app';
import { favoritesCacheProvider } from './favorites';
import {
  type FavorisType,
  favoritesByPeriodProvider,
  getFavorisBySaleByType,
  getFavorisGridByType,
} from './followed-lots';

let house: House;
let app: Container;
beforeEach(async () => {
  ({ app, house } = await startApp('buyer@example.test'));
});

const day = 86_400;
/**
 * In seconds, as belongsTo multiplies a lot's date by 1000 before comparing it with local
 * midnight.
 */
const today = new Date().setHours(0, 0, 0, 0) / 1000;
const endless = { saleId: 301, saleType: 'ENDLESS' };

/**
 * Listens while the lots and cards arrive, as an empty list is also what shows before they do.
 */
const sections = async (type: FavorisType) => {
  const stop = app.listen(getFavorisBySaleByType(type), () => {});
  await expect.poll(() => app.read(getFavorisBySaleByType(type)).length).toBeGreaterThan(0);
  const grouped = app.read(getFavorisBySaleByType(type));
  stop();
  return grouped.map(({ saleId, sale, lots }) => [saleId, !!sale, lots.map(({ id }) => id)]);
};

test('followed lots stand under their sales, those of endless ones first and in their own period', async () => {
  const record = lotRecord(house.sales.lot(101001), 'en');
  const lots = [
    { id: 1, saleId: 101, saleType: 'LIVE', date: today },
    { id: 2, ...endless, date: today + day },
    { id: 3, ...endless, date: today - day },
    { id: 4, ...endless, date: 0 },
    { id: 5, saleId: 4, saleType: 'LIVE', date: today },
  ].map((lot) => ({ ...record, ...lot }));
  house.rules.add({ match: 'GET /dozVesko/favorites', body: JSON.stringify({ lots }) });
  // Lot 3, dated yesterday, is in neither period: future needs a date after today's midnight, past
  // needs exactly 0. Lot 5 is missing because no card came for sale 4.
  expect(await sections('future')).toEqual([
    [301, true, [2]],
    [101, true, [1]],
  ]);
  expect(await sections('past')).toEqual([
    [301, true, [4]],
    [101, true, [1]],
  ]);
  house.rules.add({ match: 'GET /dozVesko/sale-cards', status: 500 });
  // Without cards the sale ids come from the lots themselves, in the order 101, 301, 4; the
  // endless 301 then moves to the front, and sale 4 now appears.
  expect(await sections('future')).toEqual([
    [301, false, [2]],
    [101, false, [1]],
    [4, false, [5]],
  ]);
});

test('a lot that has just been followed comes into a list that lags behind', async () => {
  house.rules.add({ match: 'GET /dozVesko/favorites', behind: 3000 });
  const lots = getFavorisGridByType('future');
  app.listen(lots, () => {});
  await expect.poll(() => app.read(lots).length).toBeGreaterThan(0);
  const { id } = house.sales.get(102).lots[0]!;
  await app.read(favoritesCacheProvider.notifier).addFavorite(id);
  app.invalidate(favoritesByPeriodProvider('future'));
  await expect.poll(() => app.read(lots).some((lot) => lot.id === id)).toBe(true);
});
