import { useEffect, useEffectEvent } from 'react';
import { at } from '#platform/timer';

/** The house needs a moment to take note itself that the time has come. */
const delay = 3000;

/** Calls back once, three seconds after the date, which is in milliseconds since the epoch. */
export function useReloadAtDate(date: number, onReload: () => void, { disabled = false } = {}) {
  const reload = useEffectEvent(onReload);
  useEffect(() => {
    const target = date + delay;
    if (disabled || Date.now() >= target) return;
    return at(target, () => reload());
  }, [date, disabled]);
}
