/*
 * Divides the time of a single bid by that of changing all lots: 2 ms beside 10 gives 0.2.
 */
import { type Figure, runInBrowser } from '../measure';

export default async function* providers(): AsyncGenerator<Figure> {
  const { one, all } = await runInBrowser<{ one: number; all: number }>('scripts/bench/pages/providers.ts');
  yield {
    figure: 'a bid among 3,000 watched lots, as a part of drawing all',
    value: one / all,
    limit: 0.3,
    unit: '×',
  };
}
