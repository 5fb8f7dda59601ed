import { wait } from '#platform/timer';
import { BaseNotifier, notifierProvider } from '#state/notifier';
import type { Ref } from '#state/provider';
import { patience } from '../patience';

/** What to wait for before asking for the alerts: the house's list can lag behind a change that it has taken. */
export const alertsSettledProvider = notifierProvider(
  () => new BaseNotifier<Promise<unknown>>(Promise.resolve()),
  { keepAlive: true },
);

export const noteAlertChange = (ref: Ref) => {
  ref.read(alertsSettledProvider.notifier).state = wait(patience);
};
