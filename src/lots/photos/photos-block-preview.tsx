import type { ReactNode } from 'react';
import { Tap } from '#theme/basics/tap';
import { ColorFadingImage } from './color-fading-image';
import styles from './photos-block-preview.module.css';

interface Props {
  photos: readonly string[];
  onTap: () => void;
  /** Laid over the mosaic, from its top right corner. */
  overlays?: ReactNode;
  'aria-label'?: string;
}

/** A square mosaic of the first four photos. */
export function PhotosBlockPreview({ photos, onTap, overlays, 'aria-label': label }: Props) {
  const shown = photos.slice(0, 4);
  return (
    <div className={styles.square}>
      <Tap onTap={onTap} aria-label={label} className={styles.mosaic} data-count={shown.length}>
        {shown.map((photo, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: two photos can be the same
          <span key={index} className={styles.tile}>
            <ColorFadingImage url={photo} cacheType="lot" />
          </span>
        ))}
      </Tap>
      {overlays && <div className={styles.overlays}>{overlays}</div>}
    </div>
  );
}
