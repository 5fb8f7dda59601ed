import { useEffect, useEffectEvent, useState } from 'react';
import { authUserIdProvider } from '#backend/session';
import { openDoor } from '#domain/doors';
import { useTexts } from '#l10n/s';
import { navigatorProvider, useNavigator, useParams } from '#navigation/react';
import type { Container } from '#state/provider';
import { useContainer, useWatch } from '#state/react';
import { VantorelButton } from '#theme/controls/button';
import { resumeSteps } from '../resume-steps';
import { StepLoader } from '../step-layout';
import { keptPayment, type Payment, type Purchase } from './kept-payment';
import { paymentFor } from './payment-flow';
import { PaymentNotice, PaymentUnderWay } from './payment-notice';
import styles from './payment-return-page.module.css';
import { showRaisedLimit } from './raised-limit';

/** Where the bank's page leads back to: tells what came of the payment, and goes on where the buyer was. */
export function PaymentReturnPage() {
  const container = useContainer();
  const navigator = useNavigator();
  const { paymentId } = useParams('PaymentReturnPage');
  const [payment, setPayment] = useState<Payment>();
  const read = useEffectEvent(async () => {
    const last = await keptPayment.read(container.read(authUserIdProvider));
    if (last) setPayment(last);
    else await navigator.open('/sales');
  });
  useEffect(() => void read(), []);
  if (!payment) return <StepLoader />;
  return (
    <div className={styles.page}>
      {paymentId ? <Outcome payment={{ ...payment, paymentId }} /> : <Lost payment={payment} />}
    </div>
  );
}

function Outcome({ payment }: { payment: Payment }) {
  const container = useContainer();
  const flow = paymentFor(payment.purchase);
  const progress = useWatch(flow);
  const finish = useEffectEvent(async () => {
    const paid = await container.read(flow.notifier).confirm(payment);
    await goOn(container, payment);
    if (payment.purchase.kind === 'raise' && paid) showRaisedLimit(paid);
    else await reopen(container, payment.purchase);
  });
  useEffect(() => void finish(), []);
  return progress === 'paid' || progress === 'unknown' ? (
    <PaymentUnderWay progress={progress} />
  ) : (
    <StepLoader />
  );
}

/** The bank doesn't say which payment it was. */
function Lost({ payment }: { payment: Payment }) {
  const s = useTexts();
  const container = useContainer();
  const close = async () => {
    await goOn(container, payment);
    await reopen(container, payment.purchase);
  };
  return (
    <PaymentNotice text={s.paymentConfirmationInvalid} isWaiting={false} isDone={false}>
      <VantorelButton type="primary" size="expanded" rounded label={s.close} onTap={() => void close()} />
    </PaymentNotice>
  );
}

async function goOn(ref: Container, { place }: Payment) {
  await keptPayment.forget();
  await ref.read(navigatorProvider).open(place);
}

/** Shows again what the buyer was paying for, at what is now missing. Without it they are back all the same. */
const reopen = async (ref: Container, purchase: Purchase) => {
  const { kind, saleId } = purchase;
  await (kind === 'raise' ? openDoor(ref, 'raiseLimit', saleId) : resumeSteps(ref, purchase)).catch(() => {});
};
