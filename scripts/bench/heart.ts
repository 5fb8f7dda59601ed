import { createHouse } from '../../house/house';
import type { Figure } from '../measure';
import { openPhone } from '../phone';

/** A guest wants to follow a lot, and is asked to sign in. */
export default async function* heart(): AsyncGenerator<Figure> {
  const { page, tap } = await openPhone(createHouse(), '/sales');
  const { work } = await tap(page.getByRole('button', { name: 'Favorites' }).first(), 'form');
  yield { figure: "work of a guest's first tap on a heart", value: work, limit: 200, unit: 'ms' };
}
