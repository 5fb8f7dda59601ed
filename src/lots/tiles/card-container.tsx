/*
 * Wraps its children in a card whose background is a dark grey unless another colour is given.
 */
import type { ReactNode } from 'react';
import { colors } from '#theme/colors';
import styles from './card-container.module.css';

interface Props {
  children: ReactNode;
  color?: string;
}

export function CardContainer({ children, color = colors.grey800 }: Props) {
  return (
    <div className={styles.card} style={{ background: color }}>
      {children}
    </div>
  );
}
