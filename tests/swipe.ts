import type { Page } from 'playwright';

/** No touch reaches a layer that comes, or what lies below one that goes; Playwright's own clicks wait by themselves. */
export const layersAtRest = (page: Page) =>
  page.waitForFunction(() => {
    const isComing = (motion: Animation) => (motion as CSSAnimation).animationName?.includes('guard');
    return !document.querySelector('[class*="_going_"]') && !document.getAnimations().some(isComing);
  });

/** Drags a finger to the left across the page, as one does to turn to the next one; `at` is how far down. */
export const swipeToNext = (page: Page, at = 0.6) => swipe(page, at, 0.85, 0.15);

/** Drags a finger sideways, from and to a share of the page's width. */
export function swipe(page: Page, at: number, from: number, to: number) {
  const { width, height } = page.viewportSize()!;
  return drag(page, { x: width * from, y: height * at }, { x: width * to, y: height * at });
}

interface Point {
  x: number;
  y: number;
}

/** Drags a finger across the page. */
export async function drag(page: Page, from: Point, to: Point) {
  await layersAtRest(page);
  const devTools = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: Point[]) =>
    devTools.send('Input.dispatchTouchEvent', { type, touchPoints });
  await touch('touchStart', from);
  const moves = 14;
  for (let move = 1; move <= moves; move++) {
    const share = move / moves;
    await touch('touchMove', { x: from.x + (to.x - from.x) * share, y: from.y + (to.y - from.y) * share });
    await page.waitForTimeout(16);
  }
  await touch('touchEnd');
  await devTools.detach();
}
