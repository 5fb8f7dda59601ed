import { getMessaging, getToken } from 'firebase/messaging';
import { firebaseApp } from './firebase';
import type { FirebaseSettings } from './firebase-settings';

/** The address at the push service under which the house reaches this device. */
export const pushToken = (settings: FirebaseSettings, worker: ServiceWorkerRegistration): Promise<string> =>
  getToken(getMessaging(firebaseApp(settings)), {
    vapidKey: settings.vapidKey,
    serviceWorkerRegistration: worker,
  });
