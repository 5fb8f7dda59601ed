import type { Page } from 'playwright';
import type { House } from '../house/house';
import buildApp, { builtApp } from '../tests/build-app';
import { builtFiles } from '../tests/built-files';
import { scrollBareList } from './bare-list';
import { openBrowser } from './measure';
import { median } from './race';

/** The built app on a phone whose processor can be made slower, with photos as the real house has them. */
export async function openPhone(house: House, path: string) {
  buildApp();
  const address = await house.listen(0, builtFiles(builtApp));
  const context = await (await openBrowser()).newContext({
    viewport: { width: 390, height: 844 },
    locale: 'en-GB',
  });
  const page = await context.newPage();
  // The drawings of this house take longer to show.
  const body = await page.screenshot({ type: 'jpeg' });
  await page.route('**/d/image/**', (route) => route.fulfill({ contentType: 'image/jpeg', body }));
  await page.goto(`${address}${path}`);
  const protocol = await context.newCDPSession(page);
  return {
    page,
    slowDown: (rate: number) => protocol.send('Emulation.setCPUThrottlingRate', { rate }),
    async close() {
      await context.close();
      await house.close();
    },
  };
}

export const untilPhotos = (page: Page) =>
  page.locator('[data-layer]:not([inert], [aria-hidden]) img[data-loaded]').first().waitFor();

/**
 * Scrolls on by so many pixels a frame, through that many lots, while further pages come. Gives the longest time
 * between two frames and the most tiles in the page. Runs in the page.
 */
async function scroll({ speed, lots }: { speed: number; lots: number }) {
  const frame = () => new Promise<number>(requestAnimationFrame);
  const page = document.querySelector('[data-layer]:not([inert], [aria-hidden])')!;
  const tiles = () => page.querySelectorAll('li[aria-setsize]');
  let scroller = tiles()[0]!.parentElement!;
  while (getComputedStyle(scroller).overflowY !== 'auto') scroller = scroller.parentElement!;
  const lastTile = () => Number([...tiles()].at(-1)!.ariaPosInSet);
  const end = lastTile() + lots;
  let [longest, most] = [0, 0];
  const isAtEnd = () => scroller.scrollTop + scroller.clientHeight >= scroller.scrollHeight - 1;
  for (let last = await frame(); lastTile() < end && !isAtEnd(); ) {
    scroller.scrollTop += speed;
    const next = await frame();
    longest = Math.max(longest, next - last);
    last = next;
    most = Math.max(most, tiles().length);
  }
  return { longest, most };
}

/** Quickly past so many lots. */
export const skip = (page: Page, lots: number) => page.evaluate(scroll, { speed: 600, lots });

/**
 * Five stretches of sixty lots, each beside a bare list of the same photos: what the app adds to the longest gap, and
 * the most tiles in the page.
 */
export async function stretches(page: Page) {
  const runs = [];
  for (let round = 0; round < 5; round++) {
    const { longest, most } = await page.evaluate(scroll, { speed: 60, lots: 60 });
    runs.push({ longest, most, bare: await page.evaluate(scrollBareList, { speed: 60, distance: 7500 }) });
  }
  return {
    gap: median(runs.map(({ longest }) => longest)) - median(runs.map(({ bare }) => bare)),
    tiles: Math.max(...runs.map(({ most }) => most)),
  };
}
