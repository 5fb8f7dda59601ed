/*
 * Checks the file cache against the real cache store, with fetch faked. By default a body repeats
 * the address asked for, so the text shows whether a file came from a plain fetch or from an
 * answer queued for one call.
 */
import { afterEach, beforeEach, expect, type MockInstance, test, vi } from 'vitest';
import { FileCache } from './file-cache';

const key = 'files of a test';
let fetched: MockInstance<typeof fetch>;

beforeEach(() => {
  fetched = vi
    .spyOn(globalThis, 'fetch')
    .mockImplementation(async (address) => new Response(String(address)));
});
afterEach(async () => {
  vi.restoreAllMocks();
  vi.useRealTimers();
  await caches.delete(key);
});

test('a file is fetched once, and again when it has grown old; an old one is better than none', async () => {
  // Only the date is faked: storing and polling need timers that run.
  vi.useFakeTimers({ toFake: ['Date'] });
  const files = new FileCache(key, 5, 1000);
  const read = async () => (await files.getSingleFile('https://cdn.example/a')).text();
  expect(await Promise.all([read(), read()])).toEqual(Array(2).fill('https://cdn.example/a'));
  await read();
  expect(fetched).toHaveBeenCalledOnce();
  vi.setSystemTime(Date.now() + 1000);
  fetched.mockResolvedValueOnce(new Response('new'));
  // An age of exactly 1000 ms counts as old. Until the first copy is stored, a read still gets
  // that one, hence the polling.
  await expect.poll(read).toBe('new');
  vi.setSystemTime(Date.now() + 1000);
  fetched.mockResolvedValueOnce(new Response('', { status: 503 }));
  expect(await read()).toBe('new');
});

test('a file that turned out to be unreadable is fetched again', async () => {
  const files = new FileCache(key, 5, 1000);
  const read = async () => (await files.getSingleFile('https://cdn.example/b')).text();
  fetched.mockResolvedValueOnce(new Response('Service unavailable'));
  expect(await read()).toBe('Service unavailable');
  // Not awaited, so the next read comes during the deletion and has to wait for it, or it could
  // find the bad file still stored.
  const dropped = files.drop('https://cdn.example/b');
  expect(await read()).toBe('https://cdn.example/b');
  await dropped;
  expect(await read()).toBe('https://cdn.example/b');
});

test('no more files are kept than allowed, the newest ones', async () => {
  const files = new FileCache(key, 3, 1000);
  for (let index = 0; index < 6; index++) await files.getSingleFile(`https://cdn.example/${index}`);
  const kept = async () => (await (await caches.open(key)).keys()).map(({ url }) => url.at(-1));
  // Trimming waits a second before it deletes, so the first three files go late.
  await expect.poll(kept, { timeout: 3000 }).toEqual(['3', '4', '5']);
});
