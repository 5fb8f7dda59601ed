/*
 * Exercises the loading of paged lists at two levels. The first group runs `update` for a single
 * load and compares the states it yields, the page numbers it asks for and the items left at the
 * end. The later tests use `PageLoads`, which publishes through a callback and has to cope with
 * overlapping loads and with old items that stay in sight.
 */
import { describe, expect, test } from 'vitest';
import {
  countOf,
  itemsOf,
  PageLoads,
  type PageRequest,
  type Paginated,
  type PaginatedUpdate,
  update,
} from './paginated';

type List = Paginated<number, string>;
type Answer = PaginatedUpdate<number, string> | Error;

/**
 * The announced `count` is independent of the `size` delivered, and `leftOut` lists entries that
 * came with the page but are not among its items.
 */
const page = (size: number, count: number, leftOut = 0): Answer => ({
  kind: 'success',
  items: Array.from({ length: size }, (_, index) => index),
  count,
  leftOut: Array.from({ length: leftOut }, (_, index) => index),
});
/**
 * `loaded(45, 20, 20)` is a list of two pages with 20 items each, out of 45 announced.
 */
const loaded = (itemCount: number, ...sizes: number[]): List => ({
  kind: 'partiallyLoaded',
  pages: sizes.map((size) => Array(size).fill(0)),
  itemCount,
});
const complete = (...sizes: number[]): List => ({
  kind: 'fullyLoaded',
  pages: sizes.map((size) => Array(size).fill(0)),
});

async function states(list: List, answer: Answer, options: Partial<PageRequest<number, string>> = {}) {
  const asked: number[] = [];
  const seen: List[] = [];
  const request: PageRequest<number, string> = {
    mapError: (error) => (error as Error).message,
    fetch: async (number) => {
      // Noted before the answer is thrown or returned, so failed requests are counted too.
      asked.push(number);
      if (answer instanceof Error) throw answer;
      return answer;
    },
    ...options,
  };
  for await (const next of update(list, request)) seen.push(next);
  return { kinds: seen.map(({ kind }) => kind).join(), asked, last: seen.at(-1) };
}

describe('one load', () => {
  // The columns after the name are the list, the answer, the options, the kinds yielded, the pages
  // asked for and the final number of items. Left out entries count towards the end: 40 + 3 + 2
  // reaches 45, so that list is complete with 43 items. With 20 + 20 left out, 45 is not reached
  // and the list stays open, although the page brought no items.
  test.each<[string, List, Answer, object, string, number[], number]>([
    ['first page', { kind: 'notLoaded' }, page(20, 45), {}, 'initialLoading,partiallyLoaded', [1], 20],
    ['last page', loaded(45, 20, 20), page(5, 45), {}, 'loadingMore,fullyLoaded', [3], 45],
    ['count shrinks', loaded(45, 20, 20), page(10, 30), {}, 'loadingMore,fullyLoaded', [3], 50],
    ['empty page', loaded(45, 20), page(0, 45), {}, 'loadingMore,fullyLoaded', [2], 20],
    ['empty list', { kind: 'notLoaded' }, page(0, 0), {}, 'initialLoading,fullyLoaded', [1], 0],
    ['left out', loaded(45, 20, 20), page(3, 45, 2), {}, 'loadingMore,fullyLoaded', [3], 43],
    ['all left out', loaded(45, 20), page(0, 45, 20), {}, 'loadingMore,partiallyLoaded', [2], 20],
    ['endless', loaded(0, 10), page(10, 0), { endlessList: true }, 'loadingMore,partiallyLoaded', [2], 20],
    ['running already', { kind: 'initialLoading' }, page(1, 1), {}, '', [], 0],
    ['complete already', complete(3), page(1, 1), {}, '', [], 0],
    ['reset', complete(3, 3), page(2, 9), { reset: true }, 'initialLoading,partiallyLoaded', [1], 2],
  ])('%s', async (_, list, answer, options, kinds, asked, items) => {
    const result = await states(list, answer, options);
    expect(result).toMatchObject({ kinds, asked });
    // The two rows that are 'already' running or complete yield no state, so there is no list to
    // measure.
    if (result.last) expect(itemsOf(result.last)).toHaveLength(items);
  });

  test('a failed page leaves the others and is asked for again', async () => {
    const { last } = await states(loaded(45, 20, 20), new Error('lost'));
    expect(last).toMatchObject({ kind: 'loadingMoreFailed', error: 'lost', isReset: false });
    // The failed state is the new starting point: it still holds two pages, so page 3 is asked for
    // again.
    expect((await states(last!, page(5, 45))).asked).toEqual([3]);
  });

  test('old pages come back when a reset fails', async () => {
    const { last } = await states(loaded(45, 20), new Error('lost'), { reset: true });
    expect(last).toMatchObject({ kind: 'loadingMoreFailed', itemCount: 45, isReset: true });
    expect(countOf(last!)).toBe(45);
    // Without an announced count, only an answer that says so keeps them.
    const endless = { reset: true, endlessList: true };
    expect((await states(loaded(0, 10), new Error('lost'), endless)).last?.kind).toBe('initialLoadingFailed');
    // This failure is an answer that carries its own error, whereas the one above is thrown and
    // goes through `mapError`.
    const refused = await states(loaded(0, 10), { kind: 'failed', error: 'none' }, endless);
    expect(refused.last).toMatchObject({ kind: 'loadingMoreFailed', isReset: true });
  });
});

test('a slow answer for an old list publishes nothing', async () => {
  const loads = new PageLoads();
  let list: List = { kind: 'notLoaded' };
  const publish = (next: List) => {
    list = next;
  };
  // Collects the resolvers, so that the test decides in which order the requests are answered.
  const answers: ((answer: PaginatedUpdate<number, string>) => void)[] = [];
  const request: PageRequest<number, string> = {
    reset: true,
    mapError: String,
    fetch: () => new Promise((resolve) => answers.push(resolve)),
  };
  const old = loads.run(list, publish, request);
  // The second load starts only once the first has asked, which ties `answers[0]` to the old load
  // and `answers[1]` to the recent one.
  await expect.poll(() => answers.length).toBe(1);
  const recent = loads.run(list, publish, request);
  await expect.poll(() => answers.length).toBe(2);
  // The list is loading by now, so a run without reset has to end without asking and without
  // displacing the recent load. If it did ask, this await would hang, as nobody answers a third
  // request.
  await loads.run(list, publish, { ...request, reset: false });
  answers[1]!({ kind: 'success', items: [2], count: 1 });
  await recent;
  // The old answer comes last, yet its item 1 must not replace the 2 already published.
  answers[0]!({ kind: 'success', items: [1], count: 1 });
  await old;
  expect(itemsOf(list)).toEqual([2]);
});

test('what is there stays in sight until the first new page comes', async () => {
  const seen: string[] = [];
  // Unlike `update`, which yields `initialLoading` on a reset, `PageLoads` keeps showing the old
  // items where there are some.
  const reload = (list: List) =>
    new PageLoads().run<number, string>(list, (next) => seen.push(`${next.kind} ${itemsOf(next).length}`), {
      reset: true,
      mapError: String,
      fetch: async () => ({ kind: 'success', items: [1, 2], count: 9 }),
    });
  await reload(complete(3, 3));
  // The six old items stay until the first new page brings 2 of 9. `splice(0)` also empties the
  // record for the second reload.
  expect(seen.splice(0)).toEqual(['loadingMore 6', 'partiallyLoaded 2']);
  // One empty page leaves nothing to keep in sight, so this reload shows as an initial one.
  await reload(complete(0));
  expect(seen).toEqual(['initialLoading 0', 'partiallyLoaded 2']);
});
