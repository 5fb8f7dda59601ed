import { useEffect, useEffectEvent } from 'react';
import { Logger } from '#platform/log';
import { useWatch } from '#state/react';
import { type CardReference, isDeclined } from './ingenico-service';
import type { Purchase } from './kept-payment';
import { type Paid, type Payer, type PaymentProgress, paymentFor } from './payment-flow';

const logger = new Logger('payment');

export interface Paying {
  purchase: Purchase;
  /** Called once, when it is paid. */
  onPaid: (paid: Paid) => void;
  /** Called when nothing was charged, because the limit was no longer what the buyer had seen. */
  onOutdated?: () => void;
}

export interface PaymentInHand {
  progress: PaymentProgress;
  pay: (card: CardReference) => Promise<void>;
  /** Brings the form back while an earlier payment is open. */
  tryAgain: () => void;
}

/** How the payment stands, and the functions that pay. For whoever offers the cards, as long as they do. */
export function usePayment({ purchase, onPaid, onOutdated }: Paying): PaymentInHand {
  const payment = paymentFor(purchase);
  const progress = useWatch(payment);
  // Another one when the user has signed out and in again, perhaps in another tab.
  const notifier = useWatch(payment.notifier);
  const tell = useEffectEvent<Payer>((outcome) => {
    if (outcome.kind === 'paid') onPaid(outcome);
    else if (outcome.kind === 'outdated') onOutdated?.();
  });
  useEffect(() => notifier.attend((outcome) => tell(outcome)), [notifier]);
  const pay = async (card: CardReference) => {
    try {
      await notifier.pay(purchase, card);
    } catch (error) {
      logger.severe('A payment failed', error);
      // Who has signed in since has paid nothing.
      if (!notifier.mounted) return;
      notifier.tellFailure(isDeclined(error) ? 'paymentConfirmationInvalid' : 'queryErrorUnknown');
    }
  };
  return { progress, pay, tryAgain: () => notifier.tryAgain() };
}
