/*
 * Checks that `at` catches up after a sleep, against a faked clock and a bare event target in
 * place of the document.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { at } from './timer';

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('what was due while the phone slept happens as soon as the app is on screen again', () => {
  vi.useFakeTimers();
  const page = Object.assign(new EventTarget(), { visibilityState: 'visible' });
  vi.stubGlobal('document', page);
  vi.stubGlobal('addEventListener', () => {});
  vi.stubGlobal('removeEventListener', () => {});
  const hour = 3_600_000;
  const [early, late] = [vi.fn(), vi.fn()];
  at(Date.now() + hour, early);
  at(Date.now() + 3 * hour, late);
  const sleep = () => {
    // Moves the clock without firing timers. The event arms them anew, and 1 ms lets those already
    // due ring: at hour 2 that is `early`, while `late` has an hour left.
    vi.setSystemTime(Date.now() + 2 * hour);
    page.dispatchEvent(new Event('visibilitychange'));
    vi.advanceTimersByTime(1);
  };
  sleep();
  expect(early).toHaveBeenCalledTimes(1);
  expect(late).not.toHaveBeenCalled();
  sleep();
  expect(late).toHaveBeenCalledTimes(1);
  vi.advanceTimersByTime(5 * hour);
  expect(early).toHaveBeenCalledTimes(1);
});
