import { expect, test } from 'vitest';
import { openApp } from './app';

test('the home page shows the lots that the house recommends, and more on the way down', async () => {
  const { page } = await openApp();
  const tiles = page.getByRole('listitem');
  await tiles.first().waitFor();
  await expect.poll(() => page.locator('li img[data-loaded]').count()).toBeGreaterThan(3);
  const first = await tiles.count();
  await tiles.last().scrollIntoViewIfNeeded();
  await expect.poll(() => tiles.count()).toBeGreaterThan(first);
  await tiles.first().getByRole('button').click();
  await expect.poll(() => page.url()).toMatch(/\/sales\/lot\/\d+\?origin=recommended&selected=\d+$/);
});
