import type { ReactNode } from 'react';
import { useLayers } from '#navigation/react';
import { classNames } from '#theme/class-names';
import styles from './home-layout.module.css';
import { TabBar } from './tab-bar';

const saleDetails = /[\w/]+\/(sales|v)\/\d*/;
const lotDetails = /[\w/]+\/(lot|l)\/\d*/;
const exhibition = /[\w/]+\/(exhibition)\/\d*/;
const search = /[\w/]+\/(search)/;

/** Pages that need the whole screen. */
export const hideNavigationBar = (path: string) =>
  [saleDetails, lotDetails, exhibition].some((pattern) => pattern.test(path));

/** Pages that end above the on-screen keyboard; it covers the others. */
export const resizeBottomInset = (path: string) => hideNavigationBar(path) || search.test(path);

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
