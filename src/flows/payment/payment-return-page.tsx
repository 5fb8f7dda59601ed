import { useEffect, useEffectEvent, useState } from 'react';
import { authUserIdProvider } from '#backend/session';
import { openDoor } from '#domain/doors';
import { useTexts } from '#l10n/s';
import { useLayer, useNavigator, useParams } from '#navigation/react';
import type { Container } from '#state/provider';
import { useContainer, useWatch } from '#state/react';
import { VantorelButton } from '#theme/controls/button';
import { resumeSteps } from '../resume-steps';
import { StepLoader } from '../step-layout';
import { keptPayments, type Payment, type Purchase } from './kept-payment';
import { type PaymentOutcome, paymentFor } from './payment-flow';
import { isUnderWay, PaymentUnderWay } from './payment-notice';
import styles from './payment-return-page.module.css';
import { showRaisedLimit } from './raised-limit';

/** Where the bank's page leads back to: tells what came of the payment, and goes on where the buyer was. */
export function PaymentReturnPage() {
  const container = useContainer();
  const navigator = useNavigator();
  const { paymentId } = useParams('PaymentReturnPage');
  const [payment, setPayment] = useState<Payment>();
  const read = useEffectEvent(async () => {
    const kept = await keptPayments.of(container.read(authUserIdProvider));
    // A bank that doesn't say which payment it was can have taken it all the same.
    const named = kept.find((payment) => payment.paymentId && payment.paymentId === paymentId);
    const one = named ?? kept.find(({ isAtBank }) => isAtBank) ?? (paymentId ? undefined : kept[0]);
    // What the bank calls it counts, but only for one that it has seen: the address may be that of an earlier return.
    if (one) setPayment(one.isAtBank ? { ...one, paymentId: paymentId || one.paymentId } : one);
    else await navigator.open('/sales');
  });
  useEffect(() => void read(), []);
  return payment ? <Outcome payment={payment} /> : <StepLoader />;
}

function Outcome({ payment }: { payment: Payment }) {
  const s = useTexts();
  const container = useContainer();
  const navigator = useNavigator();
  const { id } = useLayer();
  const { place, purchase } = payment;
  const flow = paymentFor(purchase);
  const progress = useWatch(flow);
  const goOn = async (outcome: PaymentOutcome) => {
    const isWaiting = navigator.top?.id === id;
    if (isWaiting) await navigator.open(place);
    if (purchase.kind === 'raise' && outcome.kind === 'paid') showRaisedLimit(outcome);
    else if (isWaiting) await reopen(container, purchase);
  };
  const confirm = useEffectEvent(() => {
    const notifier = container.read(flow.notifier);
    const leave = notifier.attend((outcome) => void goOn(outcome));
    void notifier.confirm(payment);
    return leave;
  });
  useEffect(() => confirm(), []);
  if (!isUnderWay(progress)) return <StepLoader />;
  return (
    <div className={styles.page}>
      <PaymentUnderWay progress={progress} purpose={purchase}>
        <VantorelButton
          type="primary"
          size="expanded"
          rounded
          label={s.close}
          onTap={() => void navigator.open(place)}
        />
      </PaymentUnderWay>
    </div>
  );
}

/** Shows again what the buyer was paying for, at what is now missing. Without it they are back all the same. */
const reopen = async (ref: Container, purchase: Purchase) => {
  const { kind, saleId } = purchase;
  await (kind === 'raise'
    ? openDoor(ref, 'raiseLimit', saleId)
    : resumeSteps(ref, { ...purchase, kind })
  ).catch(() => {});
};
