/*
 * Fills the last free place among an account's 300 favorites, then tries one more. Both the hearts
 * on the page and the set in the house are checked, since a heart could look full without being
 * kept.
 */
import { expect, test } from 'vitest';
import { openApp } from './app';

test('a tapped heart fills, stays full after a reload, and empties when the house takes no more', async () => {
  const { page, house } = await openApp({ account: 'full@example.test' });
  const { favorites } = house.people.byEmail('full@example.test')!;
  const hearts = (pressed: boolean) => page.getByRole('button', { name: 'Favorites', pressed });
  /** Taps the first empty heart, and returns whether it is full. */
  const tapEmpty = async () => {
    // A full heart shows that the favorites have arrived; until then a kept lot could pass for an
    // empty one.
    await hearts(true).first().waitFor();
    // Remembers the position, because "the first empty heart" means another one as soon as this is
    // full.
    const place = await hearts(false)
      .first()
      .evaluate((heart) => heart.closest('li')!.ariaPosInSet);
    const heart = page.locator(`[aria-posinset="${place}"]`).getByRole('button', { name: 'Favorites' });
    await heart.click();
    return () => heart.getAttribute('aria-pressed');
  };
  const isFull = await tapEmpty();
  await expect.poll(() => favorites.size).toBe(300);
  await page.reload();
  await expect.poll(isFull).toBe('true');
  const isOtherFull = await tapEmpty();
  await page.getByText('Maximum reached').waitFor();
  expect([await isOtherFull(), favorites.size]).toEqual(['false', 300]);
});
