/*
 * Draws one row of a lot list: photo, label, estimates, a line or two about the user's bid, and a
 * heart. A closed lot goes to ResultInfo, an open one to BidInfo, joined by OnlinePriceInfo when
 * the sale is timed. Timed lots take price, end and winner from the shared online bid info, while
 * room lots take their result from the lot itself. The small components watch their own providers,
 * so a new bid redraws the line concerned and not the whole row.
 */
import type { ReactNode } from 'react';
import { hashedIdProvider } from '#backend/session';
import { useDoor } from '#domain/doors';
import type { LotContext } from '#domain/lot-context';
import { isOnlineOrEndless } from '#domain/sale-type';
import { formatMoney } from '#l10n/money';
import { useTexts } from '#l10n/s';
import { useWatch } from '#state/react';
import { onlineLotBidInfoProvider } from '#stores/bidding/online-lot';
import { userBidForLotProvider, userOnlineAutoBidForLot } from '#stores/bidding/user-bids';
import { viewerProvider } from '#stores/user/viewer';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { Tap } from '#theme/basics/tap';
import { colors } from '#theme/colors';
import { OrderDialogImage } from '../photos/order-dialog-image';
import styles from './batch-list-tile.module.css';
import { FavoritesCta } from './favorites-cta';
import { onlineLotKey } from './online-lot-key';
import { OnlineTimer } from './online-timer';

interface Props {
  lot: LotContext;
  onTap: () => void;
  backgroundColor?: string;
}

/** A lot as a row of a list, with what the user has bid on it. */
export function BatchListTile({ lot, onTap, backgroundColor = colors.grey600 }: Props) {
  const s = useTexts();
  // Only the first photo for this viewer is used. An empty list gives undefined, and the row is
  // then drawn without a photo box.
  const photo = lot.getPhotos(useWatch(viewerProvider))[0];
  const isTimed = isOnlineOrEndless(lot.saleType);
  return (
    <Tap
      holdsTaps
      aria-label={lot.label(s)}
      onTap={onTap}
      className={styles.tile}
      style={{ background: backgroundColor }}
    >
      {photo && (
        <div className={styles.photo}>
          <OrderDialogImage photo={photo} />
        </div>
      )}
      <div className={styles.facts}>
        <VantorelLabel text={lot.label(s)} size="paragraph500" maxLines={1} overflow="ellipsis" />
        {lot.estimates && (
          <VantorelLabel text={lot.estimates} size="paragraph500" medium color={colors.grey200} />
        )}
        {lot.isClosed ? (
          <ResultInfo lot={lot} />
        ) : (
          <>
            <BidInfo lot={lot} onTap={onTap} />
            {isTimed && <OnlinePriceInfo lot={lot} />}
          </>
        )}
      </div>
      <FavoritesCta lotId={lot.id} width={24} height={48} />
    </Tap>
  );
}

/**
 * Amounts are written in the currency of the lot itself, so rows of different sales can stand in
 * one list.
 */
const money = (lot: LotContext, amount: number) => formatMoney(amount, lot.currency);

/** What a closed lot was sold for, and whether to the user. */
function ResultInfo({ lot }: { lot: LotContext }) {
  // Two components rather than one with a condition, because each calls different hooks, and hooks
  // must not be called conditionally.
  return isOnlineOrEndless(lot.saleType) ? <OnlineResult lot={lot} /> : <RoomResult lot={lot} />;
}

function OnlineResult({ lot }: { lot: LotContext }) {
  const { endTime, currentAmount, isWinner, hasReachedReservePrice } = useWatch(
    onlineLotBidInfoProvider(onlineLotKey.fromContext(lot)),
  );
  // Below its reserve price nobody has bought it, unless the house says for how much.
  if (!hasReachedReservePrice && !lot.soldAmount) return null;
  // An end time of 0 means that bidding is over. With any other value the expression is false, for
  // which React draws nothing.
  return endTime === 0 && <Result lot={lot} amount={currentAmount} isWon={isWinner} />;
}

function RoomResult({ lot }: { lot: LotContext }) {
  const userId = useWatch(hashedIdProvider);
  // The check for an id comes first: without it, a guest with no id and a lot with no winner would
  // both be undefined, count as equal, and show the lot as won.
  return <Result lot={lot} amount={lot.soldAmount} isWon={!!userId && userId === lot.currentWinner} />;
}

function Result({ lot, amount, isWon }: { lot: LotContext; amount: number | undefined; isWon: boolean }) {
  const s = useTexts();
  const hasBid = useWatch(userBidForLotProvider(lot.id)) !== undefined;
  // Covers a missing amount as well as 0, so no row claims a sale for nothing.
  if (!amount) return null;
  const price = money(lot, amount);
  // Winning is tested before having bid, since a winner usually has a bid too. With a price of
  // €900, the winner gets the won label, another bidder the lost label, and everyone else the
  // plain hammer price in grey.
  const [text, color] = isWon
    ? [s.lotListTileWonLabel(price), colors.success]
    : hasBid
      ? [s.lotListTileLostLabel(price), colors.errorLight]
      : [`${s.tendered} ${price}`, colors.grey200];
  return (
    <div className={styles.result}>
      <VantorelIcon icon="hammer" size={14} color={colors.grey200} />
      <VantorelLabel text={text} size="paragraph500" color={color} />
    </div>
  );
}

/** The user's order on a lot that is still open. */
function BidInfo({ lot, onTap }: { lot: LotContext; onTap: () => void }) {
  const s = useTexts();
  const modify = useDoor('modifyLiveAutobid');
  // The provider gives undefined when there is no bid, which ends the component below. The hooks
  // all stand above the first return so that their order never changes.
  const amount = useWatch(userBidForLotProvider(lot.id));
  const onlineAutobid = useWatch(userOnlineAutoBidForLot(lot.id));
  if (amount === undefined) return null;
  if (lot.saleType !== 'live') {
    // Outside live sales the line appears only when an online automatic bid exists too; a plain
    // bid is left to OnlinePriceInfo.
    if (onlineAutobid === undefined) return null;
    return (
      <VantorelLabel text={s.autobidAt(money(lot, amount))} size="paragraph500" color={colors.grey200} />
    );
  }
  return (
    <Ends>
      <VantorelLabel text={s.orderOf(money(lot, amount))} size="paragraph500" color={colors.success} />
      <Tap
        className={styles.modify}
        onTap={() => {
          // The room no longer takes orders: the lot's page leads into it.
          if (lot.isLiveInProgress) onTap();
          else void modify(lot);
        }}
      >
        <VantorelLabel text={s.modify} size="paragraph500" underline />
      </Tap>
    </Ends>
  );
}

/** What a timed lot that the user bids on costs now. */
function OnlinePriceInfo({ lot }: { lot: LotContext }) {
  const s = useTexts();
  const hasBid = useWatch(userBidForLotProvider(lot.id)) !== undefined;
  const { endTime, currentAmount, isWinner } = useWatch(
    onlineLotBidInfoProvider(onlineLotKey.fromContext(lot)),
  );
  if (!hasBid) return null;
  // The end time can reach 0 while the lot object still says open. The result then replaces the
  // price and the timer without waiting for a new lot.
  if (endTime === 0) return <ResultInfo lot={lot} />;
  const standing = (isWinner ? s.forYou : s.againstYou).toLowerCase();
  return (
    <Ends>
      <VantorelLabel
        text={`${money(lot, currentAmount)} ${standing}`}
        size="paragraph500"
        medium
        color={isWinner ? colors.success : colors.errorLight}
      />
      <OnlineTimer endTime={endTime} size="button600" />
    </Ends>
  );
}

const Ends = ({ children }: { children: ReactNode }) => <div className={styles.ends}>{children}</div>;
