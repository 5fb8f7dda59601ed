/*
 * Runs the page of the lot grid several times on a slowed phone and takes the median of each
 * value. The order of the returned pair must match the order in which it is unpacked.
 */
import { type Figure, mediansOf, runInBrowser } from '../measure';

/** Scrolling through 2,000 lots on a phone that is four times slower. */
export default async function lotGrid(): Promise<Figure[]> {
  const [added, mostTiles] = await mediansOf(async () => {
    const page = 'scripts/bench/pages/lot-grid.tsx';
    const run = await runInBrowser<{ added: number; mostTiles: number }>(page, { slowdown: 4 });
    return [run.added, run.mostTiles];
  });
  return [
    { figure: 'what 2,000 lots add to the longest gap of bare photos', value: added!, limit: 34, unit: 'ms' },
    { figure: 'most tiles in the page', value: mostTiles!, limit: 80, unit: '' },
  ];
}
