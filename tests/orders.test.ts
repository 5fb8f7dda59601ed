import { expect, test } from 'vitest';
import { remainingLimit } from '../house/auctions/registrations';
import { nextAmount } from '../house/world/sale';
import { openApp } from './app';

test('an automatic bid is placed, raised and cancelled once each, however bad the line and hasty the finger', async () => {
  const { page, house } = await openApp({ account: 'buyer@example.test', path: '/sales/lot/201024' });
  const lot = house.sales.lot(201024);
  const { id } = house.people.byEmail('buyer@example.test')!;
  const order = () => lot.orders.get(id)?.amount;
  const twice = (name: string) => page.getByRole('button', { name, exact: true }).last().dblclick();
  const sent = (match: string) => house.log.read({ match }).length;
  await page.getByRole('button', { name: 'Understood' }).click();

  house.rules.add({ match: 'POST /autobids', times: 1, delay: 1000, after: true });
  await twice('Autobid');
  await page.getByPlaceholder('Amount').fill('140');
  await twice('Confirm');
  await page.getByText('You wish to bid up to €140').waitFor();
  expect(sent('POST /autobids')).toBe(0);
  await twice('Confirm');
  await page.getByText('Autobid of €140').waitFor();
  expect([order(), sent('POST /autobids')]).toEqual([140, 1]);

  house.rules.add({ match: 'POST /autobids/{lotId}/edit', times: 1, after: true, cut: true });
  await twice('Autobid at €140');
  await twice('Modify');
  await page.getByPlaceholder('Amount').fill('150');
  await twice('Confirm');
  await twice('Back');
  await page.getByPlaceholder('Amount').fill('200');
  await twice('Confirm');
  await twice('Confirm');
  await page.getByText('Autobid of €200').waitFor();
  expect([order(), sent('/edit')]).toEqual([200, 1]);

  await twice('Autobid at €200');
  await twice('Delete');
  await twice('Cancel autobid');
  await page.getByRole('button', { name: 'Autobid', exact: true }).waitFor();
  expect([order(), sent('/delete'), lot.leader]).toEqual([undefined, 1, id]);
});

test('whoever orders anew reads what another of their devices has ordered meanwhile', async () => {
  const { page, house } = await openApp({ account: 'buyer@example.test', path: '/sales/lot/201040' });
  const buyer = house.people.byEmail('buyer@example.test')!;
  const lot = house.sales.lot(201040);
  buyer.registrations.get(201)!.limit = undefined;
  house.timed.change(lot, () => house.timed.take(lot, buyer.id, nextAmount(lot)));
  await page.getByRole('button', { name: 'Understood' }).click();
  const autobid = page.getByRole('button', { name: /^Autobid/ });
  await page.getByRole('article').getByText('For you').waitFor();

  // It leads already, so nothing moves and nobody is told.
  house.timed.order(buyer, lot, 9000);
  await autobid.click();
  await page.getByText('You have placed an order of €9,000').waitFor();
  await page.keyboard.press('Escape');

  lot.orders.get(buyer.id)!.amount = 12_000;
  await autobid.click();
  await page.getByText('You have placed an order of €12,000').waitFor();
});

test('who leads by hand past an old automatic bid places a new one with what the limit leaves', async () => {
  const { page, house } = await openApp({ account: 'buyer@example.test', path: '/sales/lot/201041' });
  const buyer = house.people.byEmail('buyer@example.test')!;
  const lot = Object.assign(house.sales.lot(201041), { start: 100, price: 0, leader: undefined });
  house.timed.order(buyer, lot, 100);
  house.timed.outbid(lot, 9001, 340);
  house.timed.bid(buyer, lot, 360);
  buyer.registrations.get(201)!.limit! += 350 - remainingLimit(buyer, lot.sale)!;
  await page.reload();
  await page.getByRole('button', { name: 'Understood' }).click();
  await page.getByRole('button', { name: 'Autobid', exact: true }).click();
  await page.getByText('Enter the maximum amount').waitFor();
  expect(await page.getByText('You have placed an order').count()).toBe(0);
  const amount = page.getByPlaceholder('Amount');
  await amount.fill('720');
  await page.getByText('Amount exceeding your limit').waitFor();
  await amount.fill('700');
  await page.getByRole('button', { name: 'Confirm' }).click();
  await page.getByText('You wish to bid up to €700').waitFor();
  await page.getByRole('button', { name: 'Confirm' }).click();
  await page.getByRole('button', { name: 'Autobid at €700' }).waitFor();
  expect(lot.orders.get(buyer.id)?.amount).toBe(700);
});
