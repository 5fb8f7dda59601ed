/*
 * Follows a push from its delivery to the page that a tap on it opens, once through the browser's
 * own push channel and once through the house's. The service worker shows the notification, and a
 * tap either steers a page that is already open or yields an address to start the app at. The
 * message's id travels along, so that the same push does not open its lot twice.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { register } from '../house/auctions/registrations';
import { openApp } from './app';
import { patient, show, tap, titles, workerOf } from './pushes';

const outbid = {
  fcmMessageId: 'one',
  data: { type: 'ALERT', deepLinkUriEnum: 'lot', lotId: '12', saleId: '7' },
  notification: { title: 'You have been outbid' },
};

/** Delivers a push as the browser's push service would. */
async function pushes(page: Page, origin: string) {
  // Pushes are delivered through the DevTools protocol, so this works in Chromium only.
  const devtools = await page.context().newCDPSession(page);
  // Listening begins before `ServiceWorker.enable` is sent, as the registrations reported in
  // return could otherwise be missed.
  const registration = new Promise<string>((resolve) => {
    devtools.on('ServiceWorker.workerRegistrationUpdated', ({ registrations }) => {
      if (registrations[0]) resolve(registrations[0].registrationId);
    });
  });
  await devtools.send('ServiceWorker.enable');
  const registrationId = await registration;
  // A push needs an active worker. `void` drops the registration, which is of no use outside the
  // page.
  await page.evaluate(async () => void (await navigator.serviceWorker.ready));
  return (message: object) =>
    devtools.send('ServiceWorker.deliverPushMessage', {
      origin,
      registrationId,
      data: JSON.stringify(message),
    });
}

const unseenAlerts = (page: Page) =>
  page.evaluate(
    () =>
      new Promise((resolve) => {
        const opening = indexedDB.open('preferences');
        opening.onsuccess = () => {
          const values = opening.result.transaction('values').objectStore('values');
          // Gives undefined when nothing was ever stored under the key, which the first test
          // relies on.
          const reading = values.get('VantorelPreferenceKey.hasUnseenAlerts');
          reading.onsuccess = () => resolve(reading.result);
        };
      }),
  );

test('a push reaches the app in front and closed, and leads to its lot once', async () => {
  const { page, address } = await openApp({ path: '/sales', notifications: true });
  const worker = await workerOf(page);
  const push = await pushes(page, address);
  // Another page of the same address, used last.
  const beside = await page.context().newPage();
  await beside.goto('/_house');

  await show(worker, () => push(outbid));
  expect(await unseenAlerts(page)).toBeUndefined();
  // With the app open, there is no address to start it at: the tap leads the open page to the lot,
  // although another page was used last.
  expect(await tap(worker)).toBeUndefined();
  await expect.poll(() => new URL(page.url()).pathname).toBe('/sales/lot/12');
  await expect.poll(() => titles(worker)).toEqual([]);
  await show(worker, () => push(outbid));
  await tap(worker);
  // The same id came again, so no further page is laid over the lot.
  expect(await page.locator('[data-layer="page"]').count()).toBe(2);

  // Leaves the app without an open page, so the next tap has to yield an address.
  await page.goto('about:blank');
  await show(worker, () => push({ ...outbid, fcmMessageId: 'two' }));
  const launch = await tap(worker);
  // The id after the hash tells the started app which push it came from. That is how the repeat of
  // 'two' below can be recognised, and the count stays at 2.
  expect(launch).toBe('/sales/lot/12#two');
  await page.goto(launch!);
  await expect.poll(() => page.locator('[data-layer="page"]').count()).toBe(2);
  expect(await unseenAlerts(page)).toBe(true);
  await show(worker, () => push({ ...outbid, fcmMessageId: 'two' }));
  await tap(worker);
  expect(await page.locator('[data-layer="page"]').count()).toBe(2);
});

test('a buyer hears from the house itself of their admission to a sale, and can bid there', async () => {
  const { page, house } = await openApp({ account: 'buyer@example.test', notifications: true });
  register(house, house.people.byEmail('buyer@example.test')!, house.sales.get(107));
  await page.goto('/sales/details/107');
  await page.getByText('Pending').waitFor();
  const worker = await workerOf(page);
  const listening = () => house.log.read({ match: 'GET /_house/push' }).at(-1);
  await expect.poll(listening, patient).toBeDefined();
  // The token is taken from the latest request by which the browser listens to the house. The same
  // one must have been registered as the buyer's, or the push would be sent to nobody.
  const token = new URLSearchParams((listening() as { query: string }).query).get('token')!;
  await expect.poll(() => house.log.read({ match: 'endpoint/update' })).toMatchObject([{ body: { token } }]);
  // Moves the house's clock on by 30 seconds. The page said 'Pending' before, and after the tap it
  // has to say 'Registered'.
  house.clock.set({ shift: 30_000 });
  const data = { deepLinkUriEnum: 'sale', saleId: '107' };
  await show(worker, () => house.outbox.send({ kind: 'push', to: token, text: 'You may bid', data }));
  await tap(worker);
  await page.getByText('Registered').last().waitFor();
});
