/*
 * Picks one amount for a lot card and shows it on a single line. A sold lot is settled first, then
 * a timed one, whose amount follows the live bid info; the others fall back from the automatic bid
 * to the estimates. The branches meet in Amount, which turns the number into words.
 */
import type { DozLotCard } from '#backend/api/lot';
import { DozLotCardExtension } from '#domain/lot';
import { formatMoney } from '#l10n/money';
import { S } from '#l10n/s';
import { useWatch } from '#state/react';
import { onlineLotBidInfoProvider } from '#stores/online-lot';
import { VantorelLabel } from '#theme/label';
import { onlineLotKey } from './online-lot-key';

interface Props {
  lot: DozLotCard;
  /** The user's live automatic bid, where the list shows it. */
  autobid?: number;
  className?: string;
}

export const isTimed = ({ saleType }: DozLotCard) =>
  saleType.name === 'ONLINE' || saleType.name === 'ENDLESS';

/** The one amount of a lot that matters now: what it was sold for, what is bid, or what it may cost. */
export function LotDisplayedPrice(props: Props) {
  const { lot, autobid } = props;
  if (DozLotCardExtension.isSold(lot)) {
    // The autobid is cleared after the spread, or Amount would word the sold price as an order.
    return <Amount {...props} autobid={undefined} amount={DozLotCardExtension.soldAmount(lot)} />;
  }
  if (isTimed(lot)) return <OnlinePrice {...props} />;
  return <Amount {...props} amount={autobid ?? lot.lowEstim ?? lot.highEstim} />;
}

/**
 * A component of its own, since a hook may not run behind the conditions above.
 */
function OnlinePrice(props: Props) {
  // A current amount of 0 gives way to the next one: 0 and 50 show 50, 40 and 50 show 40.
  const amount = useWatch(
    onlineLotBidInfoProvider(onlineLotKey.fromCard(props.lot)),
    ({ currentAmount, nextAmount }) => currentAmount || nextAmount,
  );
  return <Amount {...props} amount={amount} />;
}

function Amount({ lot, autobid, amount, className }: Props & { amount: number | undefined }) {
  const s = S.of();
  const text = () => {
    if (!amount) return s.noEstimations;
    const money = formatMoney(amount, lot.currencyId || undefined);
    return autobid === undefined ? money : s.orderOf(money);
  };
  return (
    <VantorelLabel
      text={text()}
      size="paragraph500"
      maxLines={1}
      overflow="ellipsis"
      autoSize
      className={className}
    />
  );
}
