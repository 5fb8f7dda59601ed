/*
 * Folds the lot's pictures away as the page scrolls or the keyboard opens, and puts a short line
 * about the lot beside them. Scrolling sets the one piece of state, the keyboard is read from the
 * platform, and the pictures stay open when both allow it. The short line follows scrolling alone,
 * so a keyboard opened at the top folds the pictures without showing it.
 */
import { type RefObject, useEffect, useState, useSyncExternalStore } from 'react';
import { isKeyboardOpen, watchKeyboard } from '#platform/keyboard';
import type { ScrollController } from '#theme/scrolling/scroll-controller';
import styles from './connected.module.css';
import { LiveLotMedia } from './live-lot-media';
import { LiveCurrentLotShortInfo } from './live-sale-header';
import type { VideoPlayerController } from './video-player-controller';

interface Props {
  saleId: number;
  scroll: ScrollController;
  /** What scrolls away while the media fold up. */
  header: RefObject<HTMLElement | null>;
  camera: VideoPlayerController;
}

/** The pictures of the current lot; they shrink beside its short information as the page is scrolled. */
export function LiveSaleSmallHeader({ saleId, scroll, header, camera }: Props) {
  const [isExpanded, setExpanded] = useState(true);
  const hasKeyboard = useSyncExternalStore(watchKeyboard, isKeyboardOpen);
  const isOpen = isExpanded && !hasKeyboard;
  useEffect(() => {
    // A tenth of the header is the limit: with a height of 400 the pictures are expanded at offset
    // 39 and folded at 40.
    const update = () => setExpanded(scroll.offset < 0.1 * header.current!.offsetHeight);
    // Run at once, so that a page already scrolled when this mounts starts folded.
    update();
    return scroll.addListener(update);
  }, [scroll, header]);
  useEffect(() => {
    const lot = header.current!;
    // Focus is looked at when the keyboard opens; typing elsewhere on the page leaves the
    // scrolling alone afterwards.
    if (!hasKeyboard || !lot.contains(document.activeElement)) return;
    // The page has moved to show what is typed.
    return () => {
      // Runs once the keyboard has gone. With a header of 400, offset 250 returns to 0, while 400
      // or more stays where the reader is.
      if (scroll.offset < lot.offsetHeight) void scroll.animateTo(0);
    };
  }, [hasKeyboard, scroll, header]);
  return (
    <div className={styles.smallHeader} data-open={isOpen || undefined}>
      <div className={styles.ground} data-expanded={isExpanded || undefined} />
      <div className={styles.info}>
        {!isExpanded && <LiveCurrentLotShortInfo saleId={saleId} scroll={scroll} />}
      </div>
      <div className={styles.media}>
        <LiveLotMedia saleId={saleId} isExpanded={isOpen} camera={camera} />
      </div>
    </div>
  );
}
