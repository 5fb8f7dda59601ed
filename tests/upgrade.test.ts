/*
 * Lets the house demand an upgrade and checks that after a reload the notice replaces all layers
 * of the app.
 */
import { expect, test } from 'vitest';
import { openApp } from './app';

test('a version that the house no longer serves shows only the way to the store', async () => {
  const { page, house } = await openApp({ path: '/sales/lot/12' });
  await page.locator('[data-layer]').last().waitFor();
  // Set only after a normal start, so the reload is what meets the demand.
  house.rules.add({ match: 'GET /vantorel/check-upgrade', patch: { shouldUpgrade: true } });
  await page.reload();
  await page.getByRole('heading', { name: 'Update required' }).waitFor();
  expect(await page.locator('[data-layer]').count()).toBe(0);
  await page.getByRole('button', { name: 'Update Brisel Online' }).click();
});
