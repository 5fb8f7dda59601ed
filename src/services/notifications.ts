import { afterFirstScreen } from '#platform/first-screen';
import { Logger } from '#platform/log';
import { askToNotify, canNotify, pushTokenBy, type TokenOfWorker } from '#platform/notifications';
import { onDemand } from '#platform/on-demand';
import { wait } from '#platform/timer';
import { asyncProvider } from '#state/async';
import { provider } from '#state/provider';
import { firebaseSettings } from './firebase-settings';

const logger = new Logger('notifications');

const loadStandIn = onDemand(() => import('./push-stand-in'));
const loadClient = onDemand(() => import('./push-client'));

const pause = 3000;

/** By the house's stand-in in development, otherwise by Firebase; nothing when the build names neither. */
function tokenOfWorker(): TokenOfWorker | undefined {
  const standIn = import.meta.env.VITE_PUSH_STAND_IN;
  if (standIn) return async (worker) => (await loadStandIn()).pushToken(standIn, worker);
  const settings = firebaseSettings();
  return settings && (async (worker) => (await loadClient()).pushToken(settings, worker));
}

export class NotificationsService {
  /** Where the house reaches this device; absent in a browser until the user has allowed notifications. */
  token: string | undefined;

  async initialize(): Promise<void> {
    const getToken = pushTokenBy(tokenOfWorker());
    if (!getToken) return;
    try {
      await afterFirstScreen();
      if (!(await askToNotify())) return;
      this.token = await getToken().catch(async () => {
        await wait(pause);
        return getToken();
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
export const hasNotificationEnabledProvider = asyncProvider(canNotify);
