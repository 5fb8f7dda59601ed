import { matchPath } from './navigation/routes';
import type { OpenedMessage, PushMessage } from './platform/notifications';
import { backgroundPushHandler } from './services/background-push';
import { locationOf } from './services/notification-link';

interface Waiting {
  waitUntil(work: Promise<unknown>): void;
}

interface AppWindow {
  url: string;
  visibilityState: DocumentVisibilityState;
  focus(): Promise<unknown>;
  postMessage(message: unknown): void;
}

/** The few things of a service worker that this one uses; the browser's own types exclude those of a page. */
interface Worker {
  registration: ServiceWorkerRegistration;
  clients: {
    matchAll(options: { type: 'window'; includeUncontrolled: true }): Promise<AppWindow[]>;
    openWindow(address: string): Promise<unknown>;
    claim(): Promise<void>;
  };
  skipWaiting(): Promise<void>;
  addEventListener(type: 'install' | 'activate', listener: (event: Waiting) => void): void;
  addEventListener(type: 'push', listener: (event: Waiting & { data?: { json(): unknown } }) => void): void;
  addEventListener(type: 'message', listener: (event: Waiting & { data: unknown }) => void): void;
  addEventListener(
    type: 'notificationclick',
    listener: (event: Waiting & { notification: Notification }) => void,
  ): void;
}

const worker = globalThis as unknown as Worker;

/** Those that hold the app, the one used last first: other pages of its address would keep a message to themselves. */
async function windows() {
  const all = await worker.clients.matchAll({ type: 'window', includeUncontrolled: true });
  return all.filter(({ url }) => matchPath(new URL(url).pathname));
}

/** The push service names a message's id in its own way. */
function read(sent: unknown): PushMessage {
  const { messageId, fcmMessageId, data, notification } = sent as Partial<PushMessage> & {
    fcmMessageId?: string;
  };
  return { messageId: messageId ?? fcmMessageId ?? crypto.randomUUID(), data: data ?? {}, notification };
}

async function receive(message: PushMessage) {
  const isInFront = (await windows()).some(({ visibilityState }) => visibilityState === 'visible');
  if (!isInFront) await backgroundPushHandler(message);
  const { title, body } = message.notification ?? {};
  if (!title || Notification.permission !== 'granted') return;
  await worker.registration.showNotification(title, {
    body,
    tag: message.messageId,
    data: message,
  });
}

async function open(message: PushMessage) {
  const [app] = await windows();
  if (!app) {
    // The app knows by it which message it was started for, should that come once more.
    const name = encodeURIComponent(message.messageId);
    return worker.clients.openWindow(`${locationOf(message) ?? '/'}#${name}`);
  }
  app.postMessage({ openedMessage: message } satisfies OpenedMessage);
  return app.focus();
}

worker.addEventListener('install', (event) => event.waitUntil(worker.skipWaiting()));
worker.addEventListener('activate', (event) => event.waitUntil(worker.clients.claim()));
worker.addEventListener('push', (event) => event.waitUntil(receive(read(event.data?.json() ?? {}))));
// In development the stand-in's messages come through the page.
worker.addEventListener('message', (event) => event.waitUntil(receive(read(event.data))));
worker.addEventListener('notificationclick', (event) => {
  event.notification.close();
  event.waitUntil(open(event.notification.data));
});
