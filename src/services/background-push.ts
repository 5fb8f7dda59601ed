import type { PushMessage } from '#platform/notifications';
import { VantorelPreferenceKey, VantorelSharedPreferences } from './preferences';

/** Notes for the next return to the app that something new waits. Runs where no part of the app may live. */
export async function backgroundPushHandler({ data }: PushMessage): Promise<void> {
  const preferences = new VantorelSharedPreferences();
  if (data.type === 'TENDERING') await preferences.setBool(VantorelPreferenceKey.hasUnseenWonLots, true);
  if (data.type === 'ALERT') await preferences.setBool(VantorelPreferenceKey.hasUnseenAlerts, true);
}
