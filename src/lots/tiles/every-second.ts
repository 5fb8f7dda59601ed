import { useCallback, useRef, useSyncExternalStore } from 'react';
import { useIsPageInSight } from '#navigation/react';

const followers = new Set<() => void>();
let timer: ReturnType<typeof setTimeout> | undefined;

/** The house ends its lots on full seconds. Timers that fire a little early must not read the old one again. */
const lag = 20;
const untilNextSecond = () => 1000 - ((Date.now() - lag) % 1000);

// One timer for all.
function tick() {
  timer = followers.size > 0 ? setTimeout(tick, untilNextSecond()) : undefined;
  for (const follow of [...followers]) follow();
}

function follow(changed: () => void) {
  followers.add(changed);
  if (timer === undefined) timer = setTimeout(tick, untilNextSecond());
  return () => void followers.delete(changed);
}

/**
 * A text that is read from the clock. The element draws again only when the text has changed, and not while another
 * page covers its own: behind a sheet it can still be read.
 */
export function useEverySecond(read: () => string): string {
  const isInSight = useIsPageInSight();
  const last = useRef<string>(undefined);
  return useSyncExternalStore(
    useCallback((changed) => (isInSight ? follow(changed) : () => {}), [isInSight]),
    () => {
      if (isInSight || last.current === undefined) last.current = read();
      return last.current;
    },
  );
}
