import { type ReactNode, useEffect, useState } from 'react';
import { VantorelRefreshIndicator } from '../scrolling/refresh-indicator';
import type { ScrollController } from '../scrolling/scroll-controller';
import styles from './section.module.css';

/** One of a page's sections, with a line above that stays while the rest scrolls. */
export function Section({ header, children }: { header: ReactNode; children: ReactNode }) {
  return (
    <div className={styles.section}>
      <div className={styles.header}>{header}</div>
      {children}
    </div>
  );
}

interface ListProps {
  scroll: ScrollController;
  onRefresh: () => Promise<unknown>;
  children: ReactNode;
}

/**
 * What scrolls in a section, and can be pulled down to be loaded anew. Who comes back to the section finds it where
 * they left it.
 */
export function SectionList({ scroll, onRefresh, children }: ListProps) {
  const [offset] = useState(scroll.offset);
  useEffect(() => {
    // By then the grid in it has its height.
    const frame = requestAnimationFrame(() => scroll.jumpTo(offset));
    return () => cancelAnimationFrame(frame);
  }, [scroll, offset]);
  return (
    <VantorelRefreshIndicator onRefresh={onRefresh}>
      <div ref={scroll.attach} className={styles.list}>
        {children}
      </div>
    </VantorelRefreshIndicator>
  );
}
