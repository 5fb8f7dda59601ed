import { useCallback, useRef, useSyncExternalStore } from 'react';
import { useIsTop } from '#navigation/react';

const followers = new Set<() => void>();
let timer: ReturnType<typeof setTimeout> | undefined;

// One timer for all, on the full second, as the house ends its lots on full seconds.
function tick() {
  timer = followers.size > 0 ? setTimeout(tick, 1000 - (Date.now() % 1000)) : undefined;
  for (const follow of [...followers]) follow();
}

function follow(changed: () => void) {
  followers.add(changed);
  if (timer === undefined) timer = setTimeout(tick, 1000 - (Date.now() % 1000));
  return () => void followers.delete(changed);
}

/**
 * A text that is read from the clock. The element draws again only when the text has changed, and not while its
 * page is covered.
 */
export function useEverySecond(read: () => string): string {
  const isTop = useIsTop();
  const last = useRef<string>(undefined);
  return useSyncExternalStore(
    useCallback((changed) => (isTop ? follow(changed) : () => {}), [isTop]),
    () => {
      if (isTop || last.current === undefined) last.current = read();
      return last.current;
    },
  );
}
