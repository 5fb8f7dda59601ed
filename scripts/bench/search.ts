import { createHouse } from '../../house/house';
import buildApp, { builtApp } from '../../tests/build-app';
import { builtFiles } from '../../tests/built-files';
import { type Figure, openBrowser } from '../measure';

const lotCount = 2000;

/** A house whose search for "castel" finds so many lots. */
function largeHouse() {
  const house = createHouse({ big: true });
  const { lots } = house.sale(801);
  house.lots.clear();
  for (const lot of lots.slice(0, lotCount)) house.lots.set(lot.id, lot);
  return house;
}

/** Scrolls to the end as a hasty thumb does, and on as soon as more has come. Runs in the page. */
async function scrollToEnd(count: number) {
  const frame = () => new Promise<number>(requestAnimationFrame);
  const page = document.querySelector('[data-layer]:not([inert])')!;
  const scroller = page.querySelector('li[aria-setsize]')!.parentElement!.parentElement!;
  const gaps: number[] = [];
  let tiles = 0;
  let isAtEnd = false;
  for (let last = await frame(); !isAtEnd; ) {
    scroller.scrollTop += 120;
    const next = await frame();
    gaps.push(next - last);
    last = next;
    const cells = scroller.querySelectorAll('li[aria-setsize]');
    tiles = Math.max(tiles, cells.length);
    isAtEnd = Number(cells[cells.length - 1]?.getAttribute('aria-posinset')) >= count;
  }
  return { longest: Math.max(...gaps), tiles };
}

/** From each letter until the browser has painted it, in milliseconds; the longest. Runs in the page. */
async function type(text: string) {
  const input = document.querySelector('input')!;
  const setValue = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')!.set!;
  let longest = 0;
  input.focus();
  for (let length = 1; length <= text.length; length++) {
    await new Promise((resolve) => setTimeout(resolve, 150));
    const start = performance.now();
    setValue.call(input, text.slice(0, length));
    input.dispatchEvent(new InputEvent('input', { bubbles: true }));
    await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
    longest = Math.max(longest, performance.now() - start);
  }
  input.blur();
  return longest;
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
  await page.goto(`${address}/sales/search?search=castel`);
  await page.locator('[data-layer]:not([inert]) img[data-loaded]').first().waitFor();
  await page.waitForTimeout(4000);
  const protocol = await context.newCDPSession(page);
  await protocol.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  page.setDefaultTimeout(300_000);

  const keystroke = await page.evaluate(type, 'castellan');
  const { longest, tiles } = await page.evaluate(scrollToEnd, lotCount);
  await page.getByRole('button', { name: 'Filter' }).click();
  await page.getByRole('button', { name: /^Location/ }).click();
  await page.getByRole('radio').first().waitFor();
  await page.waitForTimeout(1000);
  const picked = await page.evaluate(pick);
  await context.close();
  await house.close();
  return [
    { figure: 'the longest frame while scrolling 2,000 lots', value: longest, limit: 50, unit: 'ms' },
    { figure: 'tiles in the page meanwhile', value: tiles, limit: 80, unit: '' },
    { figure: 'a keystroke in the search field', value: keystroke, limit: 50, unit: 'ms' },
    { figure: 'a picked filter shows that it loads', value: picked, limit: 100, unit: 'ms' },
  ];
}
