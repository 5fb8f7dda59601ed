import { useEffect, useEffectEvent } from 'react';
import { useIsPageInSight } from '#navigation/react';
import { onPauseAndResume } from '#platform/life-cycle';

/** Calls back when the user comes back to the app and finds this element there. */
export function useAppReturn(onReturn: () => void) {
  const resume = useEffectEvent(onReturn);
  useEffect(() => onPauseAndResume({ pause: () => {}, resume: () => resume() }), []);
}

/** Calls back whenever the user comes to this element: it opens, the page over it goes, or the app returns. */
export function useArrival(onArrival: () => void) {
  const isInSight = useIsPageInSight();
  const arrive = useEffectEvent(onArrival);
  useEffect(() => {
    if (isInSight) arrive();
  }, [isInSight]);
  useAppReturn(() => {
    if (isInSight) onArrival();
  });
}
