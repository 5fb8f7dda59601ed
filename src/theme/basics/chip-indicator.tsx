import type { CSSProperties, ReactNode } from 'react';
import look from './chip-indicator.module.css';

export type VantorelChipIndicatorPosition = 'topRight';

export interface VantorelChipIndicatorProps {
  visible: boolean;
  children: ReactNode;
  position?: VantorelChipIndicatorPosition;
  size?: number;
}

/** The dot that tells of something new. Say so in words in the name of the element around it. */
export function VantorelChipIndicator({ visible, children, size }: VantorelChipIndicatorProps) {
  if (!visible) return children;
  return (
    <span
      className={look.holder}
      style={size ? ({ '--chip-size': `${size}px` } as CSSProperties) : undefined}
    >
      {children}
      <span aria-hidden className={look.dot} />
    </span>
  );
}
