import { useEffect, useReducer } from 'react';
import { at } from '#platform/timer';

/** The house needs a moment to take note itself that a time has come; in milliseconds. */
export const untilNoted = 3000;

/** Draws the element anew, once, when the clock has passed `time` (ms since the epoch). */
export function useRedrawAt(time: number | undefined) {
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    if (time !== undefined && Date.now() <= time) return at(time + 1, redraw);
  }, [time]);
}
