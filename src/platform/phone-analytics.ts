import { pluginNamed } from './plugin';

interface FirebaseAnalyticsPlugin {
  setUserProperty(property: { key: string; value: string }): Promise<void>;
  setCurrentScreen(screen: { screenName: string }): Promise<void>;
}

/** The phone's own analytics: those of browsers know a user by a cookie, which the app can't keep on an iPhone. */
export function connect(properties: Record<string, string>) {
  const plugin = pluginNamed<FirebaseAnalyticsPlugin>('FirebaseAnalytics')!;
  for (const [key, value] of Object.entries(properties)) void plugin.setUserProperty({ key, value });
  return {
    logScreenView(screenName: string) {
      void plugin.setCurrentScreen({ screenName });
    },
  };
}
