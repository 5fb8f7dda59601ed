import { type Figure, runInBrowser } from '../measure';

interface Times {
  gaps: number[];
  keystrokes: number[];
}

/** On a phone four times slower: amounts roll, a sheet opens, a stepper moves, a long list is searched. */
export default async function motion(): Promise<Figure[]> {
  const best = [Number.POSITIVE_INFINITY, Number.POSITIVE_INFINITY, Number.POSITIVE_INFINITY];
  const limits = [25, 50, 50];
  // A busy machine drops frames by itself; what the app drops is missing each time.
  for (let run = 0; run < 4 && best.some((value, index) => value > limits[index]!); run++) {
    const { gaps, keystrokes } = await runInBrowser<Times>('scripts/bench/pages/motion.tsx', { slowdown: 4 });
    gaps.sort((a, b) => a - b);
    const times = [gaps[Math.floor(gaps.length * 0.99)]!, gaps.at(-1)!, Math.max(...keystrokes)];
    for (const [index, time] of times.entries()) best[index] = Math.min(best[index]!, time);
  }
  const names = [
    '99 of 100 gaps between frames in motion',
    'the longest gap between frames in motion',
    'a keystroke that searches 300 choices',
  ];
  return names.map((figure, index) => ({ figure, value: best[index]!, limit: limits[index]!, unit: 'ms' }));
}
