import type { CSSProperties, ReactNode } from 'react';
import { AnimatedSizeSwitcher } from '../motion/animated-size';
import styles from './bottom-cta.module.css';

interface Props {
  children: ReactNode;
  cta: ReactNode;
  ctaBackgroundColor?: string;
  /** In pixels; what is absent follows the page's own margins. */
  ctaInsets?: { left?: number; top?: number; right?: number };
  /** Keeps the block clear of the system bar. */
  includeBottomViewInset: boolean;
}

/** Pins an action to the bottom of the screen; the content ends above it. */
export function WithVantorelBottomCta(props: Props) {
  const { children, cta, ctaBackgroundColor, ctaInsets = {}, includeBottomViewInset } = props;
  const px = (value: number | undefined) => (value === undefined ? undefined : `${value}px`);
  const insets = {
    '--left': px(ctaInsets.left),
    '--top': px(ctaInsets.top),
    '--right': px(ctaInsets.right),
  } as CSSProperties;
  return (
    <div className={styles.area} style={insets}>
      <div className={styles.content}>{children}</div>
      <div
        className={styles.cta}
        data-safe={includeBottomViewInset || undefined}
        style={{ background: ctaBackgroundColor }}
      >
        <AnimatedSizeSwitcher>{cta}</AnimatedSizeSwitcher>
      </div>
    </div>
  );
}
