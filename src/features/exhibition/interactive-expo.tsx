/*
 * Draws a room's picture and joins what moves it: scrolling, gestures and tilt. Each scroll or
 * change of size is measured into the notifier, which needs these numbers to keep the tilt within
 * the picture. The resulting offset comes back through a listener that writes it straight to the
 * image, without rendering.
 */
import { useEffect, useRef, useState } from 'react';
import { configurationProvider } from '#configuration/configuration';
import { useLayer } from '#navigation/react';
import { showPicture } from '#services/picture-addresses';
import { cacheManagerProvider } from '#services/pictures';
import { useContainer, useListen, useWatch } from '#state/react';
import { VantorelCircularLoader } from '#theme/basics/circular-loader';
import { expoNotifierProvider } from './expo-notifier';
import styles from './interactive-expo.module.css';
import { followGestures } from './picture-gestures';

interface Props {
  /** As the back end sends it. */
  v360: string;
  onLoaded: () => void;
  onFailed: () => void;
}

/** The picture of a room, much wider than the screen: it follows the fingers or the tilt of the device. */
export function InteractiveExpo({ v360, onLoaded, onFailed }: Props) {
  const container = useContainer();
  const provider = expoNotifierProvider(useLayer().id);
  // Only this flag is selected, so a changing offset does not render the component.
  const isTilted = useWatch(provider, (state) => state.isGyroscopeActive);
  const url = useWatch(configurationProvider, ({ imageCdnVisitBaseUrl }) => imageCdnVisitBaseUrl + v360);
  const cache = container.read(cacheManagerProvider('sale'));
  const scroller = useRef<HTMLDivElement>(null);
  const picture = useRef<HTMLImageElement>(null);
  const [isLoaded, setLoaded] = useState(false);
  const notifier = container.read(provider.notifier);

  // The void keeps whatever showPicture returns from being taken for the effect's clean-up.
  useEffect(() => void showPicture(picture.current!, cache, url), [cache, url]);

  useEffect(() => followGestures(scroller.current!, notifier), [notifier]);

  useEffect(() => {
    const element = scroller.current!;
    const measure = () =>
      notifier.updateScrollPosition(element.scrollLeft, element.scrollWidth - element.clientWidth);
    // The scroller changes size with the screen, the picture once it has loaded, and both alter
    // how far one can scroll. An observer also reports when it starts, which gives the first
    // measurement.
    const size = new ResizeObserver(measure);
    size.observe(element);
    size.observe(picture.current!);
    element.addEventListener('scroll', measure, { passive: true });
    return () => {
      size.disconnect();
      element.removeEventListener('scroll', measure);
    };
  }, [notifier]);

  // Fifty readings a second only move what is painted already.
  useListen(provider, (state, previous) => {
    // Changes of the scroll position or the number of fingers alone end here.
    if (state.currentOffset === previous?.currentOffset) return;
    picture.current!.style.transform = `translateX(${state.currentOffset}px)`;
    // Where the tilt has left the picture, the fingers go on.
    if (previous?.isGyroscopeActive && !state.isGyroscopeActive) {
      // Switching off has reset the offset to 0, so the previous state is used: scrolled to 500
      // and shifted by -120, the picture goes on at 620.
      scroller.current!.scrollLeft = previous.scrollPosition - previous.currentOffset;
    }
  });

  return (
    <div className={styles.viewer}>
      <div ref={scroller} className={styles.scroller} data-tilted={isTilted || undefined}>
        <div className={styles.room}>
          <img
            ref={picture}
            alt=""
            draggable={false}
            className={styles.picture}
            data-loaded={isLoaded || undefined}
            onLoad={() => {
              setLoaded(true);
              onLoaded();
            }}
            onError={onFailed}
          />
        </div>
      </div>
      {!isLoaded && (
        <div className={styles.loading} aria-busy>
          <VantorelCircularLoader size="big" />
        </div>
      )}
    </div>
  );
}
