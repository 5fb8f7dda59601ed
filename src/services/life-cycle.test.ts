/*
 * Checks which duties AppLifeCycle runs on return and in what order, and that onPauseAndResume
 * reports each change between hidden and visible once.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { onPauseAndResume } from '#platform/life-cycle';
import { AppLifeCycle } from './life-cycle';

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('on return only what is older than its threshold is loaded again, in order', async () => {
  // The clock stands still, so ages are exact: 900 seconds is just the threshold of favorites and
  // not yet past it, while 301 is past the 300 of userBids.
  vi.useFakeTimers();
  const lifeCycle = new AppLifeCycle();
  const done: string[] = [];
  const ago = (seconds: number) => () => new Date(Date.now() - seconds * 1000);
  const take = (name: Parameters<AppLifeCycle['take']>[0], loadedAt?: () => Date | undefined) =>
    lifeCycle.take(name, { loadedAt, resume: () => void done.push(name) });
  take('userBids', ago(301));
  take('favorites', ago(900));
  const drop = take('registrations', ago(9999));
  take('recommendations', () => undefined);
  lifeCycle.take('salesPlanning', {
    loadedAt: ago(3601),
    // Records its name one step late: were the promise not waited for, userBids would come before
    // it in the second list.
    resume: async () => {
      await Promise.resolve();
      done.push('salesPlanning');
    },
  });
  take('unseenFlags');
  lifeCycle.take('onlineSocket', {
    pause: () => void done.push('pause'),
    resume: () => void done.push('onlineSocket'),
  });
  // Laid down before the return, so registrations stays out although its data are long past their
  // threshold.
  drop();

  await lifeCycle.pause();
  await lifeCycle.resume(() => false);
  // Duties were taken in another order than they run in. splice empties the list, so the second
  // return is compared by itself.
  expect(done.splice(0)).toEqual(['pause', 'onlineSocket', 'unseenFlags', 'salesPlanning']);
  await lifeCycle.resume(() => true);
  expect(done).toEqual(['onlineSocket', 'unseenFlags', 'salesPlanning', 'userBids']);
});

test('leaving and returning alternate; losing the focus is neither', () => {
  const page = Object.assign(new EventTarget(), { visibilityState: 'visible' });
  vi.stubGlobal('document', page);
  vi.stubGlobal('addEventListener', () => {});
  const seen: string[] = [];
  onPauseAndResume({ pause: () => seen.push('pause'), resume: () => seen.push('resume') });
  // The first `visible` changes nothing, and each repeated state is passed over, which leaves one
  // pause and one resume.
  for (const state of ['visible', 'hidden', 'hidden', 'visible', 'visible']) {
    page.visibilityState = state;
    page.dispatchEvent(new Event('visibilitychange'));
    page.dispatchEvent(new Event('blur'));
  }
  expect(seen).toEqual(['pause', 'resume']);
});
