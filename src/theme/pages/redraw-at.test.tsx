/*
 * Checks with a fake clock that useRedrawAt draws once more just after its time, and not again for
 * a time already past.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { useRedrawAt } from './redraw-at';

beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] }));
afterEach(() => void vi.useRealTimers());

const day = 24 * 60 * 60 * 1000;

// The last number includes the first drawing. Sixty days is more than one setTimeout can hold,
// which is about 24.8 days.
test.each([
  ['ahead', 10_000, 2],
  ['months ahead', 60 * day, 2],
  ['past', -1, 1],
])('draws anew once a time %s has passed', async (_, fromNow, drawings) => {
  const time = Date.now() + fromNow;
  const drawn = vi.fn();
  const { act } = await renderHook(() => {
    useRedrawAt(time);
    drawn(Date.now() > time);
  });
  // Stops at the time itself; the redraw is due one millisecond later.
  await act(() => void vi.advanceTimersByTime(Math.max(0, fromNow)));
  expect(drawn).toHaveBeenCalledTimes(1);
  await act(() => void vi.advanceTimersByTime(100 * day));
  expect(drawn).toHaveBeenCalledTimes(drawings);
  expect(drawn).toHaveBeenLastCalledWith(true);
});
