import { type RefObject, useEffect, useState } from 'react';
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
  useEffect(() => {
    const update = () => setExpanded(scroll.offset < 0.1 * header.current!.offsetHeight);
    update();
    return scroll.addListener(update);
  }, [scroll, header]);
  return (
    <div className={styles.smallHeader}>
      <div className={styles.ground} data-expanded={isExpanded || undefined} />
      <div className={styles.info}>
        {!isExpanded && <LiveCurrentLotShortInfo saleId={saleId} scroll={scroll} />}
      </div>
      <div className={styles.media}>
        <LiveLotMedia saleId={saleId} isExpanded={isExpanded} camera={camera} />
      </div>
    </div>
  );
}
