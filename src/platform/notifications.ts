/** A message of the push service, as the house sent it. */
export interface PushMessage {
  messageId: string;
  data: Record<string, string>;
  notification?: { title?: string; body?: string };
}

/** What the service worker says when the user has opened a message and the app was there already. */
export interface OpenedMessage {
  openedMessage: PushMessage;
}

const worker = () => globalThis.navigator?.serviceWorker as ServiceWorkerContainer | undefined;

/** Starts the worker that receives messages while the app is away. */
export async function startNotificationWorker(): Promise<ServiceWorkerRegistration> {
  await worker()!.register('/service-worker.js', { type: import.meta.env.DEV ? 'module' : 'classic' });
  return worker()!.ready;
}

export function canNotify(): boolean {
  return worker() !== undefined && globalThis.Notification?.permission === 'granted';
}

/** Most browsers let an app ask only in answer to a tap, so an open question waits for the next one. */
export async function askToNotify(): Promise<boolean> {
  if (!worker() || !globalThis.Notification) return false;
  if (Notification.permission === 'default') {
    await new Promise((resolve) =>
      document.addEventListener('click', resolve, { once: true, capture: true }),
    );
    await Notification.requestPermission();
  }
  return canNotify();
}

/** To be called in answer to a tap. A refusal stands until the user changes it in the browser's settings. */
export async function allowNotifications(): Promise<boolean> {
  await globalThis.Notification?.requestPermission();
  return canNotify();
}

/** Takes away every notification that the app is showing. */
export async function cancelNotifications(): Promise<void> {
  const registration = await worker()?.getRegistration();
  for (const notification of (await registration?.getNotifications()) ?? []) notification.close();
}

export function onNotificationOpened(listener: (message: PushMessage) => void): () => void {
  const heard = ({ data }: MessageEvent<Partial<OpenedMessage> | null>) => {
    if (data?.openedMessage) listener(data.openedMessage);
  };
  worker()?.addEventListener('message', heard);
  return () => worker()?.removeEventListener('message', heard);
}
