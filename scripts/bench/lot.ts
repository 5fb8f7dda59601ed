/*
 * Opens lot 10 from a sale, then swipes on to lots 11 to 15 and reports the median work of these
 * five swipes. Work is the difference between two readings of `worked`, taken around each swipe
 * and the 1.5 seconds after it.
 */
import { createHouse } from '../../house/house';
import { swipeToNext } from '../../tests/swipe';
import type { Figure } from '../measure';
import { openPhone } from '../phone';
import { median } from '../race';
import { visit } from '../visit';

/** From a sale to one of its lots, and on to the next ones. */
export default async function* lot(): AsyncGenerator<Figure> {
  const phone = await openPhone(createHouse(), '/sales/details/201');
  const { page, worked } = phone;
  // The hint may come up at any step, so a handler taps it away whenever it would block an action.
  await page.addLocatorHandler(page.getByRole('button', { name: 'Understood' }), (hint) => hint.tap());
  const target = page.getByRole('button', { name: /^10 - / }).last();
  yield* visit(phone, 'a lot', target, 'h1');

  await target.tap();
  const works: number[] = [];
  for (let number = 11; number <= 15; number++) {
    const before = await worked();
    await swipeToNext(page);
    await page.waitForTimeout(1500);
    works.push((await worked()) - before);
    // Checked after the reading, so that looking for the heading adds nothing to the swipe's work.
    await page.getByRole('heading', { name: `Lot ${number} - ` }).waitFor();
  }
  yield { figure: 'work of a swipe to the next lot', value: median(works), limit: 1300, unit: 'ms' };
}
