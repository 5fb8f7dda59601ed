import type { CSSProperties, ReactNode } from 'react';
import styles from './constrained-scroll.module.css';

interface Props {
  children: ReactNode;
  mainAxisAlignment?: CSSProperties['justifyContent'];
  crossAxisAlignment?: CSSProperties['alignItems'];
}

/** A column that fills at least the room there is, and scrolls when it is taller. */
export function ConstrainedScroll({ children, mainAxisAlignment, crossAxisAlignment }: Props) {
  const alignment = { justifyContent: mainAxisAlignment, alignItems: crossAxisAlignment };
  return (
    <div className={styles.scroller}>
      <div className={styles.column} style={alignment}>
        {children}
      </div>
    </div>
  );
}
