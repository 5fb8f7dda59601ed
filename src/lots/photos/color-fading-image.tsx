import { useLayoutEffect, useRef } from 'react';
import { addressAtHand, addressOf, noteFailed, noteShown } from '#services/picture-addresses';
import { type CacheType, cacheManagerProvider } from '#services/pictures';
import { useContainer } from '#state/react';
import { whenNear } from '#theme/scrolling/near';
import styles from './color-fading-image.module.css';
import { WithdrawnBlurredEffect } from './withdrawn-blurred-effect';

interface Props {
  backgroundColor?: string;
  url: string;
  fit?: 'contain' | 'cover' | 'fill';
  /** In milliseconds. */
  fadeDuration?: number;
  withdrawn?: boolean;
  cacheType: CacheType;
  /** Called with whether there is a picture. */
  onSettled?: (isLoaded: boolean) => void;
}

/** Of the network, and of the app itself: what it was loading when another page took its place has failed. */
const returns = ['online', 'pageshow'];

const arrived = new Set<HTMLImageElement>();

/** Only what is in sight fades: each fading picture is a layer of its own, which slows scrolling down. */
function fadeIn(image: HTMLImageElement) {
  if (arrived.size === 0) requestAnimationFrame(showArrived);
  arrived.add(image);
}

function showArrived() {
  // All are measured before the first changes.
  const pictures = [...arrived].map((image) => {
    const { top, bottom } = image.getBoundingClientRect();
    return { image, isSeen: bottom > 0 && top < window.innerHeight };
  });
  arrived.clear();
  for (const { image, isSeen } of pictures) image.dataset.loaded = isSeen ? 'fading' : '';
}

/**
 * A coloured box into which a remote picture fades, unless it is at hand. It stays a box when there is no picture.
 */
export function ColorFadingImage(props: Props) {
  const { backgroundColor, url, fit = 'cover', fadeDuration = 300, withdrawn, cacheType, onSettled } = props;
  const cache = useContainer().read(cacheManagerProvider(cacheType));
  const image = useRef<HTMLImageElement>(null);

  useLayoutEffect(() => {
    const element = image.current!;
    // Not when it goes: Chromium then keeps the picture, and the page around it, for good.
    element.removeAttribute('src');
    delete element.dataset.loaded;
    let isCurrent = true;
    const load = async () => {
      const address = await addressOf(cache, url, element);
      if (isCurrent) element.src = address;
    };
    const atHand = addressAtHand(url);
    const stop = atHand ? undefined : whenNear(element, load);
    if (atHand) {
      element.src = atHand;
      element.dataset.loaded = '';
    }
    const loadMissing = () => {
      if (element.src && element.dataset.loaded === undefined) void load();
    };
    for (const event of returns) window.addEventListener(event, loadMissing);
    return () => {
      isCurrent = false;
      stop?.();
      for (const event of returns) window.removeEventListener(event, loadMissing);
      arrived.delete(element);
    };
  }, [cache, url]);

  return (
    <span className={styles.box} style={{ background: backgroundColor }}>
      <img
        ref={image}
        alt=""
        decoding="async"
        className={styles.picture}
        style={{ objectFit: fit, transitionDuration: `${fadeDuration}ms` }}
        onLoad={({ currentTarget }) => {
          if (currentTarget.dataset.loaded === undefined) fadeIn(currentTarget);
          noteShown(url);
          onSettled?.(true);
        }}
        onError={({ currentTarget }) => {
          delete currentTarget.dataset.loaded;
          void noteFailed(cache, url);
          onSettled?.(false);
        }}
      />
      {withdrawn && <WithdrawnBlurredEffect />}
    </span>
  );
}
