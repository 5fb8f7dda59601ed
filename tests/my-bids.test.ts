/*
 * Follows bids and purchases through the list of a buyer, from a push notice to the price of
 * delivery, and over a spell in which the page was away. Changes are made in the house and must
 * turn up in the page.
 */
import { expect, test } from 'vitest';
import { openApp } from './app';
import { awayFrom } from './away-from';
import { patient, show, tap, workerOf } from './pushes';

test('the notice of a won lot leads to what it costs to have it delivered', async () => {
  const options = { account: 'buyer@example.test', notifications: true };
  const { page, house } = await openApp(options);
  const buyer = house.people.byEmail(options.account)!;
  const worker = await workerOf(page);
  // The device must be known to the house before the lot closes, or the notice has nowhere to go.
  await expect.poll(() => buyer.devices.size, patient).toBe(1);
  await show(worker, () => house.timed.close(house.sales.get(201).lots[21]!));
  await tap(worker);
  await page.getByRole('tab', { name: 'Bids', selected: true }).waitFor();
  await page.getByRole('tab', { name: 'Purchases' }).click();
  const delivery = page.getByRole('listitem').filter({ hasText: '22 - ' }).getByRole('button');
  await delivery.last().click();
  await page.getByText('€48.90').waitFor();

  await page.getByRole('button', { name: 'Change delivery address' }).click();
  await page.getByRole('combobox').selectOption('Belgium');
  // Fails a single time, so that “Try again” gets through with the same address.
  house.rules.add({ match: 'PATCH /dozVesko/users/{id}', times: 1, status: 503 });
  const save = page.getByRole('button', { name: 'Continue' });
  await save.click();
  await page.getByRole('button', { name: 'Try again' }).click();
  await save.waitFor({ state: 'detached' });
  await delivery.last().click();
  await page.getByText('€1,234.50').waitFor();
});

test('bids from another device show on return, and a won lot is new until its list is left', async () => {
  const { page, house } = await openApp({ account: 'buyer@example.test', path: '/my-sales' });
  await page.getByText('7 Bids').waitFor();
  // It comes without a date.
  await page.getByRole('button', { name: '21 - ' }).click();
  await page.getByRole('button', { name: 'Understood' }).click();
  await page.getByText('$300 autobid').waitFor();
  await page.goBack();
  const order = { id: 1, amount: 100 };
  await awayFrom(page, () => house.sales.get(102).lots[0]!.orders.set(7001, order));
  await page.getByText('8 Bids').waitFor();

  const section = (name: string) => page.getByRole('tab', { name });
  const news = () => page.locator('[data-highlighted]').count();
  await section('Purchases').click();
  await expect.poll(news).toBe(4);
  await page.getByRole('button', { name: '2 - Travels' }).click();
  await page.getByRole('heading', { name: '2 - Travels' }).waitFor();
  await page.goBack();
  // Four are marked at first. Opening one takes its mark, which leaves three; leaving the section
  // takes the rest.
  await expect.poll(news).toBe(3);
  await section('Bids').click();
  await page.getByText('8 Bids').waitFor();
  await section('Purchases').click();
  // count() doesn't wait, and a list that isn't there yet would give 0 too.
  await page.getByRole('button', { name: '2 - Travels' }).waitFor();
  expect(await news()).toBe(0);
});
