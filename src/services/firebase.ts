/*
 * Gives the Firebase app that already runs, or starts one from the settings.
 */
import { type FirebaseApp, getApps, initializeApp } from 'firebase/app';
import type { FirebaseSettings } from './firebase-settings';

export const firebaseApp = (settings: FirebaseSettings): FirebaseApp =>
  getApps()[0] ?? initializeApp(settings);
