import { NotificationSnackBar } from '#theme/layers/snack-bar';
import type { Paid } from './payment-flow';

/** Tells that more can be bid in a sale, and how much if the house has said it. */
export function showRaisedLimit({ standing }: Paid) {
  NotificationSnackBar.showAsToast((s) => s.coverageNotificationSuccessTitle, 'success', {
    bodyMessage:
      standing === undefined ? undefined : (s) => s.coverageNotificationSuccessBody(String(standing)),
  });
}
