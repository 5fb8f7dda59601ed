import { initializeAnalytics, logEvent, setUserProperties } from 'firebase/analytics';
import { firebaseApp } from './firebase';
import type { FirebaseSettings } from './firebase-settings';

export function connect(settings: FirebaseSettings, properties: Record<string, string>) {
  // The app has its own idea of a page. A whole address can hold an e-mail address, or what was searched for.
  const config = { send_page_view: false, page_location: window.location.origin };
  const analytics = initializeAnalytics(firebaseApp(settings), { config });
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
