import type { CSSProperties } from 'react';
import { colors } from '../colors';
import look from './loader.module.css';

export type VantorelLoaderSize = 'small' | 'regular' | 'big';

export const loaderFactors = { small: 0.8, regular: 1.5, big: 3 } as const;

export interface VantorelLoaderProps {
  size: VantorelLoaderSize;
  color?: string;
}

/** Three bouncing dots. What is being waited for is said by the element around it (`aria-busy`). */
export function VantorelLoader({ size, color = colors.accent }: VantorelLoaderProps) {
  return (
    <span
      aria-hidden
      className={look.loader}
      style={{ color, '--loader-factor': loaderFactors[size] } as CSSProperties}
    >
      <span className={look.dot} />
      <span className={look.dot} />
      <span className={look.dot} />
    </span>
  );
}
