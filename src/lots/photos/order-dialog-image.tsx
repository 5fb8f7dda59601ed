/*
 * Draws a lot's photo in a small square, or nothing when the photo has no path. Picture is split
 * off so that its hook runs with a path, and the image gets no ratio, which BatchTileImage takes
 * as square.
 */
import type { DozPhoto } from '#backend/api/photo';
import { imageUrlProvider } from '#services/pictures';
import { useWatch } from '#state/react';
import { BatchTileImage } from './lot-image';
import styles from './order-dialog-image.module.css';

/** A lot's photo, cut to a small square. */
export function OrderDialogImage({ photo }: { photo: DozPhoto }) {
  return photo.path ? <Picture path={photo.path} /> : null;
}

function Picture({ path }: { path: string }) {
  const url = useWatch(imageUrlProvider({ source: 'lot', type: 'phare', path }));
  return (
    <span className={styles.square}>
      <BatchTileImage url={url} fit="cover" cacheType="lot" />
    </span>
  );
}
