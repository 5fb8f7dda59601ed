/*
 * Starts the app against a simulated house before each test and reads the stores as a screen
 * would. One test follows the grouping of lots by sale through a change made at the house; the
 * other follows a bid made in the app into a list that comes late.
 */
import { beforeEach, expect, test } from 'vitest';
import { dataOf } from '#state/async';
import type { Container } from '#state/provider';
import type { House } from '../../../house/house';
import { nextAmount } from '../../../house/world/sale';
import { startApp } from '../../../tests/start-app';
import { getBiddedLotsProvider } from './bidded-lots';
import { userBidsNotifierProvider } from './user-bids';
import { orderBySalesInformationProvider } from './won-lots';

let house: House;
let app: Container;

beforeEach(async () => {
  ({ app, house } = await startApp('buyer@example.test'));
});

const sections = async () =>
  (await app.read(orderBySalesInformationProvider.future)).map(({ saleId, sale, lots }) => [
    saleId,
    sale?.saleId,
    lots.length,
  ]);

test('the lots that the user bids on stand under their sales, and follow what is bid elsewhere', async () => {
  expect(await sections()).toEqual([
    [102, 102, 2],
    [201, 201, 5],
  ]);
  // The array has to match in length too, so both sales must have been asked for in a single
  // request.
  expect(house.log.read({ match: 'sale-cards' })).toMatchObject([
    { query: '?lang=en&saleIds=102&saleIds=201' },
  ]);
  // This goes straight into the house, past the app's own notifier, so only a new load can raise
  // sale 102 from 2 lots to 3.
  house.sales.get(102).lots[0]!.orders.set(7001, { id: 1, amount: 100 });
  house.rules.add({ match: 'GET /dozVesko/sale-cards', patch: { sales: [] } });
  // Invalidating the lots is enough, because the cards and the groups both watch them. With no
  // cards returned, the groups stay and only their sale becomes undefined.
  app.invalidate(getBiddedLotsProvider);
  expect(await sections()).toEqual([
    [102, undefined, 3],
    [201, undefined, 5],
  ]);
});

test('a lot that the user has just bid on comes into a list that lags behind', async () => {
  house.rules.add({ match: 'GET /dozVesko/bidded-lots', behind: 3000 });
  await app.read(getBiddedLotsProvider.future);
  house.people.byEmail('buyer@example.test')!.registrations.get(201)!.limit = undefined;
  const lot = house.sales.get(201).lots[39]!;
  const bid = { lotId: lot.id, saleId: 201, amount: nextAmount(lot) };
  await app.read(userBidsNotifierProvider.notifier).addBidOnline(bid);
  app.invalidate(getBiddedLotsProvider);
  app.listen(getBiddedLotsProvider, () => {});
  // While nothing is loaded the expression is undefined, which is not true, so the polling goes
  // on.
  await expect
    .poll(() => dataOf(app.read(getBiddedLotsProvider))?.some(({ id }) => id === lot.id))
    .toBe(true);
});
