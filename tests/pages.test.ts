import { expect, test } from 'vitest';
import { openApp } from './app';

test('Back leads from a linked lot to its sale, its lot and home', async () => {
  const { page } = await openApp({ path: '/sales/lot/12/sales/7/lot/30' });
  await expect.poll(() => page.evaluate(() => history.length)).toBeGreaterThan(3);
  for (const path of ['/sales/lot/12/sales/7', '/sales/lot/12', '/sales']) {
    await page.evaluate(() => history.back());
    await expect.poll(() => new URL(page.url()).pathname).toBe(path);
  }
});

test('an unknown address leads home, in the language of the device', async () => {
  const { page } = await openApp({ path: '/app-friendly/fr/nothing', locale: 'fr-CA' });
  await page.getByRole('button').click();
  await expect.poll(() => new URL(page.url()).pathname).toBe('/sales');
  expect(await page.evaluate(() => document.documentElement.lang)).toBe('fr');
});
