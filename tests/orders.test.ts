/*
 * Places, changes and cancels automatic bids through the sheets of a lot, while the house is made
 * to answer late, refuse or change its mind. The tests compare three things: what the page says,
 * which order the house holds, and how many requests its log has counted. House objects are
 * changed in place, so a lot or buyer fetched once stays current to the end of a test. Rules are
 * added before the tap whose request they are to catch.
 */
import { expect, test } from 'vitest';
import { remainingLimit } from '../house/auctions/registrations';
import { nextAmount } from '../house/world/sale';
import { openApp } from './app';
import { gate } from './gate';

test('an automatic bid is placed, raised and cancelled once each, however bad the line and hasty the finger', async () => {
  const { page, house } = await openApp({ account: 'buyer@example.test', path: '/sales/lot/201024' });
  const lot = house.sales.lot(201024);
  const { id } = house.people.byEmail('buyer@example.test')!;
  const order = () => lot.orders.get(id)?.amount;
  // Taps twice, as a hasty finger does. The last match is taken because several open layers can
  // hold a button of the same name.
  const twice = (name: string) => page.getByRole('button', { name, exact: true }).last().dblclick();
  const sent = (match: string) => house.log.read({ match }).length;
  await page.getByRole('button', { name: 'Understood' }).click();

  house.rules.add({ match: 'POST /autobids', times: 1, delay: 1000, after: true });
  await twice('Autobid');
  await page.getByPlaceholder('Amount').fill('140');
  await twice('Confirm');
  await page.getByText('You wish to bid up to €140').waitFor();
  // Both taps fell on the first Confirm: the second must not slip through to the Confirm of the
  // summary that follows, which would send the bid unread.
  expect(sent('POST /autobids')).toBe(0);
  await twice('Confirm');
  await page.getByText('Autobid of €140').waitFor();
  expect([order(), sent('POST /autobids')]).toEqual([140, 1]);

  house.rules.add({ match: 'POST /autobids/{lotId}/edit', times: 1, after: true, cut: true });
  await twice('Autobid at €140');
  await twice('Modify');
  await page.getByPlaceholder('Amount').fill('150');
  await twice('Confirm');
  // 150 gets as far as the summary and is taken back there, so it must never be sent.
  await twice('Back');
  await page.getByPlaceholder('Amount').fill('200');
  await twice('Confirm');
  await twice('Confirm');
  await page.getByText('Autobid of €200').waitFor();
  // A single edit is logged and the order stands at 200: the house has carried it out although the
  // line was cut, and the app finds that out without sending it again.
  expect([order(), sent('/edit')]).toEqual([200, 1]);

  const cancel = async () => {
    await twice('Autobid at €200');
    await twice('Delete');
    await twice('Cancel autobid');
  };
  house.rules.add({ match: 'POST /autobids/{lotId}/delete', times: 1, status: 400 });
  await cancel();
  await page.getByText('Failed to connect').waitFor();
  await cancel();
  await page.getByRole('button', { name: 'Autobid', exact: true }).waitFor();
  // Two requests, one refused and one carried out. The order is gone, but the buyer still leads:
  // cancelling takes back no bid already made.
  expect([order(), sent('/delete'), lot.leader]).toEqual([undefined, 2, id]);
});

test('an order for a live sale goes out once its amount is typed again, and a refused one says so', async () => {
  const { page, house } = await openApp({ account: 'buyer@example.test', path: '/sales/lot/501002' });
  const buyer = house.people.byEmail('buyer@example.test')!;
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  const again = page.getByPlaceholder('Confirm the amount');
  await button('Understood').click();
  const enter = async (amount: string) => {
    await button('Place an automatic bid').click();
    await button('Continue').click();
    await page.getByPlaceholder('Amount', { exact: true }).fill(amount);
    await button('Validate').click();
    await again.fill(amount);
  };

  await enter('300');
  await again.fill('30');
  // 30 doesn't match the 300 typed first.
  await expect.poll(() => button('Confirm').isDisabled()).toBe(true);
  await again.fill('300');
  // Meanwhile the auctioneer lowers the limit.
  buyer.registrations.get(501)!.limit = 250;
  // 300 is now above the limit of 250, which the page hasn't been told, so the refusal has to come
  // from the house. The 200 below fits.
  await button('Confirm').click();
  await page.getByText('Your bid exceeds your bidding limit').waitFor();

  await enter('200');
  await button('Confirm').click();
  await page.getByText('Order of €200 successfully placed').waitFor();
  expect(house.sales.lot(501002).orders.get(buyer.id)?.amount).toBe(200);
});

test('whoever orders anew reads what another of their devices has ordered meanwhile', async () => {
  const { page, house } = await openApp({ account: 'buyer@example.test', path: '/sales/lot/201040' });
  const buyer = house.people.byEmail('buyer@example.test')!;
  const lot = house.sales.lot(201040);
  // Without a limit, neither 9,000 nor 12,000 can be turned down for being too high.
  buyer.registrations.get(201)!.limit = undefined;
  house.timed.change(lot, () => house.timed.take(lot, buyer.id, nextAmount(lot)));
  await page.getByRole('button', { name: 'Understood' }).click();
  const autobid = page.getByRole('button', { name: /^Autobid/ });
  await page.getByRole('article').getByText('For you').waitFor();

  // It leads already, so nothing moves and nobody is told.
  house.timed.order(buyer, lot, 9000);
  await autobid.click();
  await page.getByText('You have placed an order of €9,000').waitFor();
  // Closes the sheet, so that the next tap has to open it afresh.
  await page.keyboard.press('Escape');

  // Written straight into the house, past house.timed, so the sheet must ask for it when it opens.
  lot.orders.get(buyer.id)!.amount = 12_000;
  await autobid.click();
  await page.getByText('You have placed an order of €12,000').waitFor();
});

test('who leads by hand past an old automatic bid places a new one with what the limit leaves', async () => {
  const { page, house } = await openApp({ account: 'buyer@example.test', path: '/sales/lot/201041' });
  const buyer = house.people.byEmail('buyer@example.test')!;
  // Object.assign changes the house's own lot and returns it, so the steps below start from a lot
  // without price or leader.
  const lot = Object.assign(house.sales.lot(201041), { start: 100, price: 0, leader: undefined });
  house.timed.order(buyer, lot, 100);
  house.timed.outbid(lot, 9001, 340);
  house.timed.bid(buyer, lot, 360);
  // Shifts the limit until exactly 350 is left: with 1000 left it would drop by 650. The buyer
  // leads with 360, and 360 + 350 = 710, which is why 720 is refused below and 700 is accepted.
  buyer.registrations.get(201)!.limit! += 350 - remainingLimit(buyer, lot.sale)!;
  await page.reload();
  await page.getByRole('button', { name: 'Understood' }).click();
  await page.getByRole('button', { name: 'Autobid', exact: true }).click();
  await page.getByText('Enter the maximum amount').waitFor();
  // The old order of 100 lies below the buyer's own bid of 360, so the sheet must offer a new one
  // instead of showing it.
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

test('a sheet for an order closes by itself once that has won or is cancelled elsewhere, not before', async () => {
  const { page, house } = await openApp({ account: 'buyer@example.test', path: '/sales/lot/201041' });
  const buyer = house.people.byEmail('buyer@example.test')!;
  buyer.registrations.get(201)!.limit = undefined;
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  const sheetsAreClosed = () => expect.poll(() => page.getByRole('dialog').count()).toBe(0);
  await button('Understood').click();
  // Resets the lot, places the order in the house and only then loads the page, so that the button
  // shows the amount from the start. It hands back the house's own lot, for the caller to close or
  // outbid.
  const openOrder = async (id: number, amount: number) => {
    const lot = Object.assign(house.sales.lot(id), { start: 100, price: 0, leader: undefined });
    house.timed.order(buyer, lot, amount);
    await page.goto(`/sales/lot/${id}`);
    await button(`Autobid at €${amount}`).waitFor();
    return lot;
  };

  const won = await openOrder(201041, 100);
  await button('Autobid at €100').click();
  await button('Delete').click();
  await button('Cancel autobid').waitFor();
  // The sheet asks whether to cancel just as the order wins.
  house.timed.close(won);
  await sheetsAreClosed();
  await page.getByText('You have won this lot !').waitFor();
  expect(await page.getByText('Automatic auction delete').count()).toBe(0);
  expect(house.log.read({ match: '/delete' })).toEqual([]);

  const cancelled = await openOrder(201042, 500);
  // The page still shows the order. The tap on its old button must end with the plain “Autobid”
  // and no sheet left open.
  cancelled.orders.delete(buyer.id);
  await button('Autobid at €500').click();
  await button('Autobid').waitFor();
  await sheetsAreClosed();

  const outbid = await openOrder(201043, 500);
  await button('Autobid at €500').click();
  await button('Modify').click();
  house.timed.outbid(outbid, 9001, 600);
  await page.getByText('Ongoing sale: €600').waitFor();
  await page.getByPlaceholder('Amount').fill('700');
  await button('Confirm').click();
  const [answer, lists] = [gate(), 'GET /dozVesko/absentee-bids'];
  // Keeps the edit waiting until the gate opens, so that the lot can close while the request is
  // under way.
  house.rules.add({ match: 'POST /autobids/{lotId}/edit', until: answer.opened });
  await button('Confirm').click();
  const before = house.log.read({ match: lists }).length;
  house.timed.close(outbid);
  // A further read of the orders shows that the app has taken note of the closing. Only then does
  // it mean something that the sheet is still there.
  await expect.poll(() => house.log.read({ match: lists }).length).toBeGreaterThan(before);
  expect(await page.getByText('You wish to bid up to €700').isVisible()).toBe(true);
  // The house now answers, and with the refusal on show the sheet may close.
  answer.open();
  await page.getByText('Lot is closing or already closed').waitFor();
  await sheetsAreClosed();
});
