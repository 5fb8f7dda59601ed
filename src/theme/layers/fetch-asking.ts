import { CodeNotLoaded, fetchAgain } from '#platform/on-demand';
import { NotificationSnackBar } from './snack-bar';

/** Gets the code of what the user has asked for. When it doesn't arrive they can try again, or give up. */
export async function fetchAsking<T>(load: () => Promise<T>): Promise<T | undefined> {
  for (;;) {
    try {
      return await load();
    } catch (error) {
      if (!(error instanceof CodeNotLoaded)) throw error;
      do {
        if (!(await NotificationSnackBar.askToRetry((s) => s.queryErrorNetwork))) return undefined;
      } while (!(await fetchAgain(error)));
    }
  }
}
