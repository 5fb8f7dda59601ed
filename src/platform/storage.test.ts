/*
 * Checks how a `ValueStore` falls back on its memory when IndexedDB opens late, fails a reading or
 * never answers one. Stores of one name share a database, so a fresh one shows what was really
 * written there.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { ValueStore } from './storage';

afterEach(() => vi.restoreAllMocks());

test('a store that opens late takes over what was kept meanwhile', async () => {
  await new ValueStore('late').set('old', 0);
  const open = indexedDB.open.bind(indexedDB);
  vi.spyOn(indexedDB, 'open').mockImplementationOnce((...given) => {
    const late = {} as IDBOpenDBRequest;
    const request = open(...given);
    request.onupgradeneeded = () => request.result.createObjectStore('values');
    // 60 ms is beyond the store's patience of 10, so the set and the removal land in memory first
    // and are replayed once this fires.
    request.onsuccess = () => setTimeout(() => late.onsuccess?.(new Event('success')), 60);
    return Object.defineProperty(late, 'result', { get: () => request.result });
  });
  const store = new ValueStore('late', 10);
  await store.set('early', 1);
  await store.remove('old');
  expect((await store.all()).get('early')).toBe(1);
  await expect.poll(() => new ValueStore('late').all()).toEqual(new Map([['early', 1]]));
  await store.set('early', 2);
  expect(await new ValueStore('late').all()).toEqual(new Map([['early', 2]]));
});

test('a store that opens but can’t be read counts as empty', async () => {
  await new ValueStore('broken').set('old', 0);
  const failing = vi.spyOn(IDBObjectStore.prototype, 'getAll');
  failing.mockImplementationOnce(() => {
    throw new DOMException('Internal error', 'UnknownError');
  });
  const store = new ValueStore('broken', 10);
  expect(await store.all()).toEqual(new Map());
  expect(await store.all()).toEqual(new Map([['old', 0]]));
  // A request that never settles: after 5 × 10 ms the store gives up its database, so 'new' goes
  // to memory and 'old' is out of view.
  failing.mockReturnValueOnce({} as IDBRequest);
  expect(await store.all()).toEqual(new Map());
  await store.set('new', 1);
  expect(await store.all()).toEqual(new Map([['new', 1]]));
});
