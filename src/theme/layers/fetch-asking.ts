import type { S } from '#l10n/s';
import { CodeNotLoaded, fetchAgain } from '#platform/on-demand';
import { NotificationSnackBar } from './snack-bar';

/** Gets the code of what the user has asked for. When it doesn't arrive they can try again, or give up. */
export async function fetchAsking<T>(load: () => Promise<T>): Promise<T | undefined> {
  for (;;) {
    try {
      return await load();
    } catch (error) {
      if (!(error instanceof CodeNotLoaded)) throw error;
      // Only a second try tells a piece that the host no longer has from a missing network.
      let reason = (s: S) => s.genericError;
      do {
        if (!(await NotificationSnackBar.askToRetry(reason))) return undefined;
        reason = (s) => s.queryErrorNetwork;
      } while (!(await fetchAgain(error)));
    }
  }
}
