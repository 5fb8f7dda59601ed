/*
 * Pins how the order address is put together: the language before the path, the lot number after
 * it, and no address without a page.
 */
import { expect, test } from 'vitest';
import { transportOrderAddress } from './delivery-section';

test('the transport of a lot is ordered in the language of the user', () => {
  expect(transportOrderAddress('https://carrier.example/order/BRI-', 'de', 201022)).toBe(
    'https://carrier.example/de/order/BRI-201022?source=estimate',
  );
  expect(transportOrderAddress('', 'de', 201022)).toBeUndefined();
});
