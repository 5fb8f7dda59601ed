import type { ReactNode } from 'react';
import styles from './page-frame.module.css';

interface Props {
  bar: ReactNode;
  /** The first takes all the height that is left, those after it their own. */
  children: ReactNode;
}

/** A page: its bar above, and the rest of the height below. */
export function PageFrame({ bar, children }: Props) {
  return (
    <div className={styles.frame}>
      <div>{bar}</div>
      {children}
    </div>
  );
}
