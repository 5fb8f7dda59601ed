/*
 * Runs the app against a simulated auction house and checks how the lots a user bids on are
 * grouped by sale. Each test starts with a new app and house, signed in as the same buyer. The
 * test changes the house's data behind the app's back, so the app sees the change only after the
 * provider is invalidated.
 */
import { beforeEach, expect, test } from 'vitest';
import type { Container } from '#state/provider';
import type { House } from '../../../house/house';
import { startApp } from '../../../tests/start-app';
import { getBiddedLotsProvider, orderBySalesInformationProvider } from './won-lots';

let house: House;
let app: Container;

beforeEach(async () => {
  ({ app, house } = await startApp('buyer@example.test'));
});

/**
 * Cuts each section down to its id, the id on the loaded sale card and the number of lots; the
 * middle one is `undefined` when no card came back.
 */
const sections = async () =>
  (await app.read(orderBySalesInformationProvider.future)).map(({ saleId, sale, lots }) => [
    saleId,
    sale?.saleId,
    lots.length,
  ]);

test('the lots that the user bids on stand under their sales, and follow what is bid elsewhere', async () => {
  expect(await sections()).toEqual([
    [102, 102, 2],
    [201, 201, 6],
  ]);
  // The array must match in length too, so both sales have to be asked for in a single request.
  expect(house.log.read({ match: 'sale-cards' })).toMatchObject([
    { query: '?lang=en&saleIds=102&saleIds=201' },
  ]);
  // One more order in sale 102 raises its count from 2 to 3. The patch empties the answer for the
  // sale cards, which shows that the sections keep their ids and lots without them.
  house.sales.get(102).lots[0]!.orders.set(7001, { id: 1, amount: 100 });
  house.rules.add({ match: 'GET /dozVesko/sale-cards', patch: { sales: [] } });
  app.invalidate(getBiddedLotsProvider);
  expect(await sections()).toEqual([
    [102, undefined, 3],
    [201, undefined, 6],
  ]);
});
