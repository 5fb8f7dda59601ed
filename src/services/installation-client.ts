/*
 * Reads the installation's id from Firebase, on the app that firebaseApp shares or starts.
 */
import { getId, getInstallations } from 'firebase/installations';
import { firebaseApp } from './firebase';
import type { FirebaseSettings } from './firebase-settings';

export const readInstallationId = (settings: FirebaseSettings): Promise<string> =>
  getId(getInstallations(firebaseApp(settings)));
