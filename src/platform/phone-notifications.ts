import type { PushMessage } from './notifications';
import { type AddListener, pluginNamed } from './plugin';

interface PhoneMessage {
  id: string;
  title?: string;
  body?: string;
  data?: Record<string, string>;
}

interface Permission {
  receive: string;
}

interface FirebaseMessagingPlugin {
  addListener: AddListener<{
    notificationReceived: { notification: PhoneMessage };
    notificationActionPerformed: { notification: PhoneMessage };
  }>;
  checkPermissions(): Promise<Permission>;
  requestPermissions(): Promise<Permission>;
  getToken(): Promise<{ token: string }>;
  getDeliveredNotifications(): Promise<{ notifications: PhoneMessage[] }>;
  removeAllDeliveredNotifications(): Promise<void>;
}

/** Android packages only: an iPhone also shows what comes while the app is in front. */
interface LocalNotificationsPlugin {
  addListener: AddListener<{ localNotificationActionPerformed: { notification: { extra: PushMessage } } }>;
  createChannel(channel: object): Promise<void>;
  schedule(request: { notifications: object[] }): Promise<unknown>;
}

/** On Android `PushReceiver` notes here what the plugin can't tell of delivered messages. */
interface PreferencesPlugin {
  get(entry: { key: string }): Promise<{ value: string | null }>;
  remove(entry: { key: string }): Promise<void>;
}

const channel = {
  id: 'high_importance_channel',
  name: 'Notifications',
  description: 'Notifications',
  importance: 4,
  vibration: true,
  lights: false,
};

const read = ({ id, title, body, data = {} }: PhoneMessage): PushMessage => ({
  messageId: id,
  data,
  notification: { title, body },
});

const pushes = pluginNamed<FirebaseMessagingPlugin>('FirebaseMessaging')!;
const local = pluginNamed<LocalNotificationsPlugin>('LocalNotifications');
const notes = pluginNamed<PreferencesPlugin>('Preferences');

export const isAllowed = async () => (await pushes.checkPermissions()).receive === 'granted';

export const ask = () => pushes.requestPermissions();

export const token = async () => (await pushes.getToken()).token;

/** Takes away what is shown, and gives it. */
export async function take(): Promise<PushMessage[]> {
  const { notifications } = await pushes.getDeliveredNotifications();
  await pushes.removeAllDeliveredNotifications();
  return [...notifications.map(read), ...(await takeNoted())];
}

async function takeNoted(): Promise<PushMessage[]> {
  const entry = { key: 'missedPushes' };
  const noted = (await notes?.get(entry))?.value;
  if (!noted) return [];
  await notes!.remove(entry);
  return [...new Set(noted.trim().split(' '))].map((type) => read({ id: type, data: { type } }));
}

/** Also shows what comes while the app is in front. */
export function follow(onOpened: (message: PushMessage) => void): () => void {
  const heard = [
    pushes.addListener('notificationActionPerformed', ({ notification }) =>
      onOpened({ ...read(notification), wasMissed: true }),
    ),
  ];
  if (local) {
    void local.createChannel(channel);
    heard.push(
      pushes.addListener('notificationReceived', ({ notification }) => {
        // The user may have forbidden it.
        show(local, read(notification)).catch(() => {});
      }),
      local.addListener('localNotificationActionPerformed', ({ notification }) =>
        onOpened(notification.extra),
      ),
    );
  }
  return () => {
    for (const one of heard) one.remove();
  };
}

let lastId = 0;

/** A notice replaces the one with its number: that may have come in the same moment, or before the last start. */
function nextId(): number {
  lastId = Math.max(Date.now(), lastId + 1);
  return lastId % 2 ** 31;
}

/** Shows a message that the phone leaves to the app. */
async function show(plugin: LocalNotificationsPlugin, message: PushMessage) {
  const { title, body } = message.notification ?? {};
  if (!title) return;
  // Without the last one the phone would send the user to its settings for alarms first.
  const notification = { title, body, extra: message, channelId: channel.id, isExactNotification: false };
  await plugin.schedule({ notifications: [{ ...notification, id: nextId() }] });
}
