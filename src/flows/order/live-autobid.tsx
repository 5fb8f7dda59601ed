/*
 * Two steps that place or change an automatic bid for a live sale: the first takes the amount, the
 * second has it typed again and sends it. Both work on the same autobid state of the lot, reached
 * through `useAutobid`. The first step must move that state to confirmation before the second
 * appears, because the second reads its amount from it when it mounts. Going back resets the
 * state; sending ends in closing, whether the order was taken or refused.
 */
import { useState } from 'react';
import type { LotContext } from '#domain/lot-context';
import { formatMoney } from '#l10n/money';
import { useTexts } from '#l10n/s';
import { CoverageRowInfo } from '#lots/sales/coverage-row-info';
import { Logger } from '#platform/log';
import { attributionSdkNotifierProvider } from '#services/attribution';
import { inAppReviewRequestStateNotifier } from '#services/in-app-review';
import { useContainer, useWatch } from '#state/react';
import { AmountValidationState } from '#stores/bidding/autobid-amount';
import { remainingLimitProvider } from '#stores/bidding/remaining-limit';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelButton } from '#theme/controls/button';
import { showSnackBarOnSuccessOrErrorCallback } from '#theme/layers/snack-bar';
import { useAutobid, useHeldAmount } from './autobid';
import { AmountField, AutobidInput } from './autobid-input';
import { tellBidError } from './bid-error';
import styles from './order.module.css';

const logger = new Logger('orders');

interface Props {
  lot: LotContext;
  isModification: boolean;
}

/** The amount of an order for a live sale. */
export function OrderAmountDialog({
  lot,
  isModification,
  next,
  back,
}: Props & { next: () => void; back?: () => void }) {
  const s = useTexts();
  const { state, notifier } = useAutobid(lot);
  const remainingLimit = useWatch(remainingLimitProvider(lot.saleId));
  // One set of rules serves both the input and the button, so the two cannot disagree about an
  // amount. The check for multiples of 10 is on only when the sale type is 'live'.
  const rules = { checkMultipleOf10: lot.saleType === 'live', minAmount: 1, remainingLimit };
  const held = useHeldAmount(lot);
  const validate = () => {
    // Comes before `next`, since the following step takes its amount from the state just once, on
    // its first render.
    notifier.confirmationNumberState();
    next();
  };
  return (
    <div className={styles.step}>
      <VantorelLabel
        as="p"
        text={isModification || state.kind === 'register' ? s.userAutoBidDescription(held) : s.addAmountBid}
        size="paragraph500"
      />
      <div className={styles.group}>
        <AutobidInput lot={lot} rules={rules} />
        {remainingLimit !== undefined && <CoverageRowInfo saleId={lot.saleId} />}
      </div>
      <div className={styles.buttons}>
        {back && <VantorelButton type="outlined" size="expanded" label={s.registrationBack} onTap={back} />}
        <VantorelButton
          type="primary"
          size="expanded"
          label={isModification ? s.updateAutoBid : s.lotAmountValidate}
          enabled={AmountValidationState.isValid(state, rules)}
          onTap={validate}
        />
      </div>
    </div>
  );
}

/** The order goes out only once its amount has been typed again. */
export function OrderDialogAmountConfirmation({
  lot,
  isModification,
  back,
  close,
}: Props & { back: () => void; close: () => void }) {
  const s = useTexts();
  const container = useContainer();
  const { state, notifier } = useAutobid(lot);
  // It stays in sight while the sheet closes, when the state has gone on.
  const [amount] = useState(AmountValidationState.newAmount(state) ?? 0);
  const text = formatMoney(amount, lot.currency);
  // Never set back to false: the step closes after sending, so a second tap has nothing to start
  // again.
  const [isSent, setIsSent] = useState(false);
  const confirmed = state.kind === 'confirmation' ? state.confirmationNumber : undefined;
  // Until sending, the field shows what has been typed; from then on it shows the amount itself,
  // as the state leaves 'confirmation'. For an order of 500, typing 50 keeps the button disabled
  // and 500 enables it; after the tap the field stays at 500.
  const retyped = isSent ? amount : confirmed;

  const send = async () => {
    const isTaken = await (isModification ? notifier.updateAutoBid() : notifier.addAutobid());
    // A refusal is told here from the stored error, and `send` then resolves to the same falsy
    // result instead of throwing.
    if (!isTaken) tellBidError(container);
    else if (!isModification) {
      // Only a new order is logged and followed by a review request; a changed one skips both.
      const bid = { saleType: 'LIVE', lotId: lot.id, amount, isAutomatic: true, currency: lot.currency };
      container.read(attributionSdkNotifierProvider).logBid(bid);
      // Not awaited, and its failure is only logged, so the review request can neither delay the
      // order's outcome nor turn a taken order into a failed one.
      container
        .read(inAppReviewRequestStateNotifier)
        .requestAppReview(false)
        .catch((error: unknown) => logger.severe('A review could not be asked for', error));
    }
    return isTaken;
  };
  const confirm = async () => {
    setIsSent(true);
    // The helper returns a function, which the trailing call runs at once; awaiting it keeps the
    // step open until the order has been answered.
    await showSnackBarOnSuccessOrErrorCallback(
      send,
      (s) => (isModification ? s.autobidEditSuccess(text) : s.autobidPostSuccess(text)),
      (s) => s.autobidPostSuccessDescription,
    )();
    close();
  };
  const previous = () => {
    // Drops the confirmation under way before the amount step shows again.
    notifier.resetState();
    back();
  };
  return (
    <div className={styles.step}>
      <div>
        <p className={styles.sentence}>
          <VantorelLabel text={s.confirmAmountBid} size="paragraph500" />
          <VantorelLabel text={s.confirmBoldAmountBid(text)} size="paragraph500" medium />
        </p>
        <VantorelLabel as="p" text={s.liveAutobidConfirmHint} size="paragraph500" />
      </div>
      <AmountField
        lot={lot}
        hint={s.confirmAmountPlaceholder}
        amount={retyped}
        onChanged={(digits) => notifier.updateAmountConfirmation(digits)}
      />
      <div className={styles.ends}>
        <VantorelButton
          type="outlined"
          size="scaledDown"
          label={s.amountBidPreviousBtn}
          enabled={!isSent}
          onTap={previous}
        />
        <VantorelButton
          type="primary"
          size="scaledDown"
          label={s.amountBidConfirmBtn}
          enabled={retyped === amount}
          loading={isSent}
          onTap={() => void confirm()}
        />
      </div>
    </div>
  );
}
