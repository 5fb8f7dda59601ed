/*
 * Keeps the buyer in a popup until a payment is settled. The popup cannot be dismissed, so it ends
 * in one of two ways: by itself on success, or through a button that appears once the payment has
 * failed or the patience has run out. Either way the result goes to the navigator under the
 * layer's own id.
 */
import { useEffect, useState } from 'react';
import { useTexts } from '#l10n/s';
import { navigatorProvider, useLayer, useNavigator } from '#navigation/react';
import type { Access } from '#state/provider';
import { useWatch } from '#state/react';
import { VantorelButton } from '#theme/controls/button';
import { VantorelPopup } from '#theme/layers/popup';
import type { Payment } from './kept-payment';
import { PaymentNotice } from './payment-notice';
import { type PaymentConfirmation, paymentStateOf } from './payment-state';

/** After which a buyer may leave a payment that nobody confirms, in milliseconds. */
const patience = 15_000;

/** Waits with the buyer for the outcome of a payment; gives nothing when the buyer left before it was known. */
export function showPollingDialog(ref: Access, payment: Payment): Promise<PaymentConfirmation | undefined> {
  return VantorelPopup.show(ref.read(navigatorProvider), {
    label: (s) => s.creditCardTitle,
    child: <PollingDialog payment={payment} />,
    dismissible: false,
  });
}

function PollingDialog({ payment }: { payment: Payment }) {
  const s = useTexts();
  const navigator = useNavigator();
  const { id } = useLayer();
  const state = useWatch(paymentStateOf(payment));
  const [isSlow, setSlow] = useState(false);
  useEffect(() => {
    // Runs from the opening of the popup and is not restarted by a change of state; the cleanup
    // keeps it from firing after the popup has gone.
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
  // Leaving while the state is still 'loading' gives undefined, which tells the caller that the
  // outcome is unknown, not that the payment failed.
  const close = () => navigator.close(id, state === 'loading' ? undefined : state);
  return (
    <PaymentNotice text={text} isWaiting={state === 'loading'} isDone={state === 'success'}>
      {(state === 'failed' || isSlow) && (
        <VantorelButton type="primary" size="expanded" rounded label={s.close} onTap={close} />
      )}
    </PaymentNotice>
  );
}
