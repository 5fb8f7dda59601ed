import type { ReactNode } from 'react';
import styles from './pulse-animation.module.css';

/** Lets a button breathe twice every few seconds, to draw the eye. */
export function VantorelPulseAnimation({ button }: { button: ReactNode }) {
  return <div className={styles.pulse}>{button}</div>;
}
