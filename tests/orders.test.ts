import { expect, test } from 'vitest';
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
