import type { ReactNode } from 'react';
import { AnimatedSizeSwitcher } from '../motion/animated-size';
import styles from './scrollable-step.module.css';

interface Props {
  content: ReactNode;
  backgroundColor?: string;
  bottomCta: ReactNode;
}

/** The usual frame of a flow's page: content that scrolls, and an action that stays above the keyboard. */
export function VantorelScrollableStep({ content, backgroundColor, bottomCta }: Props) {
  return (
    <div className={styles.step} style={{ background: backgroundColor }}>
      <div className={styles.scroller}>
        <div className={styles.content}>{content}</div>
      </div>
      <div className={styles.cta}>
        <AnimatedSizeSwitcher>{bottomCta}</AnimatedSizeSwitcher>
      </div>
    </div>
  );
}
