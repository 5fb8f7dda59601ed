/*
 * Draws the field for an autobid's highest amount, with the reason below it when the amount breaks
 * a rule. The amount lives in the lot's autobid state and not in the field: typing sends bare
 * digits to the notifier, and the new state comes back formatted. AmountField knows nothing of
 * that state, so it can serve another form that supplies an amount and a callback.
 */
import type { LotContext } from '#domain/lot-context';
import {
  digitsOfAmount,
  formatMoney,
  formatNumber,
  getCurrencySymbol,
  thousandsSeparatorInputFormatter,
} from '#l10n/money';
import { type S, useTexts } from '#l10n/s';
import { FormValue } from '#state/form-value';
import {
  type AmountRules,
  type AmountValidationErrorType,
  AmountValidationState,
} from '#stores/bidding/autobid-amount';
import { IconLabel } from '#theme/basics/icon-label';
import { VantorelLabel } from '#theme/basics/label';
import { colors } from '#theme/colors';
import { StringFormField } from '#theme/controls/string-form-field';
import { useAutobid } from './autobid';
import styles from './order.module.css';

interface FieldProps {
  lot: LotContext;
  hint: string;
  /**
   * Undefined leaves the field empty, whereas 0 would be shown as a number.
   */
  amount: number | undefined;
  hasError?: boolean;
  /**
   * Receives the digits taken out of the text, without the separators that the formatter puts in
   * while typing.
   */
  onChanged: (digits: string) => void;
}

/** Shows the very amount that the state holds, in the lot's currency. */
export function AmountField({ lot, hint, amount, hasError = false, onChanged }: FieldProps) {
  return (
    <StringFormField
      value={amount === undefined ? FormValue.empty : FormValue.valid(formatNumber(amount))}
      hint={hint}
      keyboardType="number"
      textInputAction="done"
      autofillHints={['transactionAmount']}
      inputFormatters={[thousandsSeparatorInputFormatter]}
      hasError={hasError}
      suffixIcon={
        <VantorelLabel
          text={getCurrencySymbol(lot.currency)}
          size="paragraph500"
          color={hasError ? colors.warning : undefined}
        />
      }
      onChanged={(text) => onChanged(digitsOfAmount(text))}
    />
  );
}

/**
 * There is no default case, so a new kind of error needs its own case here or it would have no
 * message. The minimum is the one limit that is named, in the lot's currency.
 */
function messageOf(error: AmountValidationErrorType, { minAmount }: AmountRules, lot: LotContext, s: S) {
  switch (error) {
    case 'overCoverage':
      return s.overYourCoverage;
    case 'underMinAmount':
      return s.autobidUnderAmountErrorLabel(formatMoney(minAmount, lot.currency));
    case 'invalidIncrement':
      return s.autobidInvalidAmountErrorLabel;
  }
}

/** Where the user types up to what amount to bid. */
export function AutobidInput({ lot, rules }: { lot: LotContext; rules: AmountRules }) {
  const s = useTexts();
  const { state, notifier } = useAutobid(lot);
  // Despite its name isError gives the error itself, or undefined when the amount is fine. The
  // same value colours the field and picks the message.
  const error = AmountValidationState.isError(state, rules);
  // The status element stays in place while it is empty, since screen readers announce changes
  // reliably in a live region that was there before its text.
  return (
    <div className={styles.group}>
      <AmountField
        lot={lot}
        hint={s.maxAmount}
        amount={AmountValidationState.newAmount(state)}
        hasError={error !== undefined}
        onChanged={(digits) => notifier.updateAmount(digits)}
      />
      <div role="status">
        {error && (
          <IconLabel
            leadingIcon="warning"
            iconSize={5}
            label={messageOf(error, rules, lot, s)}
            labelSize="paragraph500"
            color={colors.warning}
          />
        )}
      </div>
    </div>
  );
}
