/*
 * Sells a higher bidding limit in a bottom sheet with two steps: the amount of the deposit, then
 * the card. The dialog holds what was typed and the limit it was confirmed against, and builds
 * from them the purchase that both the payment hook and the card step receive. Before the steps
 * come the cases that replace them: a payment under way, a merchant still loading or failed, and a
 * sale without one. A payment that finds the limit outdated leads back to the amount.
 */
import { useEffect, useState } from 'react';
import type { Behind } from '#domain/doors';
import {
  digitsOfAmount,
  formatMoney,
  getCurrencySymbol,
  thousandsSeparatorInputFormatter,
} from '#l10n/money';
import { useTexts } from '#l10n/s';
import { navigatorProvider, useLayer, useNavigator } from '#navigation/react';
import { dataOf } from '#state/async';
import { FormValue } from '#state/form-value';
import { useContainer, useListen, useWatch } from '#state/react';
import { getSaleRegistrationProvider, registrationsProvider } from '#stores/bidding/registrations';
import { isCoverageActiveProvider, remainingLimitProvider } from '#stores/bidding/remaining-limit';
import { VantorelLabel } from '#theme/basics/label';
import { colors } from '#theme/colors';
import { VantorelButton } from '#theme/controls/button';
import { StringFormField } from '#theme/controls/string-form-field';
import { VantorelBottomSheet } from '#theme/layers/bottom-sheet';
import { ErrorLayout } from '#theme/pages/error-layout';
import { VantorelInfoSection } from '#theme/pages/info-section';
import { VantorelStepper } from '#theme/pages/stepper';
import { AuctioneerContact } from '../payment/auctioneer-contact';
import { ingenicoPspidProvider } from '../payment/ingenico-service';
import { ListCardLayout } from '../payment/list-card-layout';
import type { Paid } from '../payment/payment-flow';
import { isUnderWay, PaymentUnderWay } from '../payment/payment-notice';
import { raised, showRaisedLimit } from '../payment/raised-limit';
import { usePayment } from '../payment/use-payment';
import { StepLoader } from '../step-layout';
import styles from './registration.module.css';

export const openCoverage: Behind<'raiseLimit'> = async (ref, saleId) => {
  await VantorelBottomSheet.show(ref.read(navigatorProvider), {
    title: (s) => s.myCoverageAugment,
    builder: () => <CoverageDialog saleId={saleId} />,
    maxHeight: '90dvh',
  });
};

/** Buys a higher limit with a deposit, where the sale takes payments. */
function CoverageDialog({ saleId }: { saleId: number }) {
  const s = useTexts();
  const container = useContainer();
  const navigator = useNavigator();
  const { id } = useLayer();
  const merchant = useWatch(ingenicoPspidProvider(saleId));
  const [typed, setTyped] = useState('');
  // Number makes 0 of an empty string of digits; with 0 raised adds nothing, so the amount cannot
  // be confirmed.
  const amount = Number(digitsOfAmount(typed));
  // Stays undefined until an amount is confirmed. It is a copy of what the buyer saw at that
  // moment and does not follow later bids, which is what lets a payment be recognised as outdated.
  const [limit, setLimit] = useState<number>();
  const purchase = { kind: 'raise', saleId, amount, limit } as const;
  const [isPaid, setPaid] = useState(false);
  const finish = (paid: Paid) => {
    setPaid(true);
    navigator.close(id);
    showRaisedLimit(paid);
  };
  // Used here and not just in the card step, so that a payment left open earlier is shown as soon
  // as the sheet opens and its outcome still reaches finish.
  const payment = usePayment({ purchase, onPaid: finish });
  // No form comes back while the sheet leaves.
  const progress = isPaid ? 'paid' : payment.progress;
  // The auctioneer has lifted the limit: a deposit would buy nothing.
  useListen(isCoverageActiveProvider(saleId), (isLimited) => {
    // A sheet that shows a payment under way stays open, or the buyer would lose sight of its
    // outcome.
    if (!isLimited && !isUnderWay(progress)) navigator.close(id);
  });
  // Bids may have used the limit up since it was last read.
  useEffect(() => container.invalidate(registrationsProvider), [container]);

  // It may be for another amount than what would be typed in now.
  if (isUnderWay(progress)) {
    // The early returns begin below the last hook, since React needs the same hooks in the same
    // order on each render.
    return <PaymentUnderWay progress={progress} purpose={purchase} tryAgain={payment.tryAgain} />;
  }
  if (merchant.kind === 'loading') return <StepLoader />;
  // Looks for the key and not for a defined value, because undefined is a proper answer here: it
  // means that the sale has no merchant. What is left without a value is a failed read, which can
  // be retried.
  if (!('value' in merchant)) {
    return <ErrorLayout onRetry={() => container.invalidate(ingenicoPspidProvider(saleId))} />;
  }
  if (merchant.value === undefined) {
    return (
      <div className={styles.body}>
        <VantorelInfoSection text={s.coverageNoIngenico} />
        <AuctioneerContact saleId={saleId} />
      </div>
    );
  }
  return (
    <VantorelStepper
      showProgress
      initialStep={0}
      steps={[
        ({ next }) => (
          <Amount
            key="amount"
            saleId={saleId}
            typed={typed}
            amount={amount}
            onTyped={setTyped}
            onConfirm={(limit) => {
              // Keeps the limit that the amount step displayed, so that the purchase in the next
              // step carries the figure the buyer agreed to.
              setLimit(limit);
              next();
            }}
          />
        ),
        ({ back }) => (
          <ListCardLayout
            key="payment"
            purchase={purchase}
            purpose={s.cardAugmentCoverage(formatMoney(amount))}
            onPaid={finish}
            onOutdated={back}
          />
        ),
      ]}
    />
  );
}

/**
 * The text and the amount belong to the dialog, not to this step, so they are still there when an
 * outdated payment leads back to it.
 */
interface AmountProps {
  saleId: number;
  typed: string;
  amount: number;
  onTyped: (text: string) => void;
  /** With the limit that the amount comes on top of. */
  onConfirm: (limit: number) => void;
}

function Amount({ saleId, typed, amount, onTyped, onConfirm }: AmountProps) {
  const s = useTexts();
  // Without a registration or a coverage the percentage is 0, at which raised adds nothing and the
  // button stays disabled.
  const percentage = Math.trunc(dataOf(useWatch(getSaleRegistrationProvider(saleId)))?.coverage ?? 0);
  const limit = useWatch(remainingLimitProvider(saleId)) ?? 0;
  // At 20 % and a limit of -300, a deposit of 50 adds 250: next is -50, the text turns to the
  // error and the button is disabled. A deposit of 100 adds 500: next is 200 and can be confirmed.
  const { next, isEnough } = raised(limit, amount, percentage);
  return (
    <div className={styles.body}>
      <VantorelInfoSection text={s.myCoverageDescription(percentage)} />
      <StringFormField
        value={FormValue.valid(typed)}
        label={s.registerSaleDepositDialogDeposit}
        suffixIcon={<VantorelLabel text={getCurrencySymbol()} size="paragraph500" />}
        keyboardType="number"
        textInputAction="done"
        inputFormatters={[thousandsSeparatorInputFormatter]}
        autofocus
        onChanged={onTyped}
      />
      {limit < 0 ? (
        <VantorelLabel
          as="p"
          text={
            next < 0
              ? s.negativeRemainingLimitInsufficientDeposit
              : s.negativeRemainingLimitOvercome(formatMoney(next))
          }
          size="paragraph500"
          medium
          color={next < 0 ? colors.textError : colors.success}
        />
      ) : (
        <div className={styles.future}>
          <VantorelLabel text={s.coverageDialogFutureCoverage} size="paragraph500" />
          <VantorelLabel text={formatMoney(next)} size="paragraph500" medium />
        </div>
      )}
      <VantorelButton
        type="primary"
        size="expanded"
        rounded
        label={s.confirm}
        enabled={isEnough}
        onTap={() => onConfirm(limit)}
      />
    </div>
  );
}
