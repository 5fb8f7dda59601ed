import { type ReactNode, useEffect, useRef } from 'react';
import { onPauseAndResume } from '#platform/life-cycle';

interface Props {
  children: ReactNode;
  onResume: () => void;
  onPause: () => void;
}

/** Calls back when the app is left, and when it is back after that. */
export function SimpleLifecycleWrapper({ children, ...actions }: Props) {
  const latest = useRef(actions);
  latest.current = actions;
  useEffect(
    () =>
      onPauseAndResume({
        pause: () => latest.current.onPause(),
        resume: () => latest.current.onResume(),
      }),
    [],
  );
  return children;
}
