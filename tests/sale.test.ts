/*
 * Drives the page of a sale in a browser: filtering and resetting its lots, coming back from a
 * lot, changing tabs, crossing the start time and recovering from a failed load. Each test opens
 * an app of its own and steers it by the roles and texts on screen. Where the screen can't tell,
 * the test reads the log of the house.
 */
import { expect, test } from 'vitest';
import { openApp } from './app';
import { layersAtRest } from './swipe';

test('a buyer finds a lot in a sale, and the own lots, terms and place beside it', async () => {
  const { page, house } = await openApp({ account: 'buyer@example.test', path: '/sales/details/201' });
  const tab = (name: string | RegExp) => page.getByRole('tab', { name });
  const scroller = page.getByRole('tablist').locator('xpath=..');
  const place = () => scroller.evaluate((element) => element.scrollTop);
  await tab('Lots (60)').waitFor();
  await page.getByRole('button', { name: 'Limit €' }).waitFor();

  await page.getByRole('button', { name: 'Filter' }).click();
  await page.getByRole('button', { name: /^Categor/ }).click();
  await page.getByRole('checkbox').first().click();
  await page.getByRole('button', { name: 'Apply' }).click();
  // One digit between the brackets means that the filter left fewer than ten of the 60 lots.
  await tab(/^Lots \(\d\)$/).waitFor();
  await page.getByRole('button', { name: 'Filter' }).click();
  await page.getByRole('button', { name: 'Reset' }).click();
  await page.getByRole('button', { name: 'Show results (60)' }).click();

  // Playwright scrolls on to reach what still lies under the leaving filters.
  await layersAtRest(page);
  const lot = page.getByRole('button', { name: /^12 - / });
  await lot.scrollIntoViewIfNeeded();
  const before = await place();
  // At 0 the check after going back would hold even if the place had been forgotten.
  expect(before).toBeGreaterThan(0);
  await lot.click();
  await page.getByRole('button', { name: 'Understood' }).click();
  expect(page.url()).toContain('/sales/details/201/lot/201012?');
  await page.goBack();
  // The list may take its place some time after the address has changed, so this is asked
  // repeatedly.
  await expect.poll(place).toBe(before);

  await scroller.evaluate((element) => element.scrollTo(0, 0));
  await tab('My lots').click();
  await tab('My lots (6)').waitFor();
  await tab('T&Cs').click();
  await page.getByText('L’ordre du catalogue sera suivi.').waitFor();
  await tab('Information').click();
  await page.getByRole('heading', { name: 'Exhibitions' }).waitFor();
  expect(house.log.read({ match: 'POST /api/qvz/aggregator/views' })).toHaveLength(1);
});

test('a sale that begins while its page is open lets its guests in', async () => {
  const { page } = await openApp({
    path: '/sales/details/103',
    // The page's own timers must run on the fake clock from the start, or the jump below would not
    // reach them.
    before: (page) => page.clock.install(),
  });
  await page.getByRole('button', { name: 'Register' }).waitFor();
  expect(await page.getByText('LIVE', { exact: true }).count()).toBe(0);
  await page.clock.fastForward('24:00:05');
  await page.getByText('LIVE', { exact: true }).waitFor();
  await page.getByRole('button', { name: 'Join the sale' }).click();
  await page.getByRole('dialog').waitFor();
});

test('a sale that fails to load is there with the next tap', async () => {
  const { page, house } = await openApp({
    path: '/sales/details/401',
    // The route must stand before the page loads; after one aborted request it lets the next tap
    // through.
    before: async (page) => {
      await page.route('**/dozVesko/sale/401?*', (route) => route.abort(), { times: 1 });
    },
  });
  await page.getByRole('button', { name: 'Try again' }).first().click();
  await page.getByRole('heading', { name: 'Old master drawings' }).first().waitFor();
  expect(house.log.read({ match: 'POST /api/qvz/aggregator/views' })).toHaveLength(1);
});
