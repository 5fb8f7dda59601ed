import type { Page, Worker } from 'playwright';
import { expect } from 'vitest';

export const patient = { timeout: 20_000 };

/** It starts some time after the first screen. */
export const workerOf = async (page: Page) =>
  page.context().serviceWorkers()[0] ?? (await page.context().waitForEvent('serviceworker', patient));

export const titles = (worker: Worker) =>
  worker.evaluate(async () => {
    const { registration } = globalThis as unknown as { registration: ServiceWorkerRegistration };
    return (await registration.getNotifications()).map(({ title }) => title);
  });

/**
 * Sends it until it shows: Chromium drops a notification that is asked about while it appears, so each look
 * leaves it more time than the last.
 */
export async function show(worker: Worker, send: () => unknown) {
  let patience = 300;
  const look = async () => {
    await send();
    await new Promise((resolve) => setTimeout(resolve, patience));
    patience *= 2;
    return (await titles(worker)).length;
  };
  await expect.poll(look, patient).toBeGreaterThan(0);
}

/** Taps the one notification; the address of a window that the worker would open comes back. */
export const tap = (worker: Worker) =>
  worker.evaluate(async () => {
    const scope = globalThis as unknown as {
      registration: ServiceWorkerRegistration;
      clients: { openWindow(address: string): Promise<void> };
      NotificationEvent: new (type: string, init: { notification: Notification }) => Event;
    };
    let opened: string | undefined;
    // The browser opens windows, and brings them to the front, only for a real tap.
    scope.clients.openWindow = async (address) => {
      opened = address;
    };
    const [notification] = await scope.registration.getNotifications();
    const event = new scope.NotificationEvent('notificationclick', { notification: notification! });
    const work: unknown[] = [];
    dispatchEvent(Object.assign(event, { waitUntil: (task: unknown) => work.push(task) }));
    await Promise.allSettled(work);
    return opened;
  });
