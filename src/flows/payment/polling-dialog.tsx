import { useEffect, useState } from 'react';
import { PaymentStatusStatusEnum } from '#backend/api_payment/payment';
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { useTexts } from '#l10n/s';
import { navigatorProvider, useLayer, useNavigator } from '#navigation/react';
import { BaseNotifier, notifierFamily } from '#state/notifier';
import type { Ref } from '#state/provider';
import { useWatch } from '#state/react';
import { VantorelButton } from '#theme/controls/button';
import { VantorelPopup } from '#theme/layers/popup';
import { platformProvider } from './ingenico-service';
import { PaymentNotice } from './payment-notice';

export type PaymentConfirmation = 'success' | 'failed';

type PaymentState = 'loading' | PaymentConfirmation;

const pollEvery = 3000;
/** After which a buyer may leave a payment that nobody confirms. */
const patience = 15_000;

/** Asks what has become of a payment until that is certain. */
class PaymentStateNotifier extends BaseNotifier<PaymentState> {
  constructor(
    private readonly ref: Ref,
    private readonly paymentId: string,
  ) {
    super('loading');
    const timer = setInterval(async () => {
      const status = await this.fetchPayment();
      if (status === PaymentStatusStatusEnum.PENDING || this.state !== 'loading') return;
      clearInterval(timer);
      this.state = status === PaymentStatusStatusEnum.VALID ? 'success' : 'failed';
    }, pollEvery);
    ref.onDispose(() => clearInterval(timer));
  }

  /** A status that can't be read says nothing about the payment. */
  private async fetchPayment(): Promise<PaymentStatusStatusEnum> {
    const { ref, paymentId } = this;
    try {
      const api = await ref.read(authenticatedApisProvider).paymentApi;
      return (await api.statusGet({ paymentId, platform: ref.read(platformProvider) })).data.status;
    } catch {
      return PaymentStatusStatusEnum.PENDING;
    }
  }
}

const paymentStateNotifierProvider = notifierFamily(
  (ref, paymentId: string) => new PaymentStateNotifier(ref, paymentId),
);

/** Waits with the buyer for the outcome of a payment; gives nothing when the buyer left before it was known. */
export function showPollingDialog(
  ref: Pick<Ref, 'read'>,
  paymentId: string,
): Promise<PaymentConfirmation | undefined> {
  const child = <PollingDialog paymentId={paymentId} />;
  return VantorelPopup.show(ref.read(navigatorProvider), { child, dismissible: false });
}

function PollingDialog({ paymentId }: { paymentId: string }) {
  const s = useTexts();
  const navigator = useNavigator();
  const { id } = useLayer();
  const state = useWatch(paymentStateNotifierProvider(paymentId));
  const [isSlow, setSlow] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setSlow(true), patience);
    return () => clearTimeout(timer);
  }, []);
  useEffect(() => {
    if (state === 'success') navigator.close(id, state);
  }, [state, navigator, id]);
  const text = {
    loading: s.paymentConfirmationPending,
    success: s.paymentConfirmationValid,
    failed: s.paymentConfirmationInvalid,
  }[state];
  const close = () => navigator.close(id, state === 'loading' ? undefined : state);
  return (
    <PaymentNotice text={text} isWaiting={state === 'loading'} isDone={state === 'success'}>
      {(state === 'failed' || isSlow) && (
        <VantorelButton type="primary" size="expanded" rounded label={s.close} onTap={close} />
      )}
    </PaymentNotice>
  );
}
