/*
 * Resolves a cover path to a URL and loads the picture beneath a placeholder that stays until
 * loading succeeds. The image reports its outcome through onSettled, and that outcome switches the
 * placeholder from loading to error or removes it.
 */
import { useState } from 'react';
import { ColorFadingImage } from '#lots/photos/color-fading-image';
import { imageUrlProvider } from '#services/pictures';
import { useWatch } from '#state/react';
import { ImagePlaceholder } from '#theme/pictures/image-placeholder';
import styles from './sale-image.module.css';

interface Size {
  width?: number;
  height?: number;
}

interface Props extends Size {
  path: string;
  /** For a sale that the user has visited. */
  dimmed?: boolean;
}

/** The cover of a sale. */
export function SaleImage({ path, dimmed = false, width, height }: Props) {
  const url = useWatch(imageUrlProvider({ source: 'vente', type: 'phare', path }));
  // The outcome is stored with its URL. When the path changes, the old result no longer matches
  // and the placeholder returns to loading without a reset.
  const [settled, setSettled] = useState<{ url: string; isLoaded: boolean }>();
  const isSettled = settled?.url === url;
  return (
    <div className={styles.box} style={{ width, height }} data-dimmed={dimmed || undefined}>
      {!(isSettled && settled.isLoaded) && (
        <div className={styles.placeholder}>
          <ImagePlaceholder mode={isSettled ? 'error' : 'loading'} />
        </div>
      )}
      <ColorFadingImage
        url={url}
        backgroundColor="transparent"
        cacheType="sale"
        onSettled={(isLoaded) => setSettled({ url, isLoaded })}
      />
    </div>
  );
}

export function SaleImagePlaceholder({ width, height }: Size) {
  return <div className={styles.missing} style={{ width, height }} />;
}
