import { type ReactElement, useLayoutEffect, useRef } from 'react';
import styles from './animated-fly-in.module.css';
import { tapGuard } from './tap-guard';

interface Props {
  children: ReactElement;
  /** In milliseconds. */
  duration?: number;
  curve?: string;
}

const easeOutCubic = 'cubic-bezier(0.215, 0.61, 0.355, 1)';

/** Slides its child in from the right when another key takes the place of the last; never the first one. */
export function AnimatedFlyIn({ children, duration = 500, curve = easeOutCubic }: Props) {
  const element = useRef<HTMLDivElement>(null);
  const top = useRef<HTMLSpanElement>(null);
  const shown = useRef(children.key);
  useLayoutEffect(() => {
    if (shown.current === children.key) return;
    shown.current = children.key;
    // Whoever scrolled down to the last page's button would see no more than the end of the new one.
    top.current!.scrollIntoView({ block: 'nearest' });
    // The button that led here went with its page: keyboard and screen reader go on with the new one.
    if (document.activeElement === document.body) element.current!.focus({ preventScroll: true });
    element.current!.animate({ translate: ['100%', '0'], opacity: [0, 1] }, { duration, easing: curve });
    // In a low sheet the page is higher than its frame, and its buttons lie below that.
    const height = `${element.current!.scrollHeight}px`;
    const guard = { visibility: ['visible', 'visible'], height: [height, height] };
    element.current!.parentElement!.animate(guard, { duration, pseudoElement: '::after' });
  }, [children.key, duration, curve]);
  // Each child has elements of its own: those that were inert below a sheet can stay so in Chromium once animated.
  return (
    <div {...tapGuard} key={children.key} className={styles.frame}>
      <span ref={top} className={styles.top} />
      <div ref={element} className={styles.page} tabIndex={-1}>
        {children}
      </div>
    </div>
  );
}
