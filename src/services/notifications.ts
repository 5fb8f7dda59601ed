import { afterFirstScreen } from '#platform/first-screen';
import { Logger } from '#platform/log';
import { askToNotify, canNotify, startNotificationWorker } from '#platform/notifications';
import { onDemand } from '#platform/on-demand';
import { asyncProvider } from '#state/async';
import { provider } from '#state/provider';
import { firebaseSettings } from './firebase-settings';

const logger = new Logger('notifications');

const loadStandIn = onDemand(() => import('./push-stand-in'));
const loadClient = onDemand(() => import('./push-client'));

const pause = 3000;

async function getPushToken(worker: ServiceWorkerRegistration): Promise<string> {
  const standIn = import.meta.env.VITE_PUSH_STAND_IN;
  if (standIn) return (await loadStandIn()).pushToken(standIn, worker);
  return (await loadClient()).pushToken(firebaseSettings()!, worker);
}

export class NotificationsService {
  /** Where the house reaches this device; absent until the user has allowed notifications. */
  token: string | undefined;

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
      logger.severe('This device cannot be reached by notices', error);
    }
  }
}

export const notificationsServiceProvider = provider(() => new NotificationsService(), {
  keepAlive: true,
  same: Object.is,
});

/** Looks, but doesn't ask. */
export const hasNotificationEnabledProvider = asyncProvider(async () => canNotify());
