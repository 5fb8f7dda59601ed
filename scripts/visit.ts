/*
 * Measures what opening a page and going back costs, as figures with limits. All rounds run before
 * the first figure is yielded.
 */
import type { Locator } from 'playwright';
import type { Figure } from './measure';
import type { Phone } from './phone';
import { median } from './race';

const rounds = 4;

/** Taps on something to open a page, which `shows` tells by its selector, and goes back, again and again. */
export async function* visit(
  { page, tap }: Phone,
  name: string,
  target: Locator,
  shows: string,
): AsyncGenerator<Figure> {
  const visits: Awaited<ReturnType<Phone['tap']>>[] = [];
  const ways: number[] = [];
  // A locator is looked up anew at each tap, so this finds the last Back button of that moment.
  const back = page.getByRole('button', { name: 'Back' }).last();
  for (let round = 0; round < rounds; round++) {
    visits.push(await tap(target, shows));
    ways.push((await tap(back)).work);
  }
  // The first visit is told apart from the later ones. Of four rounds three remain, so their
  // median is the middle one.
  const [first, ...later] = visits;
  const again = median(later.map(({ work }) => work));
  const restyled = Math.max(...later.map(({ restyled }) => restyled));
  yield { figure: `work of the first tap on ${name}`, value: first!.work, limit: 400, unit: 'ms' };
  yield { figure: `work of a later tap on ${name}`, value: again, limit: 140, unit: 'ms' };
  yield { figure: `elements that a tap on ${name} restyles`, value: restyled, limit: 300, unit: '' };
  yield { figure: `work of the way back from ${name}`, value: median(ways), limit: 140, unit: 'ms' };
}
