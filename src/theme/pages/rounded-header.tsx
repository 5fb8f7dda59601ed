/*
 * Wraps its children in a styled block whose background, top right corner and padding can be set
 * by the caller.
 */
import type { ReactNode } from 'react';
import styles from './rounded-header.module.css';

interface Props {
  children: ReactNode;
  backgroundColor?: string;
  radius?: number;
  insets?: string;
}

/** A panel with one round corner. */
export function RoundedHeader({ children, backgroundColor, radius, insets }: Props) {
  // A prop left out stays undefined and sets no inline style, so the style sheet's value holds.
  const style = { background: backgroundColor, borderTopRightRadius: radius, padding: insets };
  return (
    <div className={styles.header} style={style}>
      {children}
    </div>
  );
}
