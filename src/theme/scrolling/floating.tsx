import type { ReactNode } from 'react';
import styles from './floating.module.css';

interface Props {
  /** In the middle without it. */
  side?: 'start';
  children: ReactNode;
}

/**
 * What stays in sight at the lower edge of a list. It comes last in what scrolls: beside it, a swipe that begins
 * there would move nothing.
 */
export function Floating({ side, children }: Props) {
  return (
    <div className={styles.floating} data-side={side}>
      {children}
    </div>
  );
}
