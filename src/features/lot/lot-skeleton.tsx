/*
 * Holds the place of a lot's page while the lot loads. When the list has handed over a card, its
 * photo is shown at once if the address is at hand; the rest shimmers.
 */
import type { DozLotCard } from '#backend/api/lot';
import { toCensorship } from '#domain/censorship';
import { DozLotCardExtension } from '#domain/lot';
import { addressAtHand } from '#services/picture-addresses';
import { imageUrlProvider } from '#services/pictures';
import { useWatch } from '#state/react';
import { viewerProvider } from '#stores/user/viewer';
import { VantorelIcon } from '#theme/basics/icon';
import { ShimmerContainer, ShimmerText } from '#theme/basics/shimmer';
import { colors } from '#theme/colors';
import styles from './lot-skeleton.module.css';

export function LotSkeleton({ card }: { card: DozLotCard | undefined }) {
  return (
    <div className={styles.skeleton} aria-busy>
      <div className={styles.photo}>{card ? <TilePhoto card={card} /> : <ShimmerContainer />}</div>
      <LoadingInfoLine />
      <LoadingInfoLine />
      <ShimmerText height={20} />
      <ShimmerText height={14} />
    </div>
  );
}

/** The photo that was tapped, as the tile had it. */
function TilePhoto({ card }: { card: DozLotCard }) {
  // A card without a photo falls back to an empty path and doesn't return early, since the
  // `useWatch` below has to run on every render.
  const path = DozLotCardExtension.getPhoto(card, useWatch(viewerProvider))?.path ?? '';
  const address = addressAtHand(useWatch(imageUrlProvider({ source: 'lot', type: 'phare', path })));
  const isVeiled = toCensorship(card.censorship) === 'withdrawn';
  // A withdrawn lot keeps shimmering even when its address is at hand, so the photo doesn't flash
  // up before the page itself has loaded.
  return address && !isVeiled ? <img alt="" src={address} /> : <ShimmerContainer />;
}

function LoadingInfoLine() {
  return (
    <div className={styles.line}>
      <VantorelIcon icon="calendarBlank" color={colors.grey500} />
      <ShimmerText height={14} />
    </div>
  );
}
