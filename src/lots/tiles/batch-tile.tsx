/*
 * Draws a lot as a grid cell: a picture with tags, a tap surface and the user's standing on it,
 * and below that an optional label, badge, price and action. The lot decides between timed and
 * other states, and the origin, meaning the list the tile is in, decides on the number, the badge
 * and the action. Live bidding values are watched in small inner components, so a bid or a lost
 * connection redraws those parts without the memoised tile around them.
 */
import { memo } from 'react';
import type { DozLotCard } from '#backend/api/lot';
import { hashedIdProvider } from '#backend/session';
import { toCensorship } from '#domain/censorship';
import { useDoor } from '#domain/doors';
import { DozLotCardExtension, isTimed } from '#domain/lot';
import { useTexts } from '#l10n/s';
import { useWatch } from '#state/react';
import { isOnlineSocketConnectedProvider, onlineLotBidInfoProvider } from '#stores/bidding/online-lot';
import { hasOnlineBidOnLotProvider } from '#stores/bidding/user-bids';
import { viewerProvider } from '#stores/user/viewer';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { ShimmerText } from '#theme/basics/shimmer';
import { VantorelTag } from '#theme/basics/tag';
import { Tap } from '#theme/basics/tap';
import { colors } from '#theme/colors';
import type { TileOrigin } from '../lists/tile-origin';
import { LotImage } from '../photos/lot-image';
import { BatchStatusBadge } from './batch-status-badge';
import styles from './batch-tile.module.css';
import { FavoritesCta } from './favorites-cta';
import { LotDisplayedPrice } from './lot-displayed-price';
import { onlineLotKey } from './online-lot-key';

export interface BatchTileProps {
  lot: DozLotCard;
  /** Keep the same function between drawings, so that only changed tiles are drawn again. */
  onTap: (lot: DozLotCard) => void;
  /**
   * Shows or hides the text line only; the tap surface carries the lot's label for screen readers
   * either way.
   */
  showLabel: boolean;
  origin: TileOrigin;
  /** The user's live automatic bid, where the list shows it. */
  autobid?: number;
  /** A won lot that the user has not looked at yet. */
  highlighted?: boolean;
}

/** A lot as a cell of a grid. */
export const BatchTile = memo(function BatchTile(props: BatchTileProps) {
  const { lot, onTap, origin, highlighted } = props;
  const viewer = useWatch(viewerProvider);
  // False becomes undefined so that React leaves the attribute out. Otherwise it would be written
  // as "false", and a style that asks only for its presence would match.
  return (
    <div className={styles.tile} data-highlighted={highlighted || undefined}>
      <div className={styles.picture}>
        <LotImage
          photo={DozLotCardExtension.getPhoto(lot, viewer)}
          censorship={toCensorship(lot.censorship)}
          tileOrigin={origin}
        />
        <Tags lot={lot} />
        <Tap
          className={styles.surface}
          aria-label={DozLotCardExtension.label(lot)}
          onTap={() => onTap(lot)}
        />
        {isTimed(lot) && !DozLotCardExtension.isClosed(lot) && <BidIndication lot={lot} />}
      </div>
      <LabelSection {...props} />
    </div>
  );
});

/**
 * A fee of 0 and a missing fee both bring the no-fee tag.
 */
function Tags({ lot }: { lot: DozLotCard }) {
  const s = useTexts();
  return (
    <div className={styles.tags}>
      {!lot.saleFees && (
        <VantorelTag color={colors.grey800}>
          <VantorelLabel text={s.noFeeTag} size="paragraph500" />
        </VantorelTag>
      )}
      {lot.forProsOnly && (
        <VantorelTag color={colors.grey800} icon="userCircle">
          <VantorelLabel text={s.shortLabelPro} size="paragraph500" />
        </VantorelTag>
      )}
    </div>
  );
}

/** Whether the user leads on a timed lot; nothing without a bid, or below the reserve price. */
function BidIndication({ lot }: { lot: DozLotCard }) {
  // Asked in a component of its own, so that the bid info is watched only for lots on which the
  // user has bid, not for each tile of a long grid.
  const hasBid = useWatch(hasOnlineBidOnLotProvider(lot.id));
  return hasBid && <BidStatus lot={lot} />;
}

function BidStatus({ lot }: { lot: DozLotCard }) {
  const s = useTexts();
  const { isWinner, hasReachedReservePrice } = useWatch(onlineLotBidInfoProvider(onlineLotKey.fromCard(lot)));
  const isConnected = useWatch(isOnlineSocketConnectedProvider);
  // Below the reserve price the highest bidder does not win yet, so neither "for you" nor "against
  // you" would be true.
  if (!hasReachedReservePrice) return null;
  return (
    <div className={styles.status}>
      {isConnected ? (
        <VantorelLabel
          text={isWinner ? s.forYou : s.againstYou}
          size="paragraph500"
          color={isWinner ? colors.success : colors.errorLight}
          maxLines={1}
        />
      ) : (
        <PriceToCome />
      )}
    </div>
  );
}

/**
 * Placeholders are measured in the label's font size, so they grow with the text they stand for
 * and the row keeps about the same height.
 */
const textHeight = 'var(--font-size-paragraph500)';
const BadgeToCome = () => <ShimmerText height={textHeight} width={`calc(2 * ${textHeight})`} />;
const PriceToCome = () => <ShimmerText height={textHeight} width={`calc(4 * ${textHeight})`} />;

function LabelSection(props: BatchTileProps) {
  const { lot, showLabel, origin } = props;
  // In these two lists the label reads "Chair" instead of "12 - Chair".
  const hideNum = origin === 'search' || origin === 'similar';
  return (
    <div className={styles.section}>
      {showLabel && (
        <VantorelLabel
          text={DozLotCardExtension.label(lot, { hideNum })}
          size="paragraph600"
          color={colors.grey200}
          maxLines={1}
          overflow="ellipsis"
          className={styles.label}
        />
      )}
      <div className={styles.row}>
        {isTimed(lot) ? <TimedState {...props} /> : <State {...props} />}
        <Action {...props} />
      </div>
    </div>
  );
}

function State({ lot, origin, autobid }: BatchTileProps) {
  // Within one sale a live lot needs no badge for its start, but a timed lot keeps its countdown.
  // The lot is tested again here because TimedState draws this component too.
  return (
    <>
      {(isTimed(lot) || origin !== 'sale') && <BatchStatusBadge lot={lot} />}
      <LotDisplayedPrice lot={lot} autobid={autobid} className={styles.price} />
    </>
  );
}

/** Who bids on a lot must not take an old price for the current one. */
function TimedState(props: BatchTileProps) {
  const hasBid = useWatch(hasOnlineBidOnLotProvider(props.lot.id));
  const isConnected = useWatch(isOnlineSocketConnectedProvider);
  // Without a bid of the user the last known price stays, even offline. With one, badge and price
  // give way to placeholders until the connection is back.
  if (!hasBid || isConnected) return <State {...props} />;
  return (
    <>
      <BadgeToCome />
      <div className={styles.price}>
        <PriceToCome />
      </div>
    </>
  );
}

/**
 * The order matters: the list is asked first, and whether the lot is sold counts only among the
 * user's orders. Whatever fits no case gets the heart.
 */
function Action(props: BatchTileProps) {
  const { lot, origin } = props;
  if (origin === 'tendered') return <DeliveryInfoModalCta lot={lot} />;
  if (origin === 'pastFavs') return null;
  if (origin === 'orders' && DozLotCardExtension.isSold(lot)) return <SoldAction {...props} />;
  return <Heart {...props} />;
}

function SoldAction(props: BatchTileProps) {
  const s = useTexts();
  const userId = useWatch(hashedIdProvider);
  // A user without an id must not match a lot without a winner, as both are undefined. Anyone but
  // the winner can still follow the lot.
  if (userId === undefined || userId !== props.lot.currentWinner) return <Heart {...props} />;
  return <VantorelLabel text={s.forYou} size="paragraph300" medium maxLines={1} />;
}

/**
 * A guest who signs in through the heart is led on to the lot, as if the tile had been tapped. The
 * heart itself does not change by that tap.
 */
function Heart({ lot, onTap }: BatchTileProps) {
  return (
    <FavoritesCta
      lotId={lot.id}
      className={styles.action}
      afterAuthenticatedWhenUnauthenticated={() => onTap(lot)}
    />
  );
}

/**
 * For won lots the heart gives way to a box that opens the delivery information, which needs both
 * the lot's and the sale's id.
 */
function DeliveryInfoModalCta({ lot }: { lot: DozLotCard }) {
  const s = useTexts();
  const open = useDoor('deliveryInformation');
  return (
    <Tap
      className={styles.action}
      aria-label={s.deliveryInformationTitle}
      onTap={() => void open({ lotId: lot.id, saleId: lot.saleId })}
    >
      <VantorelIcon icon="box" />
    </Tap>
  );
}
