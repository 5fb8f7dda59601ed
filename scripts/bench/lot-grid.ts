import { type Figure, runInBrowser } from '../measure';

/** Scrolling through 2,000 lots on a phone that is four times slower. */
export default async function lotGrid(): Promise<Figure[]> {
  const { gaps, mostTiles } = await runInBrowser<{ gaps: number[]; mostTiles: number }>(
    'scripts/bench/pages/lot-grid.tsx',
    { slowdown: 4 },
  );
  return [
    { figure: 'the longest gap while scrolling 2,000 lots', value: Math.max(...gaps), limit: 50, unit: 'ms' },
    { figure: 'most tiles in the page', value: mostTiles, limit: 80, unit: '' },
  ];
}
