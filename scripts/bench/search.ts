/*
 * Measures a search in three steps on one phone: scrolling through its results, typing a new
 * query, and picking a filter. The steps build on each other, as the filter is opened from the
 * page the typing leaves.
 */
import { createHouse } from '../../house/house';
import type { Figure } from '../measure';
import { openPhone } from '../phone';
import { scroll } from '../scroll';

const text = 'castellan';

/** A search that finds thousands of lots. */
export default async function* search(): AsyncGenerator<Figure> {
  const phone = await openPhone(createHouse({ big: true }), '/sales/search?search=castel');
  const { page, tap, worked } = phone;
  yield* scroll(phone, 'a search', 80);

  const field = page.getByRole('textbox').last();
  await field.fill('');
  await page.waitForTimeout(2000);
  // Read after the field is cleared and two seconds have passed, so only the typing counts. The
  // work is shared among nine letters: 450 ms make 50 each.
  const before = await worked();
  await field.pressSequentially(text, { delay: 150 });
  const typed = ((await worked()) - before) / text.length;
  yield { figure: 'work of a letter typed into the search', value: typed, limit: 70, unit: 'ms' };

  await page.getByRole('button', { name: 'Filter' }).tap();
  await page.getByRole('button', { name: /^Location/ }).tap();
  const { work } = await tap(page.getByRole('radio').first());
  yield { figure: 'work of a tap that picks a filter', value: work, limit: 400, unit: 'ms' };
}
