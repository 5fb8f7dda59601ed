/*
 * Checks the limit that a deposit leads to, such as 100 at 30 %: 10000 / 30 is cut to 333.
 */
import { expect, test } from 'vitest';
import { raised } from './raised-limit';

test.each([
  [500, 100, 20, 1000, true],
  [0, 100, 30, 333, true],
  [-300, 50, 20, -50, false],
  [-300, 100, 20, 200, true],
  [500, 0, 20, 500, false],
  [500, 100, 0, 500, false],
])('%i with a deposit of %i at %i %% is %i', (limit, deposit, percentage, next, isEnough) => {
  expect(raised(limit, deposit, percentage)).toEqual({ next, isEnough });
});
