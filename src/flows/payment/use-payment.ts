import { isRefusal } from '#platform/http';
import { Logger } from '#platform/log';
import { useContainer, useWatch } from '#state/react';
import { showSnackBarError } from '#theme/layers/snack-bar';
import type { CardReference } from './ingenico-service';
import { type Paid, type PaymentProgress, type Purchase, paymentFor } from './payment-flow';

const logger = new Logger('payment');

export interface Paying {
  purchase: Purchase;
  /** Called once, when it is paid. */
  onPaid: (paid: Paid) => void;
  successMessage?: string;
}

/** How the payment stands, and the function that pays: it tells whether it did. */
export function usePayment({
  purchase,
  onPaid,
}: Paying): [PaymentProgress, (card: CardReference) => Promise<boolean>] {
  const container = useContainer();
  const payment = paymentFor(purchase);
  const pay = async (card: CardReference) => {
    try {
      const paid = await container.read(payment.notifier).pay(purchase, card);
      if (paid) onPaid(paid);
      return paid !== undefined;
    } catch (error) {
      logger.severe('A payment failed', error);
      showSnackBarError((s) => (isRefusal(error) ? s.paymentConfirmationInvalid : s.queryErrorUnknown));
      return false;
    }
  };
  return [useWatch(payment), pay];
}
