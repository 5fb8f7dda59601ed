/*
 * Takes a `LotVisit` through loads, waiting and leaving, and checks what it reports. The
 * statistics service is a proxy that notes the name and values of whatever is called, so an
 * unexpected report fails the comparison too.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { StatService } from '#stores/catalogue/view-statistics';
import { LotVisit } from './lot-visit';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

function visit(place: { origin: 'search' | 'recommended'; isNotInitialLot: boolean }) {
  const counted: unknown[][] = [];
  const statistics = new Proxy({} as StatService, {
    get:
      (_, name) =>
      (...values: unknown[]) =>
        counted.push([name, ...values]),
  });
  return { counted, visit: new LotVisit(statistics, { ...place, lotId: 5, index: 3, policyId: 7 }) };
}

test('the lot that was opened counts as seen after each load', () => {
  // Reports at once on each load; leaving adds nothing.
  const { counted, visit: opened } = visit({ origin: 'search', isNotInitialLot: false });
  opened.onLotShown(9);
  opened.onLotShown(9);
  opened.end();
  expect(counted).toEqual(Array(2).fill(['addDetailView', 5, 9]));
});

test.each([
  ['passed by', 4999, 'addRecoSkip'],
  ['looked at', 5000, 'addRecoScroll'],
])('a lot reached by swiping is %s after %i ms, once', (_, stay, kind) => {
  // The border is 5000 ms. At 4999 the wait is still running, so `end` reports a skip; at 5000 it
  // has just fired, and `end` stays silent. The second load in between must neither report nor
  // start the wait again.
  const { counted, visit: swiped } = visit({ origin: 'recommended', isNotInitialLot: true });
  swiped.onLotShown(9);
  vi.advanceTimersByTime(stay);
  swiped.onLotShown(9);
  swiped.end();
  // Would bring out a timer that `end` had failed to clear.
  vi.runAllTimers();
  expect(counted).toEqual([[kind, { lotId: 5, policyId: 7, position: 3, saleId: 9 }]]);
});

test('a lot that is left before it has loaded counts as nothing', () => {
  const { counted, visit: swiped } = visit({ origin: 'search', isNotInitialLot: true });
  swiped.end();
  expect(counted).toEqual([]);
});
