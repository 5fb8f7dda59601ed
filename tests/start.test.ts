import { expect, test } from 'vitest';
import { openApp } from './app';

test('the app starts once its texts can be fetched', async () => {
  let asked = 0;
  const { page, errors } = await openApp({
    before: async (page) => {
      await page.route(/assets\/en-/, (route) => (++asked > 3 ? route.continue() : route.abort()));
    },
  });
  await page.locator('[data-layer="page"]').waitFor();
  expect(errors.splice(0)).not.toHaveLength(0);
});

test('the app starts when the monitor, the push service and the orientation lock all fail', async () => {
  let asked = 0;
  const { page } = await openApp({
    notifications: true,
    before: async (page) => {
      await page.route(/monitor-client|_house\/device/, (route) => {
        asked++;
        return route.abort();
      });
      await page.addInitScript(() => {
        const fail = () => Promise.reject(new Error('Not today'));
        ScreenOrientation.prototype.lock = fail;
      });
    },
  });
  await page.getByRole('status').first().waitFor();
  await page.locator('[data-layer="page"]').waitFor();
  expect(new URL(page.url()).pathname).toBe('/sales');
  await expect.poll(() => asked, { timeout: 10_000 }).toBeGreaterThan(1);
  expect(await page.locator('[data-layer="page"]').isVisible()).toBe(true);
});
