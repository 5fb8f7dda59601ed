import { createHouse } from '../../house/house';
import { openPhone, skip, stretches, untilPhotos } from '../long-list';
import type { Figure } from '../measure';

/** From the tap on a sale until its page is there, in milliseconds. Runs in the page. */
async function open(sale: Element) {
  const layers = () => document.querySelectorAll('[data-layer]').length;
  const before = layers();
  const start = performance.now();
  (sale as HTMLElement).click();
  while (layers() === before) await new Promise(requestAnimationFrame);
  await new Promise((resolve) => setTimeout(resolve));
  return performance.now() - start;
}

/** A sale of a thousand lots on a phone that is four times slower. */
export default async function salePage(): Promise<Figure[]> {
  const { page, slowDown, close } = await openPhone(createHouse({ big: true }), '/sales/planning');
  const sale = page.getByRole('button', { name: 'A THOUSAND LOTS' });
  await sale.waitFor();
  await page.waitForTimeout(4000);
  await slowDown(4);
  const opened = await sale.evaluate(open);
  await untilPhotos(page);
  await page.waitForTimeout(2000);
  const start = await stretches(page);
  await slowDown(1);
  await skip(page, 400);
  await slowDown(4);
  const end = await stretches(page);
  await close();
  return [
    { figure: 'a tap on a sale of 1,000 lots shows its page', value: opened, limit: 100, unit: 'ms' },
    {
      figure: 'what its lots, paging on, add to the longest gap of bare photos',
      value: Math.round(Math.max(start.gap, end.gap)),
      limit: 34,
      unit: 'ms',
    },
    { figure: 'its tiles in the page', value: Math.max(start.tiles, end.tiles), limit: 80, unit: '' },
  ];
}
