import { type Figure, runInBrowser } from '../measure';

/** On a phone that is four times slower: amounts roll, a sheet opens, a stepper moves, a long list is searched. */
export default async function motion(): Promise<Figure[]> {
  const { gaps, keystrokes } = await runInBrowser<{ gaps: number[]; keystrokes: number[] }>(
    'scripts/bench/pages/motion.tsx',
    { slowdown: 4 },
  );
  gaps.sort((a, b) => a - b);
  return [
    {
      figure: '99 of 100 gaps between frames in motion',
      value: gaps[Math.floor(gaps.length * 0.99)]!,
      limit: 25,
      unit: 'ms',
    },
    { figure: 'the longest gap between frames in motion', value: gaps.at(-1)!, limit: 50, unit: 'ms' },
    {
      figure: 'a keystroke that searches 300 choices',
      value: Math.max(...keystrokes),
      limit: 50,
      unit: 'ms',
    },
  ];
}
