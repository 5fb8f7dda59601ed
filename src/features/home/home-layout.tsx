import type { ReactNode } from 'react';
import { pageOf } from '#navigation/pages';
import { useLayers } from '#navigation/react';
import { classNames } from '#theme/class-names';
import styles from './home-layout.module.css';
import { TabBar } from './tab-bar';

/** The frame of the main pages, with the tab bar below them. */
export function HomeLayout({ children }: { children: ReactNode }) {
  const page = useLayers().findLast((layer) => !layer.closing && layer.page)?.page ?? 'SalesLayout';
  const { hidesTabBar, resizes } = pageOf(page);
  return (
    <div className={classNames(styles.frame, resizes && styles.resizes, !hidesTabBar && styles.withBar)}>
      {children}
      {!hidesTabBar && (
        <div className={styles.bar}>
          <TabBar />
        </div>
      )}
    </div>
  );
}
