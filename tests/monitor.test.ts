/*
 * Provokes an uncaught error and a failed request in the page, then reads what has reached the
 * monitor.
 */
import { expect, test } from 'vitest';
import { openApp } from './app';

test('the monitor hears of an uncaught error, with the pages that led there, but not of a lost network', async () => {
  const { page, address, errors } = await openApp({ path: '/sales/lot/12' });
  await page.locator('[data-layer]').last().waitFor();
  await page.route('/lost', (route) => route.abort());
  // Thrown from a timer, the error is uncaught in the page; thrown directly, it would only reject
  // this evaluate.
  await page.evaluate(() => {
    setTimeout(() => {
      throw new Error('A screw is loose');
    });
    void fetch('/lost');
  });
  const reports = async () => (await fetch(`${address}/_house/monitor`)).text();
  await expect.poll(reports, { timeout: 10_000 }).toContain('A screw is loose');
  await expect.poll(() => errors.length).toBe(2);
  errors.length = 0;
  expect(await reports()).toContain('LotDetailsLayout');
  expect(await reports()).not.toContain('"value": "Failed to fetch');
});
