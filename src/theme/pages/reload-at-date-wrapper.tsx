import { type ReactNode, useEffect, useRef } from 'react';
import { at } from '#platform/timer';

interface Props {
  children: ReactNode;
  /** In milliseconds since the epoch. */
  date: number;
  onReload: () => void;
  disabled?: boolean;
}

/** The house needs a moment to take note itself that the time has come. */
const delay = 3000;

/** Calls back once, three seconds after the date that it was first given. */
export function ReloadAtDateWrapper({ children, date, onReload, disabled = false }: Props) {
  const first = useRef(date);
  const latest = useRef(onReload);
  latest.current = onReload;
  useEffect(() => {
    const target = first.current + delay;
    if (disabled || Date.now() >= target) return;
    return at(target, () => latest.current());
  }, [disabled]);
  return children;
}
