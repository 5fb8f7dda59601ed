/*
 * Checks the day limits of isReviewDue from both sides: eight days after the first opening, 91
 * after the last request.
 */
import { expect, test } from 'vitest';
import { isReviewDue } from './in-app-review';

const day = 24 * 3600 * 1000;

// Days are rounded down: 7.99 counts as 7 and 90.9 as 90, both one short. A first opening that is
// unknown leaves the decision to the last request alone.
test.each([
  { opened: 7.99, requested: undefined, first: true, due: false },
  { opened: 8, requested: undefined, first: true, due: true },
  { opened: 8, requested: undefined, first: false, due: false },
  { opened: 200, requested: 90.9, first: true, due: false },
  { opened: 200, requested: 91, first: true, due: true },
  { opened: undefined, requested: 91, first: true, due: true },
  { opened: undefined, requested: undefined, first: true, due: false },
])('opened $opened days ago, asked $requested days ago: $due', ({ opened, requested, first, due }) => {
  const now = Date.now();
  const before = (days: number | undefined) => (days === undefined ? undefined : now - days * day);
  expect(isReviewDue({ now, firstOpen: before(opened), lastRequest: before(requested) }, first)).toBe(due);
});
