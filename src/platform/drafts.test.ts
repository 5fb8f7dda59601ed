/*
 * Checks what becomes of drafts when a page loads again, the app is ended or the build changes.
 * Two storages in memory replace the browser's: the device's lasts through a test, while the tab's
 * is renewed when the app starts anew. Each opening loads the module afresh, so drafts can come
 * back only through those storages.
 */
import { beforeEach, expect, test, vi } from 'vitest';

const storage = () => {
  const kept = new Map<string, string>();
  return {
    getItem: (key: string) => kept.get(key) ?? null,
    setItem: (key: string, text: string) => kept.set(key, text),
    removeItem: (key: string) => kept.delete(key),
    texts: () => [...kept.values()],
  };
};
let device: ReturnType<typeof storage>;

/** What is at hand once the page has loaded. */
async function open(how: 'navigate' | 'reload' = 'navigate') {
  vi.spyOn(performance, 'getEntriesByType').mockReturnValue([{ type: how } as never]);
  // Without this the import would give back the module already loaded, with whatever it holds.
  vi.resetModules();
  return (await import('./drafts')).drafts;
}

/** The phone has ended the app; its page is new. */
function startApp() {
  vi.stubGlobal('sessionStorage', storage());
  return open();
}

const typed = { signUp: { email: 'a@b.c' } };
const minutes = (count: number) => count * 60_000;

beforeEach(() => {
  device = storage();
  vi.stubGlobal('localStorage', device);
  vi.stubGlobal('sessionStorage', storage());
  // The tests take this global for the phone's shell, and its absence for a browser.
  vi.stubGlobal('Capacitor', {});
  return () => {
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
  };
});

// JSON leaves out undefined, so the third row is stored without its steps.
test.each([
  ['goes on within half an hour', { ...typed, steps: {} }, 29, true],
  ['has forgotten it later', { ...typed, steps: {} }, 31, false],
  ['has forgotten what was given up', { ...typed, steps: undefined }, 0, false],
])('an app that a phone had closed %s', async (_, left, minutesLater, isThere) => {
  (await open()).set(left);
  const now = Date.now();
  vi.spyOn(Date, 'now').mockReturnValue(now + minutes(minutesLater));
  expect((await startApp()).all()).toEqual(isThere ? left : {});
  expect(device.texts()).toHaveLength(isThere ? 1 : 0);
});

test('another release deletes what it might not understand', async () => {
  (await open()).set({ ...typed, steps: {} });
  device.setItem('drafts', device.getItem('drafts')!.replace(/"build":"\d+"/, '"build":"0"'));
  await startApp();
  expect(device.texts()).toEqual([]);
});

test('a reload ends no app, and a browser keeps nothing beyond its tab', async () => {
  (await open()).set(typed);
  expect((await open('reload')).all()).toEqual(typed);
  vi.stubGlobal('Capacitor', undefined);
  // Removes the copy made in the shell, so that anything found on the device later was written by
  // the browser's part.
  device.removeItem('drafts');
  (await open()).set(typed);
  expect((await open()).all()).toEqual(typed);
  expect(device.texts()).toEqual([]);
  expect((await startApp()).all()).toEqual({});
});
