/*
 * Checks with a fake clock that useReloadAtDate counts its three seconds from the date, not from
 * the mount.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { useReloadAtDate } from './reload-at-date';

beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] }));
afterEach(() => void vi.useRealTimers());

const day = 24 * 60 * 60 * 1000;

// The last number counts from now: -2000 + 3000 leaves 1000, while -5000 + 3000 is already over,
// so no call follows.
test.each([
  ['ahead', 10_000, 13_000],
  ['just past', -2000, 1000],
  ['months ahead', 60 * day, 60 * day + 3000],
  ['long past', -5000, undefined],
])('reloads once, three seconds after a date %s', async (_, fromNow, expected) => {
  const onReload = vi.fn();
  const date = Date.now() + fromNow;
  await renderHook(() => useReloadAtDate(date, onReload));
  // Stops one millisecond short of the call; without an expected call it advances by 0.
  vi.advanceTimersByTime((expected ?? 1) - 1);
  expect(onReload).not.toHaveBeenCalled();
  vi.advanceTimersByTime(100 * day);
  expect(onReload).toHaveBeenCalledTimes(expected === undefined ? 0 : 1);
});
