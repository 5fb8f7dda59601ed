/*
 * Starts the app while parts of its surroundings fail: texts, styles, and services or browser
 * features it can do without. Failures are put in place before the page loads, and each test ends
 * with a page layer on screen.
 */
import type { Route } from 'playwright';
import { expect, test } from 'vitest';
import { openApp } from './app';

test('the app starts once its texts can be fetched, and puts no error of the server in its own place', async () => {
  let isDown = false;
  let hasLooked = false;
  const answer = (route: Route) => (isDown ? route.fulfill({ status: 502 }) : route.continue());
  const { page, errors } = await openApp({
    before: async (page) => {
      await page.route(/assets\/en-/, (route) => {
        // The first request for the texts turns the server off, and the app's HEAD request to the
        // start page still gets a 502 but sets hasLooked. The next request for the texts then
        // finds isDown false and goes through.
        isDown = !hasLooked;
        return answer(route);
      });
      await page.route('/', (route) => {
        hasLooked ||= route.request().method() === 'HEAD';
        return answer(route);
      });
    },
  });
  await page.locator('[data-layer="page"]').waitFor();
  // Failed requests must have left errors; splice takes them out of the list while they are
  // counted.
  expect(errors.splice(0)).not.toHaveLength(0);
});

test('the app begins anew when its styles were lost', async () => {
  const { page } = await openApp({
    before: async (page) => {
      await page.route(/assets\/index-.*css/, (route) => route.abort(), { times: 1 });
    },
  });
  const margin = () => page.evaluate(() => getComputedStyle(document.body).margin);
  // Browsers give the body a margin of their own, so anything but 0px shows that the styles are
  // missing.
  expect(await margin()).not.toBe('0px');
  await expect.poll(margin).toBe('0px');
  await page.locator('[data-layer="page"]').waitFor();
});

test('the app starts when the monitor, the push service, the orientation lock, the storage and the line between tabs all fail', async () => {
  let asked = 0;
  const { page } = await openApp({
    notifications: true,
    before: async (page) => {
      await page.route(/monitor-client|_house\/device/, (route) => {
        asked++;
        return route.abort();
      });
      await page.addInitScript(() => {
        // Serves two kinds of failure: called, it returns a rejected promise; with new, as for
        // BroadcastChannel, it throws at once, because an arrow function can't be a constructor.
        const fail = () => Promise.reject(new Error('Not today'));
        ScreenOrientation.prototype.lock = fail;
        // Firefox throws where all cookies are blocked.
        Object.assign(globalThis, { BroadcastChannel: fail });
        // The mere mention of the storage throws, before any method of it is called.
        const get = () => {
          throw new DOMException('The operation is insecure', 'SecurityError');
        };
        for (const name of ['localStorage', 'sessionStorage'])
          Object.defineProperty(globalThis, name, { get });
        IDBObjectStore.prototype.put = () => {
          throw new Error('The device is full');
        };
        // The loader may be gone before the test can look, so the page watches for it on each
        // frame and leaves a mark.
        const look = () => {
          if (document.querySelector('[role="status"]')) Object.assign(globalThis, { hadLoader: true });
          else requestAnimationFrame(look);
        };
        look();
      });
    },
  });
  await page.locator('[data-layer="page"]').waitFor();
  expect(await page.evaluate(() => 'hadLoader' in globalThis)).toBe(true);
  expect(new URL(page.url()).pathname).toBe('/sales');
  await expect.poll(() => asked).toBeGreaterThan(1);
  expect(await page.locator('[data-layer="page"]').isVisible()).toBe(true);
});
