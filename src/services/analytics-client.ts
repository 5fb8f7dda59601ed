import { initializeAnalytics, logEvent, setUserProperties } from 'firebase/analytics';
import { firebaseApp } from './firebase';
import type { FirebaseSettings } from './firebase-settings';

export function connect(settings: FirebaseSettings, properties: Record<string, string>) {
  // The app has its own idea of a page.
  const analytics = initializeAnalytics(firebaseApp(settings), { config: { send_page_view: false } });
  setUserProperties(analytics, properties);
  return {
    logScreenView: (name: string) =>
      logEvent(analytics, 'screen_view', {
        firebase_screen: name,
        firebase_screen_class: undefined,
        screen_name: name,
      }),
  };
}
