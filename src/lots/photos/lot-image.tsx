/*
 * Shows a lot's photo in a box that has its shape before the picture arrives, so that the layout
 * doesn't jump. LotImage sorts out lots without a photo, Photo finds the address, the ratio and
 * the cache, and BatchTileImage draws the box around a ColorFadingImage. A placeholder stands in
 * both for a photo that doesn't exist and for one that failed to load.
 */
import { useState } from 'react';
import type { DozPhoto } from '#backend/api/photo';
import type { Censorship } from '#domain/censorship';
import { useTexts } from '#l10n/s';
import { type CacheType, imageUrlProvider } from '#services/pictures';
import { useWatch } from '#state/react';
import { VantorelPlaceholder } from '#theme/basics/placeholder';
import type { TileOrigin } from '../lists/tile-origin';
import { ColorFadingImage } from './color-fading-image';
import styles from './lot-image.module.css';

type Fit = 'contain' | 'cover' | 'fill';

const flattest = 0.4;

/** Width by height. A very tall photo is cut; of an unknown size one counts as square. */
export function photoRatio(photo: DozPhoto | undefined): number | undefined {
  // 300 by 1000 gives 0.3 and is raised to 0.4; 800 by 600 stays at about 1.33. A missing or zero
  // side gives undefined, which also avoids a division by zero.
  return photo?.w && photo.h ? Math.max(photo.w / photo.h, flattest) : undefined;
}

interface BatchTileImageProps {
  url: string;
  fit?: Fit;
  aspectRatio?: number;
  withdrawn?: boolean;
  cacheType: CacheType;
  /** Has room to say that the photo did not come. */
  tellsMissing?: boolean;
}

export function BatchTileImage({ aspectRatio, tellsMissing, ...image }: BatchTileImageProps) {
  // Set again whenever the image settles, so the placeholder goes when a later attempt succeeds.
  const [isMissing, setIsMissing] = useState(false);
  // An undefined, zero or negative ratio becomes a square.
  const ratio = aspectRatio && aspectRatio > 0 ? aspectRatio : 1;
  return (
    <span className={styles.image} style={{ aspectRatio: ratio }}>
      <ColorFadingImage {...image} onSettled={(isLoaded) => setIsMissing(!isLoaded)} />
      {tellsMissing && isMissing && <VantorelImagePlaceholder />}
    </span>
  );
}

interface LotImageProps {
  photo: DozPhoto | undefined;
  censorship: Censorship;
  fit?: Fit;
  tileOrigin?: TileOrigin;
}

export function LotImage({ photo, ...props }: LotImageProps) {
  // There is no ratio to size the box by, hence the fixed height. The check stands before Photo
  // because its hook needs a path.
  if (!photo?.path) return <VantorelImagePlaceholder height={150} />;
  return <Photo {...props} photo={photo} path={photo.path} />;
}

/**
 * Tiles of the tendered list use a cache of their own; the other origins, and no origin, share the
 * one for lots.
 */
function Photo({ photo, path, censorship, fit = 'contain', tileOrigin }: LotImageProps & { path: string }) {
  const url = useWatch(imageUrlProvider({ source: 'lot', type: 'phare', path }));
  return (
    <BatchTileImage
      url={url}
      fit={fit}
      aspectRatio={photoRatio(photo)}
      withdrawn={censorship === 'withdrawn'}
      cacheType={tileOrigin === 'tendered' ? 'tendered' : 'lot'}
      tellsMissing
    />
  );
}

export function VantorelImagePlaceholder({ height }: { height?: number }) {
  const s = useTexts();
  return (
    <span className={styles.placeholder} style={{ height }}>
      <VantorelPlaceholder icon="image" text={s.imagePlaceholder} />
    </span>
  );
}
