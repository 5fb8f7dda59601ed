/*
 * Two steps that set how far the house bids for the user on a timed lot: one takes the amount, the
 * other confirms it and sends the order. They share the lot's autobid state through `useAutobid`,
 * and the first step moves it to confirmation before handing over. Nothing is typed a second time
 * here. A taken order closes the sheet, while a refused one leads back to the amount step with the
 * state reset.
 */
import { useState } from 'react';
import type { LotContext } from '#domain/lot-context';
import { formatMoney } from '#l10n/money';
import { useTexts } from '#l10n/s';
import { CoverageRowInfo } from '#lots/sales/coverage-row-info';
import { onlineLotKey } from '#lots/tiles/online-lot-key';
import { useContainer, useWatch } from '#state/react';
import { AmountValidationState } from '#stores/bidding/autobid-amount';
import { activeAutobidProvider, onlineLotBidInfoProvider } from '#stores/bidding/online-lot';
import { remainingLimitProvider } from '#stores/bidding/remaining-limit';
import { IconLabel } from '#theme/basics/icon-label';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelButton } from '#theme/controls/button';
import { showSnackBarOnSuccess } from '#theme/layers/snack-bar';
import { useAutobid } from './autobid';
import { AutobidInput } from './autobid-input';
import { tellBidError } from './bid-error';
import styles from './order.module.css';

/** Up to what amount the house bids for the user on a timed lot. */
export function AddOnlineAutobidContent({ lot, next }: { lot: LotContext; next: () => void }) {
  const s = useTexts();
  const { state, notifier } = useAutobid(lot);
  const key = onlineLotKey.fromContext(lot);
  const { currentAmount, nextAmount, isWinner } = useWatch(onlineLotBidInfoProvider(key));
  const order = useWatch(activeAutobidProvider(key));
  const remainingLimit = useWatch(remainingLimitProvider(lot.saleId));
  // An active order comes first, then the current amount if the user is winning, then 0. With an
  // order of 300 and a current amount of 200 the bound is 300; without an order it is 200 for the
  // winner and 0 for anybody else.
  const bound = order ?? (isWinner ? currentAmount : 0);
  // The least amount is the lot's next one, so it moves up as bids come in while the step is open.
  // The field and the button judge by these same rules.
  const rules = { checkMultipleOf10: false, minAmount: nextAmount, remainingLimit, bound };
  const confirm = () => {
    // The state has to hold the confirmed amount before the next step mounts and reads it.
    notifier.confirmationNumberState();
    next();
  };
  return (
    <div className={styles.step}>
      <div>
        {order !== undefined && (
          <VantorelLabel
            as="p"
            text={s.userAutoBidDescription(formatMoney(order, lot.currency))}
            size="paragraph500"
          />
        )}
        <VantorelLabel as="p" text={s.addAmountBid} size="paragraph500" />
        {currentAmount > 0 && (
          <VantorelLabel
            as="p"
            text={`${s.liveSaleOngoing}: ${formatMoney(currentAmount, lot.currency)}`}
            size="paragraph500"
          />
        )}
      </div>
      <AutobidInput lot={lot} rules={rules} />
      {remainingLimit !== undefined && <CoverageRowInfo saleId={lot.saleId} />}
      <VantorelButton
        type="primary"
        size="expanded"
        label={s.confirm}
        enabled={AmountValidationState.isValid(state, rules)}
        onTap={confirm}
      />
    </div>
  );
}

interface ConfirmProps {
  lot: LotContext;
  isModification: boolean;
  back: () => void;
  close: () => void;
}

/** The last word before it binds. */
export function ConfirmAddOnlineAutobidContent({ lot, isModification, back, close }: ConfirmProps) {
  const s = useTexts();
  const container = useContainer();
  const { state, notifier } = useAutobid(lot);
  // It stays in sight while the sheet closes, when the state has gone on.
  const [amount] = useState(AmountValidationState.newAmount(state) ?? 0);
  const text = formatMoney(amount, lot.currency);
  // Taken from the shared state, not from a flag of this component, so both buttons are released
  // as soon as the state leaves 'loading'.
  const isSending = state.kind === 'loading';
  // Serves the back button and a refused order alike. The reset comes first, so that the amount
  // step does not start from a confirmation or a finished sending.
  const backToAmount = () => {
    notifier.resetState();
    back();
  };
  const confirm = async () => {
    // An existing order is updated and a new one added; either call resolves to a truthy value
    // only when the order was taken.
    if (await (isModification ? notifier.updateAutoBid() : notifier.addAutobid())) {
      showSnackBarOnSuccess(
        (s) => s.orderOf(text),
        (s) => s.onlineAutobidDepositDialogSuccess,
      );
      close();
    } else {
      // The reason is shown before the step changes, and the user can then enter another amount.
      tellBidError(container);
      backToAmount();
    }
  };
  return (
    <div className={styles.step}>
      <VantorelLabel as="p" text={s.onlIneAutobidDialogConfirm(text)} size="paragraph500" />
      <IconLabel
        leadingIcon="information"
        iconSize={5}
        label={s.onlineAutobidDialogConfirmHint}
        labelSize="paragraph500"
      />
      <div className={styles.buttons}>
        <VantorelButton
          type="outlined"
          size="expanded"
          label={s.registrationBack}
          enabled={!isSending}
          onTap={backToAmount}
        />
        <VantorelButton
          type="primary"
          size="expanded"
          label={s.confirm}
          loading={isSending}
          onTap={() => void confirm()}
        />
      </div>
    </div>
  );
}
