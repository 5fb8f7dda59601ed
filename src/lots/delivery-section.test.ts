import { expect, test } from 'vitest';
import { priceFrom } from '#stores/user/transport-quote';
import { transportOrderAddress } from './delivery-section';

test('the price of a transport is read as the house writes it, and anything else is none', () => {
  expect(['1 234,50', '12', '0'].map(priceFrom)).toEqual([1234.5, 12, 0]);
  for (const text of [undefined, '', 'free', '1,2,3']) expect(() => priceFrom(text)).toThrow('No price');
});

test('the transport of a lot is ordered in the language of the user', () => {
  expect(transportOrderAddress('https://carrier.example/order/BRI-', 'de', 201022)).toBe(
    'https://carrier.example/de/order/BRI-201022?source=estimate',
  );
  expect(transportOrderAddress('', 'de', 201022)).toBeUndefined();
});
