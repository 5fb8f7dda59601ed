/*
 * Drives the app as a phone would: a push, a link or the Back button arrives as a plugin event,
 * and the tests look at the resulting path, at the plugin calls recorded in the page and at what
 * the house has logged. Most expectations poll, because the app reacts to an event in its own
 * time. The two tests about a bank share a helper that leaves them at the moment when the bank's
 * window has been asked for.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { gate } from './gate';
import { openOnPhone } from './phone-shell';

const account = 'buyer@example.test';
const pathOf = (page: Page) => new URL(page.url()).pathname;

/** Runs in the page. */
const setFirstOpenDate = (date: number) =>
  new Promise<void>((done) => {
    // Without a version number this opens the database as it stands, so the app must have created
    // its `values` store before.
    const opening = indexedDB.open('preferences');
    opening.onsuccess = () => {
      const change = opening.result.transaction('values', 'readwrite');
      change.objectStore('values').put(date, 'VantorelPreferenceKey.firstOpenAppDate');
      // Waits for the whole transaction rather than the single request, so that the date is stored
      // before the test loads the next page.
      change.oncomplete = () => done();
    };
  });

test('a push that starts the app leads to its lot, and Back from there to the home page and out', async () => {
  const notification = {
    id: 'one',
    data: { deepLinkUriEnum: 'lot', lotId: '12', saleId: '7', type: 'ALERT' },
  };
  const opened = ['FirebaseMessaging.notificationActionPerformed', { notification }] as const;
  const { page, house, emit, calls } = await openOnPhone({
    account,
    launch: [...opened],
    missed: 'TENDERING TENDERING ',
  });
  await expect.poll(() => pathOf(page)).toBe('/sales/lot/12');
  // The same notification is delivered a second time, with the same id, and must not lay the lot's
  // page over itself: the count stays at 2, the lot and the page beneath it.
  await emit(...opened);
  expect(await page.locator('[data-layer="page"]').count()).toBe(2);
  await expect
    .poll(() => house.log.read({ match: 'endpoint/update' }), { timeout: 20_000 })
    .toMatchObject([{ body: { token: 'this-phone' } }]);

  const seen = () => calls('FirebaseAnalytics.setCurrentScreen');
  // The empty object matches whatever screen was reported first; the second and last report has to
  // be the lot.
  await expect.poll(seen, { timeout: 20_000 }).toMatchObject([{}, { options: { screenName: 'lot' } }]);

  // Android leaves what comes while the app is in front to the app.
  const pushed = { id: 'three', title: 'Outbid', data: { deepLinkUriEnum: 'planning' } };
  await emit('FirebaseMessaging.notificationReceived', { notification: pushed });
  const [shown] = await calls('LocalNotifications.schedule');
  const [local] = shown!.options!.notifications as { title: string }[];
  expect(local).toMatchObject({ title: 'Outbid', isExactNotification: false });
  // What the app scheduled is handed back as the notification that was tapped, so it must carry
  // enough by itself to lead to the planning.
  await emit('LocalNotifications.localNotificationActionPerformed', { notification: local });
  await expect.poll(() => pathOf(page)).toBe('/sales/planning');

  await emit('App.backButton');
  await expect.poll(() => pathOf(page)).toBe('/sales/lot/12');
  await emit('App.backButton');
  await expect.poll(() => pathOf(page)).toBe('/sales');
  // What came while the app was closed is marked as new, and a tab leads to it.
  const search = () => new URL(page.url()).search;
  await page.getByRole('button', { name: 'Followed lots' }).click();
  await expect.poll(search).toBe('?defaultTab=2');
  await page.getByRole('button', { name: 'My bids' }).click();
  await expect.poll(search).toBe('?defaultTab=1');
  await emit('App.backButton');
  await expect.poll(() => pathOf(page)).toBe('/sales');
  // The Back that left the tab must not have put the app away as well. Only the next one, pressed
  // on the home page, does so, and once.
  expect(await calls('App.minimizeApp')).toEqual([]);
  await emit('App.backButton');
  expect(await calls('App.minimizeApp')).toHaveLength(1);
});

test('a push that starts the app shows its lot, and the steps that the phone had closed wait for the next start', async () => {
  const { page, house, emit } = await openOnPhone({ path: '/sales/details/103' });
  await page.getByRole('button', { name: 'Register' }).first().click();
  await page.getByRole('button', { name: 'Sign up' }).click();
  const steps = page.getByRole('heading', { name: 'Create your account' });
  await steps.waitFor();
  // Holds back the answer about the sale, so that the push has already changed the path while the
  // lot's page still waits for its data.
  const sale = gate();
  house.rules.add({ match: 'GET /dozVesko/sale/{id}', until: sale.opened });
  await page.goto('/');
  const data = { deepLinkUriEnum: 'lot', lotId: '201027', saleId: '201' };
  await emit('FirebaseMessaging.notificationActionPerformed', { notification: { id: 'one', data } });
  await expect.poll(() => pathOf(page)).toBe('/sales/lot/201027');
  sale.open();
  // An absence cannot be polled for, as a count of 0 would pass at once. The pause gives the steps
  // time to appear wrongly.
  await page.waitForTimeout(500);
  expect(await steps.count()).toBe(0);
  // This start comes without a push, so the steps left open earlier have to return.
  await page.goto('/');
  await steps.waitFor();
  // Whoever starts the app much later may be somebody else.
  const kept = () => page.evaluate(() => localStorage.getItem('drafts'));
  // Makes the kept draft as old as can be: the first `"time":` followed by digits becomes
  // `"time":0`, the start of 1970. The next load must then drop the entry altogether, hence the
  // wait for null.
  const old = (await kept())!.replace(/"time":\d+/, '"time":0');
  await page.evaluate((text) => localStorage.setItem('drafts', text), old);
  await page.goto('/');
  await expect.poll(kept).toBeNull();
});

test("a link opens the app at its page, which shares and rates by the phone's own means", async () => {
  const url = 'https://site.example/app-friendly/fr/l/201027';
  const { page, emit, calls } = await openOnPhone({ account, launch: ['App.appUrlOpen', { url }] });
  await expect.poll(() => pathOf(page)).toBe('/sales/lot/201027');
  await page.getByRole('button', { name: 'Understood' }).click();
  await page.getByRole('button', { name: 'Share' }).click();
  // The link that came in has `/fr/` in its path, the one that is shared must not:
  // `/app-friendly/fr/l/201027` becomes `/app-friendly/l/201027`. The host is left open.
  const shared = expect.stringMatching(/\/app-friendly\/l\/201027$/);
  await expect.poll(() => calls('Share.share')).toMatchObject([{ options: { text: shared } }]);
  // A second link, with the app's own scheme, reaches the app while it is already running.
  await emit('App.appUrlOpen', { url: 'brisel-vantorel://sales/planning' });
  await expect.poll(() => pathOf(page)).toBe('/sales/planning');

  // Nine days back, which is 777,600,000 milliseconds. The date is written before the load below,
  // so that the app finds it when it starts.
  await page.evaluate(setFirstOpenDate, Date.now() - 9 * 24 * 3600 * 1000);
  await page.goto('/favorites');
  await expect.poll(() => calls('InAppReview.requestReview'), { timeout: 20_000 }).toHaveLength(1);
});

/** Raises a limit, as far as the window in which the bank asks. */
async function openBank() {
  const app = await openOnPhone({ path: '/sales/lot/201027', account });
  const { page, calls } = app;
  page.setDefaultTimeout(30_000);
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  await button('Understood').click();
  await page.getByText('Increase my bidding limit').click();
  await page.getByLabel('Deposit').fill('1000');
  await button('Confirm').click();
  await page.getByLabel('Security code').fill('300');
  await button('Continue with this card').click();
  // Once this holds, callers can read the recorded call without polling, and the house has a
  // payment that is not yet decided.
  await expect.poll(() => calls('InAppBrowser.openInWebView'), { timeout: 30_000 }).toHaveLength(1);
  return app;
}

test('a bank asks in a window over the app, which goes on when it leads to the house', async () => {
  const { page, house, emit, calls } = await openBank();
  const [opened] = await calls('InAppBrowser.openInWebView');
  // A second tab plays the window that the phone would lay over the app. The browser tells the app
  // nothing about it, so `tell` passes on the address at which the tab is at that moment.
  const bank = await page.context().newPage();
  const tell = () => emit('InAppBrowser.browserPageNavigationCompleted', { url: bank.url() });
  await bank.goto(String(opened!.options!.url));
  await tell();
  // The bank's own address is no reason to close. Only the second report, sent from the
  // `payment-return` address, ends the window.
  expect(await calls('InAppBrowser.close')).toEqual([]);
  await bank.getByText('Confirm', { exact: true }).click();
  await bank.waitForURL(/payment-return/);
  await tell();
  await page.getByText('You can now bid up to your limit').waitFor();
  expect(await calls('InAppBrowser.close')).toHaveLength(1);
  expect(house.payments.books()).toMatchObject([{ kind: 'raise', euros: 1000, status: 'VALID' }]);
});

test('the window of a bank that agrees without asking, of which the phone tells nothing, closes too', async () => {
  const { page, house, calls } = await openBank();
  // The payment is decided in the house directly and no navigation event is emitted, so the app
  // has to learn of the outcome from the house and close the window by itself.
  house.payments.decide(house.payments.books()[0]!.id, true);
  await page.getByText('You can now bid up to your limit').waitFor();
  expect(await calls('InAppBrowser.close')).toHaveLength(1);
});
