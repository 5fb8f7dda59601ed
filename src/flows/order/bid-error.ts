/*
 * Turns the code of a refused bid or order into a sentence and shows it as an error toast.
 * `tellBidError` reads the stored error, leaves the wording to `bidErrorMessage`, and then
 * acknowledges the error. Callers run it once their bid or order call has resolved to a falsy
 * result.
 */
import type { ApiErrors } from '#backend/api-errors';
import type { S } from '#l10n/s';
import type { Provider } from '#state/provider';
import { onlineBidErrorCodeProvider, userBidsNotifierProvider } from '#stores/bidding/user-bids';
import { NotificationSnackBar } from '#theme/layers/snack-bar';

/** Why the house refused a bid. */
export function bidErrorMessage({ messageCode, params }: ApiErrors, s: S): string {
  switch (messageCode) {
    case 'autobid.amount.exceed.allowed':
    case 'bid.amount.exceed.allowed':
      return s.onlineErrorLimitExceeded;
    case 'autobid.amount.should.be.higher':
    case 'bid.amount.should.be.higher':
      return s.onlineErrorNotEnough;
    case 'autobid.amount.wrong':
    case 'bid.amount.wrong':
      return s.onlineErrorAmount;
    case 'autobid.amount.interstep':
    case 'bid.amount.interstep':
      // A bound that the answer leaves out reads as '0'.
      return s.onlineErrorInterstep(params.get('previous') ?? '0', params.get('next') ?? '0');
    case 'lot.closed':
      return s.onlineErrorClosedLot;
    case 'error.already.winning':
      return s.onlineErrorAlreadyWinning;
    case 'error.autobid.not.exist':
      return s.onlineErrorAutoNotExists;
    default:
      return s.queryErrorUnknown;
  }
}

/** Says why the last bid or order failed, once, wherever the user is by now. */
export function tellBidError(ref: { read<T>(provider: Provider<T>): T }) {
  const error = ref.read(onlineBidErrorCodeProvider);
  // With no error stored there is nothing to show and nothing to acknowledge.
  if (!error) return;
  NotificationSnackBar.showAsToast((s) => s.warning, 'error', {
    leftIcon: 'warning',
    isOutcome: true,
    bodyMessage: (s) => bidErrorMessage(error, s),
  });
  // The toast keeps its own `error` in the closure, so acknowledging here does not take its text
  // away.
  ref.read(userBidsNotifierProvider.notifier).ackBidError();
}
