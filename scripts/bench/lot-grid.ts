import { type Figure, mediansOf, runInBrowser } from '../measure';

/** Scrolling through 2,000 lots on a phone that is four times slower. */
export default async function lotGrid(): Promise<Figure[]> {
  const limits = [50, 80] as const;
  const [longest, mostTiles] = await mediansOf(async () => {
    const page = 'scripts/bench/pages/lot-grid.tsx';
    const { gaps, mostTiles } = await runInBrowser<{ gaps: number[]; mostTiles: number }>(page, {
      slowdown: 4,
    });
    return [Math.round(Math.max(...gaps)), mostTiles];
  });
  return [
    { figure: 'the longest gap while scrolling 2,000 lots', value: longest!, limit: limits[0], unit: 'ms' },
    { figure: 'most tiles in the page', value: mostTiles!, limit: limits[1], unit: '' },
  ];
}
