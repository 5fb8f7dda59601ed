import { NotificationSnackBar } from '#theme/layers/snack-bar';
import type { Paid } from './payment-flow';

/** What a deposit makes of a limit, which bids can have brought below 0. The house asks for a share of what is bid. */
export function raised(limit: number, deposit: number, percentage: number) {
  const added = percentage > 0 ? Math.trunc((deposit * 100) / percentage) : 0;
  const next = limit + added;
  return { next, isEnough: added >= 1 && next >= 1 };
}

/** Tells that more can be bid in a sale, and how much if the house has said it. */
export function showRaisedLimit({ standing }: Paid) {
  NotificationSnackBar.showAsToast((s) => s.coverageNotificationSuccessTitle, 'success', {
    bodyMessage:
      standing === undefined ? undefined : (s) => s.coverageNotificationSuccessBody(String(standing)),
  });
}
