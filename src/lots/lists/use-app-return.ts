import { useEffect, useEffectEvent } from 'react';
import { onPauseAndResume } from '#platform/life-cycle';

/** Calls back when the user comes back to the app and finds this element there. */
export function useAppReturn(onReturn: () => void) {
  const resume = useEffectEvent(onReturn);
  useEffect(() => onPauseAndResume({ pause: () => {}, resume: () => resume() }), []);
}
