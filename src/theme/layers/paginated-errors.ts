import { GenericErrorReason, type Paginated } from '#state/paginated';
import { showSnackBarError } from './snack-bar';

let takeOff = () => {};

/**
 * For whoever listens to a paged list: announces that a further page did not come, with a retry, and takes that
 * away once the list goes on. A failed first page is the screen's own matter. Tells whether it announced one.
 */
export function paginatedErrorListenerCallback<T, E>(
  list: Paginated<T, E>,
  retry: (isReset: boolean) => unknown,
): boolean {
  if (list.kind !== 'loadingMoreFailed' || list.error === GenericErrorReason.noData) {
    takeOff();
    return false;
  }
  const isOffline = list.error === GenericErrorReason.netwokError;
  takeOff = showSnackBarError((s) => (isOffline ? s.queryErrorNetwork : s.queryErrorUnknown), {
    ctaCallBack: () => void retry(list.isReset),
  });
  return true;
}
