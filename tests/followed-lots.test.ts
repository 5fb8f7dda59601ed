/*
 * Follows alerts and favorites while the house changes them behind the page's back, by a push or
 * as another device would. The tests alter the house's own collections, bring the page back with
 * `awayFrom`, and wait for the new total. After that total they often read the list once, without
 * polling, because it has to agree by then.
 */
import { expect, test } from 'vitest';
import { openApp } from './app';
import { awayFrom } from './away-from';
import { patient, show, tap, workerOf } from './pushes';

test('an alert made of a search tells of its first lot, which the user then keeps', async () => {
  const options = { account: 'buyer@example.test', notifications: true };
  const { page, house, address } = await openApp({ path: '/sales/search?search=telescope', ...options });
  const buyer = house.people.byEmail(options.account)!;
  await page.getByRole('button', { name: 'Create an alert "telescope"' }).click();
  await page.getByRole('button', { name: 'Continue' }).click();
  const [alert] = buyer.alerts;
  // Without hits as yet, so the lot pushed below is its first.
  expect(alert).toMatchObject({ query: 'telescope', hits: [] });

  const worker = await workerOf(page);
  // The house can reach nobody before a device is registered, so the push has to wait for this.
  await expect.poll(() => buyer.devices.size, patient).toBe(1);
  const body = JSON.stringify({ hit: { alertId: alert!.id, lotId: 103021 } });
  // Sent from the test to the house, not by the page; the page hears of the hit through its
  // worker.
  await show(worker, () => fetch(`${address}/_house/user/${buyer.id}`, { method: 'POST', body }));
  await tap(worker);
  await page.getByRole('tab', { name: 'Alerts', selected: true }).waitFor();
  await page.getByRole('button', { name: 'telescope', exact: true }).click();
  await page.getByRole('button', { name: 'Understood' }).click();
  await page.getByRole('button', { name: 'New favorite' }).click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  // The set holds whole lots, so the id is looked for in them rather than asked of the set.
  await expect.poll(() => [...buyer.favorites].some(({ id }) => id === 103021)).toBe(true);
  await page.getByRole('tab', { name: 'Alerts', selected: true }).waitFor();
  await expect.poll(() => page.getByRole('button', { name: 'telescope', exact: true }).count()).toBe(0);
});

test('all alerts load to the end, also those of which another device has removed some', async () => {
  const { page, house } = await openApp({ account: 'buyer@example.test', path: '/favorites/alerts' });
  const buyer = house.people.byEmail('buyer@example.test')!;
  const settings = page.getByRole('button', { name: /^Alert settings: / });
  await settings.first().click();
  await page.getByRole('button', { name: 'Delete', exact: true }).click();
  await page.getByRole('button', { name: 'Continue' }).click();
  // This total comes from the house and is there before the list is; the rows themselves load on
  // the way down.
  await page.getByText('49 set alerts').waitFor();
  await expect
    .poll(async () => {
      // Every round scrolls to the last row so far, which brings the next ones, until the 49 are
      // there.
      await settings.last().scrollIntoViewIfNeeded();
      return settings.count();
    })
    .toBe(49);
  // Takes five out of the middle, 49 - 5 = 44. Rows after the gap move up, so a list that renewed
  // just its beginning would show some twice or keep some that are gone.
  await awayFrom(page, () => buyer.alerts.splice(10, 5));
  await page.getByText('44 set alerts').waitFor();
  // Read once: the rows loaded earlier must still be there, without scrolling down again.
  expect(await settings.count()).toBe(44);
});

test('a link leads to an alert wherever in the list it is, with its latest lots, and away from one that is gone', async () => {
  const { page, house } = await openApp({ account: 'buyer@example.test', path: '/favorites' });
  const { alerts } = house.people.byEmail('buyer@example.test')!;
  // The last alert with any hits, so that the link has to find one far down the list.
  const last = alerts.findLast(({ hits }) => hits.length > 0)!;
  await page.goto(`/favorites/alert/${last.id}/lots`);
  await page.getByRole('heading', { name: last.query, level: 1 }).waitFor();
  // Put in front, as the latest. The total below is worked out after this and so includes it.
  await awayFrom(page, () => last.hits.unshift(house.sales.lot(103021)));
  await page.getByText(`${last.hits.length} results`).waitFor();
  await page.getByRole('button', { name: '21 - ' }).waitFor();
  // An alert that is not there leads to the list of alerts instead of an empty page.
  await page.goto('/favorites/alert/4/lots');
  await page.getByRole('tab', { name: 'Alerts', selected: true }).waitFor();
});

test('what another device no longer follows is gone after a return, and the list stays where it was', async () => {
  const { page, house } = await openApp({ account: 'full@example.test', path: '/favorites' });
  const { favorites } = house.people.byEmail('full@example.test')!;
  await page.getByText('299 favorites').waitFor();
  const scroller = page.getByRole('list').locator('xpath=..');
  await page.getByRole('listitem').first().waitFor();
  await scroller.evaluate((element) => element.scrollTo(0, 3000));
  // A set keeps the order of adding, so this is the favorite added last. It is taken from the set
  // itself, as `delete` finds an object by identity alone.
  await awayFrom(page, () => favorites.delete([...favorites].at(-1)!));
  await page.getByText('298 favorites').waitFor();
  // One lot fewer must not move the list, not even for a moment after the new total shows.
  expect(await scroller.evaluate((element) => element.scrollTop)).toBe(3000);
});
