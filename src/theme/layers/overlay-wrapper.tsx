import type { ReactNode } from 'react';
import styles from './overlay-wrapper.module.css';

interface Props {
  width: number;
  height: number;
  /** Usually an invisible, larger tap area. */
  overlayChild: ReactNode;
  children: ReactNode;
}

/**
 * Lays an element over its child, moved up and left by a quarter of its size: 48 wide over 24 it is centred. It
 * belongs to the page, so that it never lies over a sheet, and its taps don't reach the tile below.
 */
export function WithOverlayWrapper({ width, height, overlayChild, children }: Props) {
  const place = { width, height, left: -width / 4, top: -height / 4 };
  return (
    <span className={styles.target}>
      {children}
      {/* biome-ignore lint/a11y/noStaticElementInteractions: it only keeps taps from the tile around it */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: as above */}
      <span className={styles.over} style={place} onClick={(event) => event.stopPropagation()}>
        {overlayChild}
      </span>
    </span>
  );
}
