import { onDemand } from './on-demand';
import { pluginNamed } from './plugin';

/** A message of the push service, as the house sent it. */
export interface PushMessage {
  messageId: string;
  data: Record<string, string>;
  notification?: { title?: string; body?: string };
  /** None of the app's code ran when it came. */
  wasMissed?: true;
}

/** What the service worker says when the user has opened a message and the app was there already. */
export interface OpenedMessage {
  openedMessage: PushMessage;
}

const loadPhone = onDemand(() => import('./phone-notifications'));

/** The phone's own push service, which works while the app is closed. In a browser a worker does. */
const phone = () => (pluginNamed('FirebaseMessaging') ? loadPhone() : undefined);

const worker = () => globalThis.navigator?.serviceWorker as ServiceWorkerContainer | undefined;

/** Starts the worker that receives messages while the app is away. */
async function startWorker(): Promise<ServiceWorkerRegistration> {
  await worker()!.register('/service-worker.js', { type: import.meta.env.DEV ? 'module' : 'classic' });
  return worker()!.ready;
}

export async function canNotify(): Promise<boolean> {
  const own = await phone();
  if (own) return own.isAllowed();
  return worker() !== undefined && globalThis.Notification?.permission === 'granted';
}

/**
 * Gives whether the device can have an address at the push service. Most browsers let an app ask only in answer to a
 * tap, so an open question waits for the next one.
 */
export async function askToNotify(): Promise<boolean> {
  const own = await phone();
  if (own) {
    // A phone has its address whatever the answer is.
    await own.ask();
    return true;
  }
  if (!worker() || !globalThis.Notification) return false;
  if (Notification.permission === 'default') {
    await new Promise((resolve) =>
      document.addEventListener('click', resolve, { once: true, capture: true }),
    );
    await Notification.requestPermission();
  }
  return canNotify();
}

/** To be called in answer to a tap. A refusal stands until the user changes it in the device's settings. */
export async function allowNotifications(): Promise<boolean> {
  const own = await phone();
  await (own ? own.ask() : globalThis.Notification?.requestPermission());
  return canNotify();
}

/** Gives the worker of a browser its address at the push service. */
export type TokenOfWorker = (worker: ServiceWorkerRegistration) => Promise<string>;

/** How this device gets its address at the push service; a browser only by a way that the app knows. */
export function pushTokenBy(tokenOf: TokenOfWorker | undefined): (() => Promise<string>) | undefined {
  const own = phone();
  if (own) return async () => (await own).token();
  return tokenOf && (async () => tokenOf(await startWorker()));
}

/** Takes away every notification of the app, and gives those that were missed. */
export async function takeNotifications(): Promise<PushMessage[]> {
  const own = await phone();
  if (own) return own.take();
  const registration = await worker()?.getRegistration();
  for (const notification of (await registration?.getNotifications()) ?? []) notification.close();
  return [];
}

export function onNotificationOpened(listener: (message: PushMessage) => void): () => void {
  const following = phone()?.then((own) => own.follow(listener));
  if (following) return () => void following.then((stop) => stop());
  const heard = ({ data }: MessageEvent<Partial<OpenedMessage> | null>) => {
    if (data?.openedMessage) listener(data.openedMessage);
  };
  worker()?.addEventListener('message', heard);
  return () => worker()?.removeEventListener('message', heard);
}
