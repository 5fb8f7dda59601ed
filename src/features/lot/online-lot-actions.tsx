/*
 * Decides what a user can do about a timed lot, in steps from the sale to the buttons.
 * Registration comes first: those pre-registered see when bidding opens, those registered go on to
 * the bidding, others see nothing. The live info then chooses between the bid row and a note for
 * the winner. The bid row in turn gives way to an error, a shimmer or a notice about the limit
 * before it offers its buttons, which open a door and don't place the bid themselves.
 */
import type { DozLot } from '#backend/api/lot';
import { useDoor } from '#domain/doors';
import { SaleContext } from '#domain/sale-context';
import { showable } from '#domain/showable';
import { formatMoney } from '#l10n/money';
import { type S, useTexts } from '#l10n/s';
import { onlineLotKey } from '#lots/tiles/online-lot-key';
import { dataOf } from '#state/async';
import { useContainer, useWatch } from '#state/react';
import {
  activeAutobidProvider,
  isOnlineSocketConnectedProvider,
  onlineLotBidInfoProvider,
} from '#stores/bidding/online-lot';
import { saleRegistrationProvider } from '#stores/bidding/registrations';
import { remainingLimitProvider } from '#stores/bidding/remaining-limit';
import { isWithdrawn } from '#stores/bidding/socket-lots';
import { ordersUnderWayProvider, userBidsNotifierProvider } from '#stores/bidding/user-bids';
import { VantorelLabel } from '#theme/basics/label';
import { ShimmerText } from '#theme/basics/shimmer';
import { Tap } from '#theme/basics/tap';
import { colors } from '#theme/colors';
import { VantorelButton } from '#theme/controls/button';
import { ErrorLayout } from '#theme/pages/error-layout';
import styles from './online-lot-section.module.css';
import { NotReachedReservePriceTip } from './reserve-price';

interface Props {
  lot: DozLot;
}

/** Bidding on a timed lot, for whoever is registered for its sale. The bar under the page sees to the others. */
export function OnlineLotActions({ lot }: Props) {
  return showable([lot], SaleContext.fromDozLot).map((sale) => (
    <ActionsInSale key={sale.id} lot={lot} sale={sale} />
  ));
}

function ActionsInSale({ lot, sale }: Props & { sale: SaleContext }) {
  // Without registration data nothing is shown, rather than a guess that would have to be taken
  // back.
  const state = dataOf(useWatch(saleRegistrationProvider(sale)));
  if (state?.kind === 'alreadyPreRegistered') return <OpeningIn startDate={state.finalizeStartDate} />;
  return state?.kind === 'alreadyRegistered' ? <Bidding lot={lot} /> : null;
}

/** How long until `start`, in the largest unit; nothing once it has passed. */
export function delayUntil(start: Date, s: Pick<S, 'daysAbbreviate'>): string | undefined {
  // Rounded down: half a minute ahead gives 0m, while a second past gives -1 and so no text. 2
  // days and 5 hours are 3180 minutes, then 53 hours, then 2d.
  const minutes = Math.floor((start.getTime() - Date.now()) / 60_000);
  const hours = Math.floor(minutes / 60);
  if (minutes < 0) return undefined;
  if (hours >= 24) return `${Math.floor(hours / 24)}${s.daysAbbreviate}`;
  return hours >= 1 ? `${hours}h` : `${minutes}m`;
}

function OpeningIn({ startDate }: { startDate: Date }) {
  const s = useTexts();
  // Worked out when rendering, with no timer of its own. Once the start has passed, the hint below
  // stands alone.
  const delay = delayUntil(startDate, s);
  return (
    <div className={styles.opening}>
      {delay && <VantorelLabel text={s.openingIn(delay)} size="paragraph500" color={colors.warning} medium />}
      <VantorelLabel text={s.notOpenedLotDepositHint} size="paragraph500" color={colors.warning} />
    </div>
  );
}

/**
 * `Bidding` and `BidRow` both come through here, so they look at the same live entry.
 */
const useInfo = (lot: DozLot) => useWatch(onlineLotBidInfoProvider(onlineLotKey.fromDozLot(lot)));

function Bidding({ lot }: Props) {
  const s = useTexts();
  const info = useInfo(lot);
  const { hasReachedReservePrice, endTime, isWinner } = info;
  // An end time of 0 means that the lot is closed. Leading isn't enough then: below the reserve
  // price there is no win to announce.
  const actions = () => {
    if (endTime > 0) return <BidRow lot={lot} />;
    if (!isWinner || !hasReachedReservePrice) return null;
    return (
      <div className={styles.won}>
        <VantorelLabel text={s.lotWin} size="paragraph500" medium color={colors.success} textAlign="center" />
      </div>
    );
  };
  // The tip doesn't depend on the end time, so it can stand above the bid row or, after the close,
  // alone. Withdrawn lots go without it.
  return (
    <div className={styles.actions}>
      {!hasReachedReservePrice && !isWithdrawn(info) && <NotReachedReservePriceTip />}
      {actions()}
    </div>
  );
}

function BidRow({ lot }: Props) {
  const s = useTexts();
  const container = useContainer();
  const raiseLimit = useDoor('raiseLimit');
  // An error that is being retried counts as loading, so the shimmer replaces the error as soon as
  // the user asks again.
  const bids = useWatch(userBidsNotifierProvider, (state) =>
    state.kind === 'error' && state.isLoading ? 'loading' : state.kind,
  );
  // While an order for this lot is under way the buttons are gone, so it can't be followed by
  // another from here.
  const isUnderWay = useWatch(ordersUnderWayProvider, (lots) => lots.has(lot.id));
  const { isWinner, nextAmount } = useInfo(lot);
  const limit = useWatch(remainingLimitProvider(lot.saleId));
  // Tested before the shimmer, so an error shows even while an order is under way.
  if (bids === 'error') {
    const retry = () => void container.read(userBidsNotifierProvider.notifier).refresh();
    return <ErrorLayout message={s.queryErrorUnknown} onRetry={retry} />;
  }
  if (bids === 'loading' || isUnderWay) return <ShimmerText height={44} radius="var(--radius300)" />;
  // Whoever leads passes, having nothing to outbid, and so does a user whose limit is undefined.
  // With a next amount of 120, a limit of 100 brings up the notice and a limit of 120 doesn't.
  if (!isWinner && limit !== undefined && limit < nextAmount) {
    return (
      <Tap className={styles.limit} onTap={() => void raiseLimit(lot.saleId)}>
        <VantorelLabel text={s.overCoverage} size="paragraph500" color={colors.warning} />
        <VantorelLabel
          text={s.myCoverageAugment}
          size="paragraph500"
          color={colors.warning}
          underline
          medium
        />
      </Tap>
    );
  }
  // A leader keeps the automatic bid, to set or change it, but gets no button for bidding against
  // themselves.
  return (
    <div className={styles.buttons}>
      <AutobidButton lot={lot} />
      {!isWinner && <BidButton lot={lot} amount={nextAmount} />}
    </div>
  );
}

function BidButton({ lot, amount }: Props & { amount: number }) {
  const s = useTexts();
  const isConnected = useWatch(isOnlineSocketConnectedProvider);
  const confirm = useDoor('confirmOnlineBid');
  const { id: lotId, saleId } = lot;
  // Uses `||`, so that an empty code falls back to the euro as well as an absent one.
  const currency = lot.currencyId || 'EUR';
  // Disabled while the socket is down. The door receives the very amount that the label shows.
  return (
    <VantorelButton
      type="primary"
      size="expanded"
      label={s.bidFor(formatMoney(amount, currency))}
      enabled={isConnected}
      onTap={() => void confirm({ amount, currency, lotId, saleId })}
    />
  );
}

function AutobidButton({ lot }: Props) {
  const s = useTexts();
  const isConnected = useWatch(isOnlineSocketConnectedProvider);
  const amount = useWatch(activeAutobidProvider(onlineLotKey.fromDozLot(lot)));
  const add = useDoor('addOnlineAutobid');
  const modify = useDoor('modifyOnlineAutobid');
  // Compared with undefined and not tested for truth, so that an amount of 0 would still count as
  // active.
  const isActive = amount !== undefined;
  // One flag picks the label, the icon and the door together, so the button can't say one thing
  // and open another.
  return (
    <VantorelButton
      type="outlined"
      size="expanded"
      label={isActive ? s.autobidAt(formatMoney(amount, lot.currencyId || undefined)) : s.autobid}
      trailingIcon={isActive ? 'pencilUpdate' : undefined}
      enabled={isConnected}
      onTap={() => void (isActive ? modify : add)(lot)}
    />
  );
}
