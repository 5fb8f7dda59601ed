import { type ReactNode, useEffect, useRef } from 'react';

export interface InitializerProps {
  onInit: () => void;
  children: ReactNode;
  /** Waits until the page is on screen, and doesn't run when it is gone by then. */
  afterFirstFrame?: boolean;
}

/** Runs a page's start-up action, once. */
export function Initializer({ onInit, children, afterFirstFrame = false }: InitializerProps) {
  const done = useRef(false);
  const action = useRef(onInit);
  action.current = onInit;
  useEffect(() => {
    const run = () => {
      if (done.current) return;
      done.current = true;
      action.current();
    };
    if (!afterFirstFrame) return run();
    let frame = requestAnimationFrame(() => {
      frame = requestAnimationFrame(run);
    });
    return () => cancelAnimationFrame(frame);
  }, [afterFirstFrame]);
  return children;
}
