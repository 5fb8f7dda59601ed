/*
 * Checks when typed drafts survive a new page, an ended app or another tab, and when they are
 * deleted. Stubs stand in for both browser storages: a fresh sessionStorage means a new tab or
 * app, while localStorage is the device that outlasts it. Each test writes drafts, then loads a
 * page with open() or startApp() and compares what is found.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { drafts } from '#platform/drafts';
import { clearLeftOvers } from './keep-draft';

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
function open(how: NavigationTimingType = 'navigate') {
  // Set before clearLeftOvers, which decides by the way the page was loaded whether to delete
  // anything.
  vi.spyOn(performance, 'getEntriesByType').mockReturnValue([{ type: how } as never]);
  clearLeftOvers();
  return drafts.all();
}

/** The phone has ended the app; its page is new. */
function startApp(how?: NavigationTimingType) {
  // The tab's storage is emptied and the device's stays, so what is found afterwards came from the
  // device.
  vi.stubGlobal('sessionStorage', storage());
  return open(how);
}

const typed = { signUp: { email: 'a@b.c' } };
const minutes = (count: number) => count * 60_000;

// The default is a phone app, as the Capacitor object is present; tests of a browser take it away.
// The returned function runs after each test.
beforeEach(() => {
  device = storage();
  vi.stubGlobal('localStorage', device);
  vi.stubGlobal('sessionStorage', storage());
  vi.stubGlobal('Capacitor', {});
  return () => {
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
  };
});

// The limit is 30 minutes: 29 keeps the draft and 31 deletes it. In the last row no time has
// passed, but drafts without steps count as given up.
test.each([
  ['goes on within half an hour', { ...typed, steps: {} }, 29, true],
  ['has forgotten it later', { ...typed, steps: {} }, 31, false],
  ['has forgotten what was given up', { ...typed, steps: undefined }, 0, false],
])('an app that a phone had closed %s', (_, left, minutesLater, isThere) => {
  drafts.set(left);
  const now = Date.now();
  vi.spyOn(Date, 'now').mockReturnValue(now + minutes(minutesLater));
  expect(startApp()).toEqual(isThere ? left : {});
  expect(device.texts()).toHaveLength(isThere ? 1 : 0);
});

test('another release deletes what it might not understand', () => {
  drafts.set({ ...typed, steps: {} });
  // Rewrites the stored build number so that the entry seems to come from another release. The
  // page is then reloaded, which skips the clearing of leftovers, so the build must be the reason
  // it goes.
  device.setItem('drafts', device.getItem('drafts')!.replace(/"build":"\d+"/, '"build":"0"'));
  expect(open('reload')).toEqual({});
  expect(device.texts()).toEqual([]);
});

function browseOnAndroid() {
  vi.stubGlobal('Capacitor', undefined);
  vi.stubGlobal('navigator', { userAgent: 'Mozilla/5.0 (Linux; Android 14; K)' });
}

test('Android brings a tab back with what was typed there, and shows it in no other', () => {
  browseOnAndroid();
  const left = { ...typed, steps: {} };
  drafts.set(left);
  // From the bank's page.
  expect(open()).toEqual(left);
  expect(startApp()).toEqual({});
  // Going back inside the new tab must not fetch the other tab's text.
  expect(open('back_forward')).toEqual({});
  expect(startApp('back_forward')).toEqual(left);
  // Takes away the steps alone; the sign-up text is still there for a tab that is brought back,
  // until an ordinary start clears it from the device.
  drafts.set({ steps: undefined });
  expect(startApp('back_forward')).toEqual(typed);
  expect(startApp()).toEqual({});
  expect(device.texts()).toEqual([]);
});

test('what is given up in one tab on Android is gone there, and stays in another', () => {
  browseOnAndroid();
  const left = { ...typed, steps: {} };
  startApp();
  drafts.set(left);
  // Holds on to the first tab's storage, so the test can return to that tab after the second one
  // has given its drafts up.
  const { sessionStorage } = globalThis;
  startApp();
  drafts.set({ ...typed, steps: undefined });
  expect(open()).toEqual({});
  vi.stubGlobal('sessionStorage', sessionStorage);
  expect(open()).toEqual(left);
});

test('a reload ends no app, and any other browser keeps nothing beyond its tab', () => {
  // There are no steps here, so an ordinary start of the app would count this as given up; a
  // reload doesn't.
  drafts.set(typed);
  expect(open('reload')).toEqual(typed);
  vi.stubGlobal('Capacitor', undefined);
  device.removeItem('drafts');
  drafts.set(typed);
  expect(open()).toEqual(typed);
  expect(device.texts()).toEqual([]);
  expect(startApp()).toEqual({});
});
