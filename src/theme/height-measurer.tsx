/*
 * Wraps its children in a measured element and passes on each new content height, starting from 0,
 * so an empty child reports nothing at first.
 */
import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { AnimatedSizeSwitcher } from './animated-size';

interface Props {
  children: ReactNode;
  onHeightChanged: (height: number) => void;
}

/** Reports the height of its child whenever that is another one. */
export function HeightMeasurer({ children, onHeightChanged }: Props) {
  const element = useRef<HTMLDivElement>(null);
  const latest = useRef(onHeightChanged);
  // The observer is made once, on mounting, and would otherwise go on calling the callback of the
  // first render.
  latest.current = onHeightChanged;
  useLayoutEffect(() => {
    let height = 0;
    const observer = new ResizeObserver(([entry]) => {
      const next = entry!.contentRect.height;
      if (next === height) return;
      height = next;
      latest.current(next);
    });
    observer.observe(element.current!);
    return () => observer.disconnect();
  }, []);
  return (
    <AnimatedSizeSwitcher>
      <div ref={element}>{children}</div>
    </AnimatedSizeSwitcher>
  );
}
