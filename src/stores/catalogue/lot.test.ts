/*
 * Checks which date a lot ends up with when it or its sale comes without one, read through the
 * provider from a house started for each test.
 */
import { expect, test } from 'vitest';
import { LotContext } from '#domain/lot-context';
import { SaleContext } from '#domain/sale-context';
import { startApp } from '../../../tests/start-app';
import { getLotProvider } from './lot';

test('a lot that comes without a date has its sale’s; a timed one that is over keeps its zero', async () => {
  const { app, house } = await startApp();
  const read = async (id: number) => LotContext.fromDozLot((await app.read(getLotProvider(id).future))!);
  for (const id of [102021, 201022]) {
    const { date } = house.sales.lot(id).sale;
    expect(await read(id)).toMatchObject({ date, bidEndDate: date, isClosed: false });
  }
  // The provider remembers a lot for five minutes, so it has to be invalidated before the closed
  // one is read.
  house.timed.close(house.sales.lot(201022));
  app.invalidate(getLotProvider(201022));
  expect(await read(201022)).toMatchObject({ date: 0, bidEndDate: 0, isClosed: true });
});

test('a lot whose sale comes without a date can be bid on by its own', async () => {
  const { app, house } = await startApp();
  const patch = { lot: { saleInfo: { date: null } } };
  // Only the answer loses the date; the house's own sale keeps it for the comparison below.
  house.rules.add({ match: 'GET /dozVesko/lot/{id}', patch });
  const lot = (await app.read(getLotProvider(103001).future))!;
  expect(SaleContext.fromDozLot(lot).date).toBe(house.sales.get(103).date);
});
