/*
 * Lays out the bidding part of a timed lot's page: fees, time left, price and actions. The timer
 * and the price watch the same live info for the lot, found by its key, and both hold back with a
 * shimmer while the socket is down. An end time of 0 marks the lot as closed in either row.
 */
import type { DozLot } from '#backend/api/lot';
import { getCurrencySymbol } from '#l10n/money';
import { useTexts } from '#l10n/s';
import { onlineLotKey } from '#lots/tiles/online-lot-key';
import { useWatch } from '#state/react';
import { isOnlineSocketConnectedProvider, onlineLotBidInfoProvider } from '#stores/bidding/online-lot';
import { hasOnlineBidOnLotProvider, userBidsNotifierProvider } from '#stores/bidding/user-bids';
import { VantorelLabel } from '#theme/basics/label';
import { ShimmerText } from '#theme/basics/shimmer';
import { colors } from '#theme/colors';
import { VantorelAnimatedAmountLabel } from '#theme/motion/animated-amount-label';
import { FeesRow } from './fees';
import sections from './lot-sections.module.css';
import { OnlineLotActions } from './online-lot-actions';
import styles from './online-lot-section.module.css';
import { OnlineLotTimer } from './online-lot-timer';

/** A lot of a timed sale that this user may bid on: what it costs right now, how long, and what to do. */
export function OnlineLotSection({ lot }: { lot: DozLot }) {
  return (
    <div className={sections.section}>
      <FeesRow lot={lot} withEstimates />
      <TimerRow lot={lot} />
      <PriceRow lot={lot} />
      <OnlineLotActions lot={lot} />
    </div>
  );
}

function TimerRow({ lot }: { lot: DozLot }) {
  const s = useTexts();
  const endTime = useWatch(onlineLotBidInfoProvider(onlineLotKey.fromDozLot(lot)), (info) => info.endTime);
  const isConnected = useWatch(isOnlineSocketConnectedProvider);
  // Either the loaded lot or the live info can close it. Tested before the connection, so that a
  // closed lot says so offline too.
  if (lot.bidEndDate === 0 || endTime === 0) {
    return (
      <div className={sections.row}>
        <VantorelLabel text={s.lotClosed} size="paragraph500" />
      </div>
    );
  }
  return (
    <div className={sections.row}>
      <VantorelLabel text={s.timeLeft} size="paragraph500" color={colors.grey200} />
      {isConnected ? <OnlineLotTimer endTime={endTime} /> : <ShimmerText height={12} width={96} />}
    </div>
  );
}

function PriceRow({ lot }: { lot: DozLot }) {
  const s = useTexts();
  const info = useWatch(onlineLotBidInfoProvider(onlineLotKey.fromDozLot(lot)));
  const { currentAmount, isWinner, hasReachedReservePrice } = info;
  // Who leads has bid, also when the bids can't be read.
  const hasBid = useWatch(hasOnlineBidOnLotProvider(lot.id)) || isWinner;
  // An error isn't loading: the price still shows then, with `isWinner` as the one sure sign of a
  // bid if none can be read.
  const areBidsLoading = useWatch(userBidsNotifierProvider, ({ kind }) => kind === 'loading');
  const isConnected = useWatch(isOnlineSocketConnectedProvider);
  const hasEnded = info.endTime === 0;
  // After the close the row is for sold lots, with an amount and the reserve price reached. The
  // test stands below the hooks because they have to run on every render.
  if (hasEnded && (currentAmount === 0 || !hasReachedReservePrice)) return null;
  // Before the bids are known, an outbid user would be told of a current bid as if they had no
  // part in it.
  if (areBidsLoading || !isConnected) {
    return (
      <div className={styles.price} aria-busy>
        <ShimmerText height={12} width={96} />
        <ShimmerText height={12} width={64} />
      </div>
    );
  }

  // Leading below the reserve price still gets the warning colour, even though the label says that
  // the lot is the user's. Without a bid the colour stays neutral.
  const standing = isWinner && hasReachedReservePrice ? colors.success : colors.warning;
  const color = hasBid ? standing : colors.textPrimary;
  // The user's own standing comes first, also after the close, so 'tendered' is for those who
  // haven't bid.
  const label = () => {
    if (hasBid) return isWinner ? s.forYou : s.againstYou;
    if (hasEnded) return s.tendered;
    return currentAmount > 0 ? s.currentBid : s.startingPrice;
  };
  // Before the first bid the amount is 0 and the next bid takes its place: with a next bid of 50,
  // the row shows 50 as the starting price.
  return (
    <div className={styles.price} role="status">
      <VantorelLabel text={label()} size="paragraph500" color={color} />
      <VantorelAnimatedAmountLabel
        amount={currentAmount || (lot.nextBid ?? 0)}
        currencySymbol={getCurrencySymbol(lot.currencyId || undefined)}
        color={color}
        textAlign="right"
        size="title100"
        fontWeight={500}
      />
    </div>
  );
}
