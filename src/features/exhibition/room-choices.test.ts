/*
 * Checks with four sales in three rooms that a shared room is offered through its first sale,
 * unless the other one is shown.
 */
import { expect, test } from 'vitest';
import { roomChoices } from './room-choices';

test('a room is offered once, the shown sale for its own', () => {
  const rooms = new Map([
    ['11', '1'],
    ['12', '2'],
    ['13', '2'],
    ['14', '10'],
  ]);
  const offered = (current: string) => roomChoices(rooms, current).map(([saleId]) => saleId);
  expect(offered('11')).toEqual(['11', '12', '14']);
  expect(offered('13')).toEqual(['11', '13', '14']);
  expect(offered('99')).toEqual(['11', '12', '14']);
});
