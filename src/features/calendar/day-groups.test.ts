/*
 * Checks groupByDay: items 0 and 1 share 4 January, 2 has no date, and 4 is on the 4th again but
 * after the 5th.
 */
import { expect, test } from 'vitest';
import { groupByDay } from './day-groups';

test('neighbours on one local day make a group; the order stays as it is', () => {
  const dates = [
    new Date(2027, 0, 4, 0),
    new Date(2027, 0, 4, 23, 59),
    undefined,
    new Date(2027, 0, 5),
    new Date(2027, 0, 4),
  ];
  const groups = groupByDay([0, 1, 2, 3, 4], (index) => dates[index]);
  expect(groups.map(({ items }) => items)).toEqual([[0, 1], [3], [4]]);
});
