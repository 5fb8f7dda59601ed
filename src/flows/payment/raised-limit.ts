import { dataOf } from '#state/async';
import type { Provider } from '#state/provider';
import { getSaleRegistrationProvider } from '#stores/bidding/registrations';
import { NotificationSnackBar } from '#theme/layers/snack-bar';
import type { Paid } from './payment-flow';

/** Tells that more can be bid in a sale, and how much once the house says it. */
export function showRaisedLimit(
  ref: { read<T>(provider: Provider<T>): T },
  saleId: number,
  { isShown }: Paid,
) {
  const limit = dataOf(ref.read(getSaleRegistrationProvider(saleId)))?.remainingLimit;
  NotificationSnackBar.showAsToast((s) => s.coverageNotificationSuccessTitle, 'success', {
    bodyMessage:
      isShown && limit !== undefined ? (s) => s.coverageNotificationSuccessBody(String(limit)) : undefined,
  });
}
