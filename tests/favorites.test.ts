import { expect, test } from 'vitest';
import { openApp } from './app';

test('a tapped heart fills, stays full after a reload, and empties when the house takes no more', async () => {
  const { page, house } = await openApp({ account: 'full@example.test' });
  const { favorites } = house.userByEmail('full@example.test')!;
  const hearts = (pressed: boolean) => page.getByRole('button', { name: 'Favorites', pressed });
  await hearts(true).first().waitFor();
  const full = await hearts(true).count();
  await hearts(false).first().click();
  await expect.poll(() => favorites.size).toBe(300);
  await page.reload();
  await expect.poll(() => hearts(true).count()).toBe(full + 1);
  await hearts(false).first().click();
  await page.getByText('Maximum reached').waitFor();
  expect([await hearts(true).count(), favorites.size]).toEqual([full + 1, 300]);
});
