import { createHouse } from '../../house/house';
import type { Figure } from '../measure';
import { openPhone } from '../phone';
import { scroll } from '../scroll';
import { visit } from '../visit';

/** From the calendar to a sale of a thousand lots, and through them. */
export default async function* sale(): AsyncGenerator<Figure> {
  const phone = await openPhone(createHouse({ big: true }), '/sales/planning');
  const target = phone.page.getByRole('button', { name: 'A THOUSAND LOTS' });
  yield* visit(phone, 'a sale', target, '[role=tablist]');
  await target.tap();
  await phone.page.waitForTimeout(2000);
  yield* scroll(phone, 'a sale', 70);
}
