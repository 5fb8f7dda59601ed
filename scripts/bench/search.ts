import { createHouse } from '../../house/house';
import { openPhone, skip, stretches, untilPhotos } from '../long-list';
import type { Figure } from '../measure';
import { median } from '../race';

const lotCount = 2000;

/** A house whose search for "castel" finds so many lots. */
function largeHouse() {
  const house = createHouse({ big: true });
  const sale = house.sales.get(801);
  sale.lots.splice(lotCount);
  house.sales.clear();
  house.sales.add(sale);
  return house;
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
  const { page, slowDown, close } = await openPhone(largeHouse(), '/sales/search?search=castel');
  await untilPhotos(page);
  await page.waitForTimeout(4000);
  await slowDown(4);
  const keystrokes = await page.evaluate(type, 'castellan');
  const start = await stretches(page);
  await slowDown(1);
  await skip(page, lotCount - 500);
  await slowDown(4);
  const end = await stretches(page);
  await page.getByRole('button', { name: 'Filter' }).click();
  await page.getByRole('button', { name: /^Location/ }).click();
  await page.getByRole('radio').first().waitFor();
  await page.waitForTimeout(1000);
  const picked = await page.evaluate(pick);
  await close();
  return [
    {
      figure: 'what a search of 2,000 lots adds to the longest gap of bare photos',
      value: Math.round(Math.max(start.gap, end.gap)),
      limit: 34,
      unit: 'ms',
    },
    { figure: 'its tiles in the page', value: Math.max(start.tiles, end.tiles), limit: 80, unit: '' },
    { figure: 'a keystroke in the search field', value: median(keystrokes), limit: 50, unit: 'ms' },
    { figure: 'a picked filter shows that it loads', value: picked, limit: 100, unit: 'ms' },
  ];
}
