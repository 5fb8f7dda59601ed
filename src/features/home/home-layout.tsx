import type { ReactNode } from 'react';
import { useLayers } from '#navigation/react';
import { classNames } from '#theme/class-names';
import styles from './home-layout.module.css';
import { hideNavigationBar, resizeBottomInset } from './locations';
import { TabBar } from './tab-bar';

/** The frame of the main pages, with the tab bar below them. */
export function HomeLayout({ children }: { children: ReactNode }) {
  const path = useLayers().findLast((layer) => !layer.closing && layer.path)?.path ?? '';
  const hasBar = !hideNavigationBar(path);
  return (
    <div
      className={classNames(
        styles.frame,
        resizeBottomInset(path) && styles.resizes,
        hasBar && styles.withBar,
      )}
    >
      {children}
      {hasBar && (
        <div className={styles.bar}>
          <TabBar />
        </div>
      )}
    </div>
  );
}
