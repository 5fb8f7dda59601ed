/*
 * Runs StatService on fake timers and a page object whose visibility the tests set, and collects
 * the lot ids of each batch that is sent. A test swaps answer to decide how the house replies, and
 * calls settle so that pending promises run before it looks at batches. All tests share page and
 * batches, so beforeEach resets them before it builds a new service.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { StatService } from './view-statistics';

const page = Object.assign(new EventTarget(), { visibilityState: 'visible' });
const batches: (number | undefined)[][] = [];
let answer: () => Promise<void>;
let service: StatService;

function show(visibilityState: 'visible' | 'hidden') {
  page.visibilityState = visibilityState;
  page.dispatchEvent(new Event('visibilitychange'));
}

/**
 * Advancing by zero lets promise callbacks run without bringing the minute any closer.
 */
const settle = () => vi.advanceTimersByTimeAsync(0);

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('document', page);
  vi.stubGlobal('addEventListener', () => {});
  vi.stubGlobal('removeEventListener', () => {});
  page.visibilityState = 'visible';
  batches.length = 0;
  answer = async () => {};
  service = new StatService({
    userId: () => 1,
    api: async () => ({
      async addBatchStats({ body }) {
        // Noted before the answer, so a batch that fails is listed too.
        batches.push(body.stats!.map(({ l }) => l));
        await answer();
        return {} as never;
      },
    }),
  });
});
afterEach(() => {
  service.dispose();
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

test('five views go at once, fewer after a minute, and an empty minute ends the count', async () => {
  for (const lot of [1, 2, 3, 4]) service.addDetailView(lot, 9);
  await settle();
  expect(batches).toEqual([]);
  // The fifth waiting view fills the batch, so lots 1 to 5 go while the clock stands still.
  service.addRecoFav({ lotId: 5, policyId: 2, position: 0 });
  await settle();
  service.addDetailView(6, 9);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(batches).toEqual([[1, 2, 3, 4, 5], [6]]);
  await vi.advanceTimersByTimeAsync(60_000);
  // The minute before this had nothing to send and started no new timer, so lot 7 waits through
  // five more minutes until the page is hidden.
  service.addDetailView(7, 9);
  await vi.advanceTimersByTimeAsync(300_000);
  expect(batches).toHaveLength(2);
  show('hidden');
  await settle();
  expect(batches[2]).toEqual([7]);
});

test('views under way are not sent twice, and come first again when they did not arrive', async () => {
  let fail = () => {};
  answer = () =>
    new Promise((_, reject) => {
      fail = () => reject(new Error('no network'));
    });
  for (const lot of [1, 2, 3, 4, 5]) service.addDetailView(lot, 9);
  await settle();
  service.addDetailView(6, 9);
  const failFirst = fail;
  answer = async () => {};
  show('hidden');
  await settle();
  expect(batches).toEqual([[1, 2, 3, 4, 5], [6]]);
  // The first batch fails only after lot 6 has arrived. Its five views wait again in their old
  // places, so lot 7 makes six, which is enough to send at once.
  failFirst();
  await settle();
  show('visible');
  service.addDetailView(7, 9);
  await settle();
  expect(batches[2]).toEqual([1, 2, 3, 4, 5, 7]);
});
