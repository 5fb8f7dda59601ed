/*
 * Follows timed lots through bidding, losing the line, late bids, signing out and closing. The
 * screens run in browsers, while the tests reach into the same house directly to place rival bids,
 * cut the socket or close a lot. The house's own lot objects change along with this, so prices and
 * next amounts are read from them at the moment they are needed. Most steps depend on order: a
 * failure is armed before the event that would meet it.
 */
import { expect, test } from 'vitest';
import { register, remainingLimit } from '../house/auctions/registrations';
import { password } from '../house/seed/people';
import { Visitor } from '../house/wire/visitor';
import { nextAmount } from '../house/world/sale';
import { Bid } from '../src/backend/online_api/bid';
import { OnlineBidsApi } from '../src/backend/online_api/online-bids-api';
import { openApp } from './app';
import { gate } from './gate';

test('two bidders on a timed lot see who leads, the price and their limits change as it happens', async () => {
  const emails = ['buyer@example.test', 'pro@example.test'] as const;
  const first = await openApp({ account: emails[0] });
  const { house, address } = first;
  const lot = house.sales.get(201).lots[21]!;
  // These two bid through the API without a screen, as the same people whose apps are opened.
  const [buyer, rival] = emails.map((email) => new Visitor(house, address, email)) as [Visitor, Visitor];
  register(house, rival.user, lot.sale);
  // The amount is worked out at each call, so a bid always fits the price that the one before it
  // left.
  const bid = (bidder: Visitor) =>
    bidder
      .api(OnlineBidsApi, '/online/brisel')
      .bidPost({ body: Bid.build({ lotId: lot.id, amount: nextAmount(lot) }) });
  // The rival goes first so that the buyer leads when the pages open.
  await bid(rival);
  await bid(buyer);
  // Enough for one more bid on this lot, but only once the one that leads no longer binds the buyer.
  buyer.user.registrations.get(201)!.limit! += 30 - remainingLimit(buyer.user, lot.sale)!;

  // Joins the house of the first app; with one of its own it would see none of these bids.
  const second = await openApp({ account: emails[1], beside: first });
  const pages = [first.page, second.page];
  await Promise.all(pages.map((page) => page.goto(`/sales/lot/${lot.id}`)));
  // Two apps that start at once take long on a busy machine.
  for (const page of pages) await page.getByRole('button', { name: 'Understood' }).click({ timeout: 30_000 });
  // Screen readers read out what changes in a status.
  const shown = () =>
    Promise.all(pages.map(async (page) => (await page.getByRole('status').allInnerTexts()).join()));
  // Texts stand in the order of the pages, the buyer's first. The pattern is built with the price
  // at the time of the call, so this must come after the bid; [^]* also spans line breaks between
  // the leader and the price.
  const expectLeader = (...texts: string[]) =>
    expect.poll(shown).toEqual(texts.map((text) => expect.stringMatching(`${text}[^]*${lot.price}`)));
  await expectLeader('For you', 'Against you');
  // Only the socket names this lot's end.
  await first.page.getByText('Time remaining').waitFor();
  await bid(rival);
  await expectLeader('Against you', 'For you');
  // The button returns for the buyer only if the app counts the limit again that the overtaken bid
  // had tied up.
  await first.page.getByRole('button', { name: `Bid for €${nextAmount(lot)}` }).waitFor();
  await bid(buyer);
  await expectLeader('For you', 'Against you');
});

test('the app says when timed prices may be out of date, until the connection is back', async () => {
  const { page, house } = await openApp();
  const { line } = house.timed;
  // Cutting before the app has connected would cut nothing.
  await expect.poll(() => line.clients.size).toBe(1);
  // Refusing comes before the cut, or the app could be back at once and the notice might never
  // show.
  line.levers.refuse = true;
  line.cut();
  const notice = page.getByText('The connection is unstable');
  await notice.waitFor();
  line.levers.refuse = false;
  // The app picks the moment of its next attempt, so this wait is a long one.
  await notice.waitFor({ state: 'detached', timeout: 20_000 });
  // Coming back must leave one connection, not a second beside it.
  expect(line.clients.size).toBe(1);
});

test('who is about to bid keeps the lot though it fails to load again after a short loss of the line', async () => {
  const { page, house } = await openApp({ account: 'buyer@example.test', path: '/sales/lot/201040' });
  await page.getByRole('button', { name: 'Understood' }).click();
  const bid = page.getByRole('button', { name: /^Bid for / });
  await bid.waitFor();
  const requests = () => house.log.read({ match: '/dozVesko/lot/201040' });
  // Counted before the cut, so that a higher number later proves that the lot was asked for again.
  const before = requests().length;
  // Fails one load of the lot, the one that follows the cut; later ones are answered as usual.
  house.rules.add({ match: 'GET /dozVesko/lot/{id}', times: 1, status: 500 });
  house.timed.line.cut();
  await expect.poll(() => requests().length).toBeGreaterThan(before);
  // The button may be there but disabled while the line is down, so the click waits for an enabled
  // one.
  await bid.and(page.locator(':enabled')).click();
  await page.getByText('Your bid is binding').waitFor();
});

test('a bid that comes too late says so, and the next one counts', async () => {
  const { page, house } = await openApp({ account: 'buyer@example.test', path: '/sales/lot/201024' });
  const lot = house.sales.lot(201024);
  // A function, as the name changes with the price: after the rival's bid it finds the button with
  // the higher amount.
  const bid = () => page.getByRole('button', { name: `Bid for €${nextAmount(lot)}` });
  const confirm = page.getByRole('button', { name: 'Confirm' });
  await page.getByRole('button', { name: 'Understood' }).click();
  await bid().click();
  await confirm.waitFor();
  // Comes between opening the confirmation and confirming, so the amount on screen is already too
  // low when it is sent.
  house.timed.outbid(lot, 9002);
  // What the buyer has read is sent, though the app knows better by now.
  await bid().waitFor();
  await confirm.click();
  await page.getByText('Your bid amount should be at least').waitFor();
  // The refused bid must not have changed who leads.
  expect(lot.leader).toBe(9002);

  await bid().click();
  await confirm.click();
  await page.getByText('Congratulations!').waitFor();
  expect(lot.leader).toBe(house.people.byEmail('buyer@example.test')!.id);
});

test('a bid that waits to be confirmed goes with its user, who signs out in another tab', async () => {
  const { page, house } = await openApp({ path: '/my-sales' });
  await page.getByRole('button', { name: 'Sign in' }).click();
  await page.getByLabel('Email Address').fill('buyer@example.test');
  await page.getByLabel('Password', { exact: true }).fill(password);
  await page.getByRole('button', { name: 'Sign in', exact: true }).last().click();
  await page.getByText('Purchases').waitFor();
  // A page of the same context shares its storage and cookies, as a second tab does.
  const other = await page.context().newPage();
  await other.goto('/profile');
  await page.goto('/sales/lot/201040');
  await page.getByRole('button', { name: 'Understood' }).click();
  await page.getByRole('button', { name: /^Bid for / }).click();
  const warning = page.getByText('Your bid is binding');
  // The bid must be waiting before the other tab signs out, or its disappearance would prove
  // nothing.
  await warning.waitFor();
  await other.getByText('Logout').click();
  await warning.waitFor({ state: 'detached' });
  await page.getByRole('button', { name: 'Register' }).waitFor();
  expect(house.log.read({ match: 'POST /bid' })).toEqual([]);
});

test('a lot says what it costs though the user’s bids can’t be read, and calls nobody its winner below the reserve', async () => {
  const { page, house } = await openApp({ account: 'buyer@example.test' });
  const match = 'GET /dozVesko/online/highest-bids';
  // Stays in force until the rules are set again, so a repeated request can't clear the error
  // before the test has seen it.
  house.rules.set([{ match, status: 500 }]);
  await page.goto('/sales/lot/201023');
  await page.getByRole('button', { name: 'Understood' }).click();
  const lot = page.getByRole('article').filter({ hasText: 'Lot 23' });
  const again = lot.getByText('Try again');
  // The dot stands for whatever character separates the number from the euro sign.
  const price = lot.getByText(/^80.€$/);
  await again.waitFor();
  await price.waitFor();
  // Holds the answer back, so that the price can be checked while the second attempt is still
  // under way.
  const answer = gate();
  house.rules.set([{ match, until: answer.opened }]);
  await again.click();
  await again.waitFor({ state: 'detached' });
  expect(await price.isVisible()).toBe(true);
  answer.open();
  await lot.getByRole('button', { name: 'Autobid' }).waitFor();

  house.timed.close(house.sales.lot(201023));
  await lot.getByText('Lot closed').waitFor();
  expect(await lot.innerText()).toMatch('Reserve price not reached');
  expect(await lot.innerText()).not.toMatch('You have won');
  await page.reload();
  await lot.getByText('Lot not sold').waitFor();
  // Counting doesn't wait, so it must follow the text above, which shows that the reloaded lot has
  // arrived.
  expect(await page.getByRole('button', { name: 'Organize your delivery' }).count()).toBe(0);
});
