import type { ReactNode } from 'react';
import { useLayers } from '#navigation/react';
import styles from './home-layout.module.css';
import { TabBar } from './tab-bar';

/** The frame of the main pages: the tab bar stands below those that have it, and under all that lies over them. */
export function HomeLayout({ children }: { children: ReactNode }) {
  const top = useLayers().findLast((layer) => !layer.closing);
  const isInUse = top?.inShell && !top.frame?.hidesTabBar;
  return (
    <>
      {children}
      <div className={styles.bar} inert={!isInUse} aria-hidden={!isInUse || undefined}>
        <TabBar />
      </div>
    </>
  );
}
