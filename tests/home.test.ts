/*
 * Tests the home page as a long list that grows on the way down, with a way back to the top and
 * two feeds side by side for those signed in. Lots are addressed by their position in the list,
 * because elements may be made anew when a page is left and entered again. Wherever the place
 * matters, it is measured before and after.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { openApp } from './app';
import { drag } from './swipe';

/**
 * Each item tells the length of the whole list, so one is enough to see that the list has grown.
 */
const sizeOf = (page: Page) => page.getByRole('listitem').first().getAttribute('aria-setsize').then(Number);

test('the home page shows the lots that the house recommends, and more on the way down', async () => {
  const { page } = await openApp();
  const tiles = page.getByRole('listitem');
  await tiles.first().waitFor();
  await expect.poll(() => page.locator('li img[data-loaded]').count()).toBeGreaterThan(3);
  const first = await sizeOf(page);
  // A keyboard scrolls no further than to the last lot.
  await tiles.first().getByRole('button').first().focus();
  const walkOn = async () => {
    // The focus moves to the next control, and the browser scrolls it into view, which brings more
    // lots.
    await page.keyboard.press('Tab');
    return sizeOf(page);
  };
  await expect.poll(walkOn, { interval: 50 }).toBeGreaterThan(first);
  // One that is wholly in view: a click must not scroll to it.
  const position = await page.waitForFunction(
    () =>
      [...document.querySelectorAll('li:not([aria-hidden])')].find((one) => {
        const { top, bottom } = one.getBoundingClientRect();
        return top > 120 && bottom < 740;
      })?.ariaPosInSet,
  );
  const tile = page.locator(`[aria-posinset="${await position.jsonValue()}"]`);
  const before = await tile.boundingBox();
  await tile.getByRole('button').first().click();
  await expect.poll(() => page.url()).toMatch(/\/sales\/lot\/\d+\?origin=recommended&selected=\d+$/);
  // Waits until the page of the lot has taken over; going back earlier could measure a list that
  // had not been left.
  await expect.poll(() => page.getByRole('navigation').count()).toBe(0);
  await page.goBack();
  await expect.poll(() => tile.boundingBox()).toEqual(before);
});

test('the way back to the top takes a tap, and lets a swipe that begins on it move the list', async () => {
  const { page } = await openApp();
  const feed = page.getByRole('list').locator('xpath=../..');
  const place = () => feed.evaluate(({ scrollTop }) => scrollTop);
  await expect
    .poll(async () => {
      // Repeated, because a feed that is still short stops before 1000.
      await feed.evaluate((element) => element.scrollTo(0, 1000));
      return place();
    })
    .toBe(1000);
  const wayUp = page.getByRole('button', { name: 'Back to top' });
  // A trial click presses nothing, but waits until the button has stopped moving, so its box can
  // be relied on.
  await wayUp.click({ trial: true });
  const { x, y } = (await wayUp.boundingBox())!;
  // Begins 28 pixels inside the button and ends 300 above it. The list must follow, and the button
  // must not take this for a tap, which would end at 0.
  await drag(page, { x: x + 28, y: y + 28 }, { x: x + 28, y: y - 300 });
  await expect.poll(place).toBeGreaterThan(1000);
  await wayUp.tap();
  await expect.poll(place).toBe(0);
});

test('a signed-in user swipes between two feeds, and the choice is remembered', async () => {
  const { page } = await openApp({ account: 'buyer@example.test' });
  const [own, popular] = [page.getByRole('tab').first(), page.getByRole('tab').last()];
  const isChosen = (tab: typeof own) => expect.poll(() => tab.getAttribute('aria-selected')).toBe('true');
  await isChosen(own);
  await page.getByRole('listitem').first().waitFor();
  // On a busy phone the first that the page hears of a swipe is past its middle.
  await page.getByRole('group').evaluate((pages) => {
    // With snapping on, the browser would pull the pages to a whole one instead of leaving them at
    // nine tenths.
    pages.style.scrollSnapType = 'none';
    pages.scrollTo({ left: pages.clientWidth * 0.9 });
  });
  await isChosen(popular);
  const stored = () => page.context().storageState({ indexedDB: true }).then(JSON.stringify);
  // The choice is written with a delay, so the reload has to wait until it is stored.
  await expect.poll(stored).toContain('userRecommendationMode');
  await page.reload();
  await isChosen(popular);
  await own.click();
  await isChosen(own);
  // A tap on the tab must move the pages too, not just mark the tab.
  await expect.poll(() => page.getByRole('group').evaluate((pages) => pages.scrollLeft)).toBe(0);
});
