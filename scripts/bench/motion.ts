import { type Figure, mediansOf, runInBrowser } from '../measure';

interface Times {
  gaps: number[];
  keystrokes: number[];
}

const limits = {
  '99 of 100 gaps between frames in motion': 25,
  'the longest gap between frames in motion': 50,
  'a keystroke that searches 300 choices': 50,
};

/** On a phone four times slower: amounts roll, a sheet opens, a stepper moves, a long list is searched. */
export default async function motion(): Promise<Figure[]> {
  const values = await mediansOf(async () => {
    const { gaps, keystrokes } = await runInBrowser<Times>('scripts/bench/pages/motion.tsx', { slowdown: 4 });
    gaps.sort((a, b) => a - b);
    return [gaps[Math.floor(gaps.length * 0.99)]!, gaps.at(-1)!, Math.max(...keystrokes)];
  });
  return Object.entries(limits).map(([figure, limit], index) => ({
    figure,
    value: values[index]!,
    limit,
    unit: 'ms',
  }));
}
