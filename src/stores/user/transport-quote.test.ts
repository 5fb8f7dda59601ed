/*
 * Covers the reading of price texts and the life of a quoted price in the app: it changes with the
 * delivery address, and a failed one is requested anew once its last listener has gone.
 */
import { beforeEach, expect, test } from 'vitest';
import { userDetailsProvider } from '#backend/session';
import { dataOf } from '#state/async';
import type { Container } from '#state/provider';
import type { House } from '../../../house/house';
import { startApp } from '../../../tests/start-app';
import { lotTpkPriceProvider, priceFrom } from './transport-quote';

let house: House;
let app: Container;

beforeEach(async () => {
  ({ app, house } = await startApp('buyer@example.test'));
});

const quote = 'POST /transport/quote/tpkg';

test('the price of a transport is read as the house writes it, and anything else is none', () => {
  // "1 234,50" loses its space and gets a point, giving 1234.5, while "1,2,3" turns into "1.2.3",
  // which is no number. "0" passes because it is a text that isn't empty.
  expect(['1 234,50', '12', '0'].map(priceFrom)).toEqual([1234.5, 12, 0]);
  for (const text of [undefined, '', 'free', '1,2,3']) expect(() => priceFrom(text)).toThrow('No price');
});

test('every price follows the delivery address, wherever that was changed', async () => {
  const prices = [111001, 203001].map(lotTpkPriceProvider);
  const shown = () => prices.map((price) => dataOf(app.read(price)));
  for (const price of prices) app.listen(price, () => {});
  await expect.poll(shown).toEqual([48.9, 48.9]);
  const { record } = house.people.byEmail('buyer@example.test')!;
  // Changes the address at the house only, so the app learns of it through the invalidation below.
  Object.assign(record, { addressDeliv: '4, rue Haute', cityDeliv: 'Bruxelles', countryDeliv: '28' });
  app.invalidate(userDetailsProvider);
  await expect.poll(shown).toEqual([1234.5, 1234.5]);
});

test('a price that failed is asked for again by who looks again', async () => {
  house.rules.add({ match: quote, times: 1, status: 400 });
  const price = lotTpkPriceProvider(111001);
  const leave = app.listen(price, () => {});
  await expect.poll(() => app.read(price).kind).toBe('error');
  leave();
  // The failed entry has to be gone first, so that the next listener starts a new request.
  await expect.poll(() => app.exists(price)).toBe(false);
  app.listen(price, () => {});
  await expect.poll(() => dataOf(app.read(price))).toBe(48.9);
  expect(house.log.read({ match: 'tpkg' })).toHaveLength(2);
});
