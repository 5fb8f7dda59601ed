/*
 * Runs followHistory against the real history of an iframe and checks that its entries and the
 * navigator's stack stay level. The helper open builds the stack from an address, starts the
 * follower and waits until the top layer's id is in history.state. From there the tests move
 * either side, with step for the browser's buttons and the navigator's methods for the app, and
 * compare the address with the live layers.
 */
import { afterEach, expect, test } from 'vitest';
import { followHistory } from './history';
import { Navigator } from './navigator';

async function load(frame: HTMLIFrameElement, address: string) {
  frame.src = address;
  await new Promise((resolve) => frame.addEventListener('load', resolve, { once: true }));
}

/** A window of its own: the tests' history is not theirs to move. */
async function open(path: string, frame = document.createElement('iframe')) {
  // A frame that is already in the page keeps its document and history, so a second call acts as a
  // new start on old entries.
  if (!frame.isConnected) {
    document.body.append(frame);
    await load(frame, '/favicon.ico');
  }
  const window = frame.contentWindow!;
  const navigator = new Navigator();
  await navigator.open(path);
  const stop = followHistory(navigator, window as unknown as Window);
  /** History and stack agree on what is on top. */
  const settled = () => expect.poll(() => window.history.state?.layer.id).toBe(navigator.top!.id);
  // The listener is set before go, which moves later; settled then waits for moves that the
  // popstate handler starts in turn.
  const step = async (steps: number) => {
    const moved = new Promise((resolve) => window.addEventListener('popstate', resolve, { once: true }));
    window.history.go(steps);
    await moved;
    await settled();
  };
  await settled();
  return { frame, window, navigator, stop, step, settled, at: () => window.location.pathname };
}

afterEach(() => document.body.replaceChildren());

test('Back closes what lies on top: a sheet, then each page', async () => {
  const { navigator, step, at } = await open('/sales/lot/12');
  const sheet = navigator.show('sheet');
  // Entry 1 names the lot's page, which is still live, so what lies above it is popped, without a
  // result.
  await step(-1);
  await expect(sheet.result).resolves.toBeUndefined();
  expect(at()).toBe('/sales/lot/12');
  await step(-1);
  expect([at(), navigator.live.length]).toEqual(['/sales', 1]);
});

test('Forward opens a page again', async () => {
  const { navigator, step, at } = await open('/sales/lot/12/sales/7');
  await step(-2);
  expect(navigator.live).toHaveLength(1);
  // No live layer has this entry's id and its address differs from the navigator's, so the page is
  // opened from the address.
  await step(1);
  expect([at(), navigator.live.length]).toEqual(['/sales/lot/12', 2]);
  await step(-1);
  expect([at(), navigator.live.length]).toEqual(['/sales', 1]);
});

test('a sheet that the app closes takes its entry along; Forward does not bring it back', async () => {
  const { navigator, step, settled, at } = await open('/sales/lot/12');
  navigator.close(navigator.show('sheet').id);
  await settled();
  // The sheet's old entry has the address of the page below it, so nothing opens and the follower
  // goes back from 2 to 1.
  await step(1);
  expect(navigator.live).toHaveLength(2);
  await step(-1);
  expect([at(), navigator.live.length]).toEqual(['/sales', 1]);
});

test('Forward to a page without an address leaves those below it where they are', async () => {
  const { navigator, settled, step } = await open('/sales');
  void navigator.push('category');
  void navigator.push('filters');
  await settled();
  await step(-1);
  // Opening /sales for this entry would close the category as well; as the navigator is there
  // already, the history steps back instead.
  await step(1);
  expect(navigator.top?.content).toBe('category');
  await step(-1);
  expect(navigator.live).toHaveLength(1);
});

test('a slow browser that arrives late closes nothing, nor what was opened meanwhile', async () => {
  const { navigator, window, settled, step, at } = await open('/sales/lot/12');
  const { navigation } = window;
  const travel = navigation.traverseTo.bind(navigation);
  // The move starts after 600 ms, later than the 500 that the follower waits. It must still be
  // known by its destination as the follower's own, or the payment would be popped on arrival.
  navigation.traverseTo = (key) => {
    setTimeout(travel, 600, key);
    return {} as NavigationResult;
  };
  navigator.close(navigator.show('coverage').id);
  navigator.show('payment');
  await settled();
  expect([at(), navigator.top?.content]).toEqual(['/sales/lot/12', 'payment']);
  await step(-1);
  expect([at(), navigator.live.length]).toEqual(['/sales/lot/12', 2]);
});

test("what a bank's page in a sheet adds to the history is passed over", async () => {
  const { navigator, window, settled, step, at } = await open('/sales/lot/12');
  const sheet = navigator.show('payment');
  const bank = window.document.createElement('iframe');
  window.document.body.append(bank);
  // The frame's pages enter the tab's joint history but not window.navigation.entries(), so the
  // way back is found by an entry's key and not by counting steps.
  for (const page of ['/icon.svg?card', '/icon.svg?code']) {
    bank.contentWindow!.location.assign(page);
    await new Promise((resolve) => bank.addEventListener('load', resolve, { once: true }));
    await settled();
  }
  navigator.close(sheet.id);
  await settled();
  await step(-1);
  expect([at(), navigator.live.length]).toEqual(['/sales', 1]);
});

test('what refuses to close stays, as often as Back is pressed', async () => {
  const { navigator, step, at } = await open('/sales/lot/12');
  let mayClose = false;
  navigator.show('payment', { canClose: () => mayClose });
  // The pop is refused, so the sheet's entry is pushed again and the next Back meets it once more.
  await step(-1);
  await step(-1);
  expect([at(), navigator.live.length]).toEqual(['/sales/lot/12', 3]);
  mayClose = true;
  await step(-1);
  expect(navigator.live).toHaveLength(2);
});

test('a change of tab leaves one entry, and a second start finds its place', async () => {
  const first = await open('/sales/lot/12/sales/7');
  // Home stays at 0; the follower goes back from 2 to 1 and writes favorites over the lot's entry.
  await first.navigator.open('/favorites');
  await first.settled();
  expect(first.at()).toBe('/favorites');
  await first.navigator.goTo('LotDetailsLayout', { lotId: 3 });
  await first.settled();
  first.stop();
  // The new start reads index 2 from the kept state, goes back to 0 and writes its three entries
  // from there.
  const second = await open('/favorites/lot/3', first.frame);
  await second.step(-1);
  expect([second.at(), second.navigator.live.length]).toEqual(['/favorites', 1]);
});

test('Back leads from every tab to the home page first, however many there were', async () => {
  const { navigator, settled, step, at } = await open('/favorites');
  await navigator.open('/my-sales');
  await settled();
  await navigator.open('/favorites/lot/3');
  await settled();
  // Entry 0 stands for the home page, which is no live layer under another tab, so it has to be
  // opened.
  await step(-2);
  expect([at(), navigator.live.length]).toEqual(['/sales', 1]);
  await step(1);
  expect([at(), navigator.live.length]).toEqual(['/favorites', 1]);
  await step(-1);
  expect([at(), navigator.live.length]).toEqual(['/sales', 1]);
});

test('the app stays open where a long history has forgotten its lowest entry', async () => {
  const { frame, navigator, stop } = await open('/sales/lot/12');
  stop();
  await load(frame, '/favicon.ico?after-the-bank');
  // The state says index 1, yet this new document has no entry of its own below. The follower must
  // count from 0 again and push the lot above home.
  frame.contentWindow!.history.replaceState({ layer: { index: 1, id: navigator.top!.id } }, '');
  const { step, at, window } = await open('/sales/lot/3', frame);
  expect([at(), window.navigation.entries().at(-2)?.sameDocument]).toEqual(['/sales/lot/3', true]);
  await step(-1);
  expect(at()).toBe('/sales');
});

test('a reload that meets a closing sheet leaves the history as it was', async () => {
  const { frame, window, stop } = await open('/sales/lot/12');
  stop();
  // Chromium then stands on a copy of the entry that it was going back to, and tells no place of it.
  const { history, navigation } = window;
  const { key } = navigation.currentEntry!;
  history.pushState(history.state, '');
  const copy = navigation.currentEntry!.key;
  // Both entries now give the same key, and the search from the lowest one finds the original, so
  // home is still one step below.
  const told = (entry: NavigationHistoryEntry) =>
    entry.key === copy ? { key, index: -1, sameDocument: true } : entry;
  const { entries, currentEntry } = Object.getOwnPropertyDescriptors(Object.getPrototypeOf(navigation));
  Object.defineProperties(navigation, {
    entries: { value: () => entries!.value!.call(navigation).map(told) },
    currentEntry: { get: () => told(currentEntry!.get!.call(navigation)) },
  });
  const { navigator, settled, step, at } = await open('/sales/lot/12', frame);
  navigator.show('order');
  await settled();
  expect(navigator.live).toHaveLength(3);
  await step(-1);
  await step(-1);
  expect([at(), navigator.live.length]).toEqual(['/sales', 1]);
  await step(1);
  expect([at(), navigator.live.length]).toEqual(['/sales/lot/12', 2]);
});
