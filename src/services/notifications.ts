import { afterFirstScreen } from '#platform/first-screen';
import { askToNotify, canNotify, startNotificationWorker } from '#platform/notifications';
import { asyncProvider } from '#state/async';
import { provider } from '#state/provider';
import { firebaseSettings } from './firebase-settings';
import { type ErrorMonitoringService, errorMonitoringServiceProvider } from './monitoring';

const pause = 3000;

async function getPushToken(worker: ServiceWorkerRegistration): Promise<string> {
  const standIn = import.meta.env.VITE_PUSH_STAND_IN;
  if (standIn) return (await import('./push-stand-in')).pushToken(standIn, worker);
  return (await import('./push-client')).pushToken(firebaseSettings()!, worker);
}

export class NotificationsService {
  /** Where the house reaches this device; absent until the user has allowed notifications. */
  token: string | undefined;

  constructor(private readonly monitoring: ErrorMonitoringService) {}

  async initialize(): Promise<void> {
    if (!import.meta.env.VITE_PUSH_STAND_IN && !firebaseSettings()) return;
    try {
      await afterFirstScreen();
      if (!(await askToNotify())) return;
      const worker = await startNotificationWorker();
      this.token = await getPushToken(worker).catch(async () => {
        await new Promise((resolve) => setTimeout(resolve, pause));
        return getPushToken(worker);
      });
    } catch (error) {
      void this.monitoring.captureException(error);
    }
  }
}

export const notificationsServiceProvider = provider(
  (ref) => new NotificationsService(ref.watch(errorMonitoringServiceProvider)),
  { keepAlive: true, same: Object.is },
);

/** Looks, but doesn't ask. */
export const hasNotificationEnabledProvider = asyncProvider(async () => canNotify());
