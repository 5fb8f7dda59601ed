import { createHouse } from '../../house/house';
import buildApp, { builtApp } from '../../tests/build-app';
import { builtFiles } from '../../tests/built-files';
import { type Figure, openBrowser } from '../measure';
import { median } from '../race';

const lotCount = 2000;

/** A house whose search for "castel" finds so many lots. */
function largeHouse() {
  const house = createHouse({ big: true });
  const { lots } = house.sales.get(801);
  house.lots.clear();
  for (const lot of lots.slice(0, lotCount)) house.lots.set(lot.id, lot);
  return house;
}

/**
 * Scrolls on by so many pixels a frame, through that many lots, while further pages come. Gives the longest time
 * between two frames and the most tiles in the page. Runs in the page.
 */
async function scroll({ speed, lots }: { speed: number; lots: number }) {
  const frame = () => new Promise<number>(requestAnimationFrame);
  const page = document.querySelector('[data-layer]:not([inert])')!;
  const scroller = page.querySelector('li[aria-setsize]')!.parentElement!.parentElement!;
  const lastTile = () => Number([...scroller.querySelectorAll('li[aria-setsize]')].at(-1)!.ariaPosInSet);
  const end = lastTile() + lots;
  let [longest, tiles] = [0, 0];
  for (let last = await frame(); lastTile() < Math.min(end, 2000); ) {
    scroller.scrollTop += speed;
    const next = await frame();
    longest = Math.max(longest, next - last);
    last = next;
    tiles = Math.max(tiles, scroller.querySelectorAll('li').length);
  }
  return { longest, tiles };
}

/** From each letter until the browser has painted it, in milliseconds. Runs in the page. */
async function type(text: string) {
  const input = document.querySelector('input')!;
  const setValue = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')!.set!;
  const times: number[] = [];
  input.focus();
  for (let length = 1; length <= text.length; length++) {
    await new Promise((resolve) => setTimeout(resolve, 150));
    const start = performance.now();
    setValue.call(input, text.slice(0, length));
    input.dispatchEvent(new InputEvent('input', { bubbles: true }));
    await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
    times.push(performance.now() - start);
  }
  input.blur();
  return times;
}

/** From the tap on a choice until the list shows that it loads, in milliseconds. Runs in the page. */
async function pick() {
  const start = performance.now();
  document.querySelector<HTMLElement>('[role="radio"]')!.click();
  while (!document.querySelector('div[aria-busy]')) await new Promise(requestAnimationFrame);
  await new Promise((resolve) => setTimeout(resolve));
  return performance.now() - start;
}

/** A search with thousands of results on a phone that is four times slower. */
export default async function search(): Promise<Figure[]> {
  buildApp();
  const house = largeHouse();
  const address = await house.listen(0, builtFiles(builtApp));
  const context = await (await openBrowser()).newContext({
    viewport: { width: 390, height: 844 },
    locale: 'en-GB',
  });
  const page = await context.newPage();
  // Photos, as the real house has them: the drawings of this one take longer to show.
  const body = await page.screenshot({ type: 'jpeg' });
  await page.route('**/d/image/**', (route) => route.fulfill({ contentType: 'image/jpeg', body }));
  await page.goto(`${address}/sales/search?search=castel`);
  await page.locator('[data-layer]:not([inert]) img[data-loaded]').first().waitFor();
  await page.waitForTimeout(4000);
  const protocol = await context.newCDPSession(page);
  const slowDown = (rate: number) => protocol.send('Emulation.setCPUThrottlingRate', { rate });
  await slowDown(4);
  const keystrokes = await page.evaluate(type, 'castellan');
  let mostTiles = 0;
  const stretches = async () => {
    const gaps: number[] = [];
    for (let round = 0; round < 5; round++) {
      const { longest, tiles } = await page.evaluate(scroll, { speed: 60, lots: 60 });
      gaps.push(longest);
      mostTiles = Math.max(mostTiles, tiles);
    }
    return median(gaps);
  };
  const start = await stretches();
  await slowDown(1);
  await page.evaluate(scroll, { speed: 600, lots: lotCount - 500 });
  await slowDown(4);
  const end = await stretches();
  await page.getByRole('button', { name: 'Filter' }).click();
  await page.getByRole('button', { name: /^Location/ }).click();
  await page.getByRole('radio').first().waitFor();
  await page.waitForTimeout(1000);
  const picked = await page.evaluate(pick);
  await context.close();
  await house.close();
  return [
    {
      figure: 'the longest gap while a search of 2,000 lots pages on',
      value: Math.round(Math.max(start, end)),
      limit: 50,
      unit: 'ms',
    },
    { figure: 'its tiles in the page', value: mostTiles, limit: 80, unit: '' },
    { figure: 'a keystroke in the search field', value: median(keystrokes), limit: 50, unit: 'ms' },
    { figure: 'a picked filter shows that it loads', value: picked, limit: 100, unit: 'ms' },
  ];
}
