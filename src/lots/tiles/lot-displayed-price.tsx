import type { DozLotCard } from '#backend/api/lot';
import { DozLotCardExtension, isTimed } from '#domain/lot';
import { formatMoney } from '#l10n/money';
import { useTexts } from '#l10n/s';
import { useWatch } from '#state/react';
import { onlineLotBidInfoProvider } from '#stores/bidding/online-lot';
import { VantorelLabel } from '#theme/basics/label';
import { classNames } from '#theme/class-names';
import styles from './lot-displayed-price.module.css';
import { onlineLotKey } from './online-lot-key';

interface Props {
  lot: DozLotCard;
  /** The user's live automatic bid, where the list shows it. */
  autobid?: number;
  className?: string;
}

/** The one amount of a lot that matters now: what it was sold for, what is bid, or what it may cost. */
export function LotDisplayedPrice(props: Props) {
  const { lot, autobid } = props;
  if (DozLotCardExtension.isSold(lot)) {
    return <Amount {...props} autobid={undefined} amount={DozLotCardExtension.soldAmount(lot)} />;
  }
  if (isTimed(lot)) return <OnlinePrice {...props} />;
  return <Amount {...props} amount={autobid ?? (lot.lowEstim || lot.highEstim)} />;
}

function OnlinePrice(props: Props) {
  const amount = useWatch(
    onlineLotBidInfoProvider(onlineLotKey.fromCard(props.lot)),
    ({ currentAmount, nextAmount }) => currentAmount || nextAmount,
  );
  return <Amount {...props} amount={amount} />;
}

function Amount({ lot, autobid, amount, className }: Props & { amount: number | undefined }) {
  const s = useTexts();
  const money = amount ? formatMoney(amount, lot.currencyId || undefined) : undefined;
  if (money && autobid !== undefined) return <Order money={money} className={className} />;
  return (
    <VantorelLabel
      text={money ?? s.noEstimations}
      size="paragraph500"
      maxLines={1}
      overflow="ellipsis"
      autoSize
      className={classNames(className, money && styles.money)}
    />
  );
}

/** Where the room is short, words are cut or go, then what stands beside them, and never the amount. */
function Order({ money, className }: { money: string; className?: string }) {
  const s = useTexts();
  const [before = '', after = ''] = s.orderOf(money).split(money);
  return (
    <span className={classNames(styles.order, className)} data-tight>
      <VantorelLabel
        text={before}
        size="paragraph300"
        maxLines={1}
        overflow="ellipsis"
        className={styles.words}
      />
      <VantorelLabel text={money + after} size="paragraph300" maxLines={1} className={styles.amount} />
    </span>
  );
}
