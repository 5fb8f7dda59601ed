import type { Page, Worker } from 'playwright';
import { expect, test } from 'vitest';
import { openApp } from './app';

const outbid = {
  fcmMessageId: 'one',
  data: { type: 'ALERT', deepLinkUriEnum: 'lot', lotId: '12', saleId: '7' },
  notification: { title: 'You have been outbid' },
};

const patient = { timeout: 20_000 };

/** It starts some time after the first screen. */
const workerOf = async (page: Page) =>
  page.context().serviceWorkers()[0] ?? (await page.context().waitForEvent('serviceworker', patient));

/** Delivers a push as the browser's push service would. */
async function pushes(page: Page, origin: string) {
  const devtools = await page.context().newCDPSession(page);
  const registration = new Promise<string>((resolve) => {
    devtools.on('ServiceWorker.workerRegistrationUpdated', ({ registrations }) => {
      if (registrations[0]) resolve(registrations[0].registrationId);
    });
  });
  await devtools.send('ServiceWorker.enable');
  const registrationId = await registration;
  await page.evaluate(async () => void (await navigator.serviceWorker.ready));
  return (message: object) =>
    devtools.send('ServiceWorker.deliverPushMessage', {
      origin,
      registrationId,
      data: JSON.stringify(message),
    });
}

const titles = (worker: Worker) =>
  worker.evaluate(async () => {
    const { registration } = globalThis as unknown as { registration: ServiceWorkerRegistration };
    return (await registration.getNotifications()).map(({ title }) => title);
  });

/**
 * Sends it until it shows: Chromium drops a notification that is asked about while it appears, so each look
 * leaves it more time than the last.
 */
async function show(worker: Worker, send: () => unknown) {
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
const tap = (worker: Worker) =>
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

const unseenAlerts = (page: Page) =>
  page.evaluate(
    () =>
      new Promise((resolve) => {
        const opening = indexedDB.open('preferences');
        opening.onsuccess = () => {
          const values = opening.result.transaction('values').objectStore('values');
          const reading = values.get('VantorelPreferenceKey.hasUnseenAlerts');
          reading.onsuccess = () => resolve(reading.result);
        };
      }),
  );

test('a push reaches the app in front and closed, and leads to its lot once', async () => {
  const { page, address } = await openApp({ path: '/sales', notifications: true });
  const worker = await workerOf(page);
  const push = await pushes(page, address);

  await show(worker, () => push(outbid));
  expect(await unseenAlerts(page)).toBeUndefined();
  expect(await tap(worker)).toBeUndefined();
  await expect.poll(() => new URL(page.url()).pathname).toBe('/sales/lot/12');
  await expect.poll(() => titles(worker)).toEqual([]);
  await show(worker, () => push(outbid));
  await tap(worker);
  expect(await page.locator('[data-layer="page"]').count()).toBe(2);

  await page.goto('about:blank');
  await show(worker, () => push({ ...outbid, fcmMessageId: 'two' }));
  const launch = await tap(worker);
  expect(launch).toBe('/sales/lot/12#two');
  await page.goto(launch!);
  await expect.poll(() => page.locator('[data-layer="page"]').count()).toBe(2);
  expect(await unseenAlerts(page)).toBe(true);
  await show(worker, () => push({ ...outbid, fcmMessageId: 'two' }));
  await tap(worker);
  expect(await page.locator('[data-layer="page"]').count()).toBe(2);
});

test('in development the house sends its pushes itself', async () => {
  const { page, house } = await openApp({ account: 'buyer@example.test', notifications: true });
  const worker = await workerOf(page);
  const listening = () => house.log.read({ match: 'GET /_house/push' }).at(-1);
  await expect.poll(listening, patient).toBeDefined();
  const token = new URLSearchParams((listening() as { query: string }).query).get('token')!;
  await expect.poll(() => house.log.read({ match: 'endpoint/update' })).toMatchObject([{ body: { token } }]);
  const message = { kind: 'push', to: token, text: 'Your lot is won', data: { type: 'TENDERING' } } as const;
  await show(worker, () => house.outbox.send(message));
});
