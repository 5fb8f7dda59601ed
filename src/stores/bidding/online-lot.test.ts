/*
 * Tests what the app knows about timed lots while prices, orders and the connection change in a
 * simulated house. A test changes the house, directly or by a bid from the app, then reads the
 * app's providers: the lot as shown, the user's bid on it, the remaining limit and the state of
 * the socket. What travels by socket or request is mostly polled for, while a plain expect demands
 * that it holds at that moment. Levers on the line and rules on requests delay, cut or refuse, to
 * bring about the awkward sequences.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { OnlineEvent_Type } from '#backend/online_event_api/messages_pb';
import { authProvider } from '#backend/session';
import { firstScreenDrawn } from '#platform/first-screen';
import { appLifeCycleProvider } from '#services/life-cycle';
import type { Container } from '#state/provider';
import { remainingLimit } from '../../../house/auctions/registrations';
import type { House } from '../../../house/house';
import { password } from '../../../house/seed/people';
import { hashOf, type Lot, nextAmount } from '../../../house/world/sale';
import { gate } from '../../../tests/gate';
import { hurry } from '../../../tests/hurry';
import { startApp } from '../../../tests/start-app';
import { isOnlineSocketConnectedProvider, type OnlineLotKey, onlineLotBidInfoProvider } from './online-lot';
import { onlineEventSocketNotifierProvider } from './online-sale';
import { remainingLimitProvider } from './remaining-limit';
import { userBidForLotProvider, userBidsNotifierProvider } from './user-bids';

let house: House;
let app: Container;

beforeEach(async () => {
  firstScreenDrawn();
  ({ app, house } = await startApp('buyer@example.test'));
});
afterEach(() => {
  vi.restoreAllMocks();
});

const isConnected = () => app.read(isOnlineSocketConnectedProvider);
/**
 * num counts from 1, unlike the index: lot 22 lies at index 21.
 */
const lotOf = (sale: number, num: number) => house.sales.get(sale).lots[num - 1]!;

/** What a page holds that was loaded now. */
const loaded = (lot: Lot): OnlineLotKey => ({
  lotId: lot.id,
  saleId: lot.sale.id,
  currentAmount: lot.price,
  nextAmount: nextAmount(lot),
  endDate: lot.end,
  hasReachedReservePrice: lot.price >= lot.reserve,
  currentWinnerHash: lot.leader === undefined ? '' : hashOf(lot.leader)!,
});

test('a lot has the values of its page until the socket knows newer ones', async () => {
  const buyer = house.people.byEmail('buyer@example.test')!;
  const lot = lotOf(201, 22);
  const page = loaded(lot);
  const info = (key = page) => app.read(onlineLotBidInfoProvider(key));
  expect(info()).toMatchObject({ currentAmount: 60, endTime: lot.end, isWinner: true });

  await expect.poll(isConnected).toBe(true);
  house.timed.outbid(lot);
  await expect.poll(info).toMatchObject({ currentAmount: lot.price, isWinner: false });
  // A page with a higher price than the socket's is the newer one, and its winner counts with it:
  // the hash is still the buyer's, so the user leads again.
  const newer = { ...page, currentAmount: lot.price + 10 };
  expect(info(newer)).toMatchObject({ currentAmount: newer.currentAmount, isWinner: true });

  house.timed.change(lot, () => house.timed.take(lot, buyer.id, nextAmount(lot)));
  await expect.poll(info).toMatchObject({ currentAmount: lot.price, isWinner: true });
  expect(app.read(remainingLimitProvider(201))).toBe(remainingLimit(buyer, lot.sale));

  // End times are in seconds. The lot is open, so rescheduled would take an earlier date as well.
  const closingDate = lot.end + 500;
  house.timed.line.tell({
    type: OnlineEvent_Type.RESCHEDULELOTS,
    rescheduleLots: { saleId: 201, lotsWithClosingDate: [{ id: lot.id, closingDate }] },
  });
  await expect.poll(() => info().endTime).toBe(closingDate);
});

test('no screen sees the limit after a bid beside the price before it', async () => {
  const buyer = house.people.byEmail('buyer@example.test')!;
  const lot = lotOf(201, 24);
  const page = loaded(lot);
  await expect.poll(isConnected).toBe(true);
  // The first value of the limit must be there already, or its arrival would count as a change and
  // add a price to the list.
  await expect.poll(() => app.read(remainingLimitProvider(201))).toBeDefined();
  const prices: number[] = [];
  // What is drawn follows once the event has been heard.
  const draw = () => prices.push(app.read(onlineLotBidInfoProvider(page)).currentAmount);
  app.listen(remainingLimitProvider(201), () => queueMicrotask(draw));
  house.timed.change(lot, () => house.timed.take(lot, buyer.id, nextAmount(lot)));
  const led = lot.price;
  await expect.poll(() => prices).toEqual([led]);
  house.timed.outbid(lot);
  await expect.poll(() => prices).toEqual([led, lot.price]);
});

test('who has just bid leads though the event of the bid is late', async () => {
  const lot = lotOf(201, 24);
  const page = loaded(lot);
  const info = () => app.read(onlineLotBidInfoProvider(page));
  await expect.poll(isConnected).toBe(true);
  // With events held back this long, what info shows right after a call can't come from the event
  // of that bid.
  house.timed.line.levers.delay = 3000;
  const amount = nextAmount(lot);
  expect(info()).toMatchObject({ nextAmount: amount, isWinner: false });
  const bids = app.read(userBidsNotifierProvider.notifier);
  await bids.addBidOnline({ lotId: lot.id, saleId: 201, amount });
  expect(info()).toMatchObject({ currentAmount: amount, nextAmount: nextAmount(lot), isWinner: true });

  // Also when the answer is lost.
  house.timed.outbid(lot);
  const next = nextAmount(lot);
  house.rules.add({ match: 'POST /bid', times: 1, after: true, cut: true });
  await bids.addBidOnline({ lotId: lot.id, saleId: 201, amount: next });
  // No polling: the bid counts by the time the call ends, though its answer never arrived.
  expect(info()).toMatchObject({ currentAmount: next, isWinner: true });

  // An answer that doesn't say who leads leaves that to the event.
  house.timed.outbid(lot);
  house.rules.add({ match: 'POST /bid', times: 1, patch: { isWinning: undefined } });
  await bids.addBidOnline({ lotId: lot.id, saleId: 201, amount: nextAmount(lot) });
  // Still the bid before: the events of being outbid and of the new bid are both on their way, and
  // the answer gave no winner to go by.
  expect(info()).toMatchObject({ currentAmount: next, isWinner: true });
});

test('a lot that is withdrawn before the answer to a bid comes is not won', async () => {
  const lot = lotOf(201, 24);
  const page = loaded(lot);
  const info = () => app.read(onlineLotBidInfoProvider(page));
  await expect.poll(isConnected).toBe(true);
  const answer = gate();
  // The house takes the bid at once and only its answer waits, so the withdrawal gets in between.
  house.rules.add({ match: 'POST /bid', times: 1, after: true, until: answer.opened });
  const bid = { lotId: lot.id, saleId: 201, amount: nextAmount(lot) };
  const placed = app.read(userBidsNotifierProvider.notifier).addBidOnline(bid);
  await expect.poll(() => info().isWinner).toBe(true);
  house.timed.withdraw(lot);
  await expect.poll(() => info().endTime).toBe(0);
  answer.open();
  await placed;
  // The late answer to a bid that was leading must not open the lot again: a withdrawn one stays
  // at amount 0 with no winner.
  expect(info()).toMatchObject({ currentAmount: 0, isWinner: false });
  expect(app.read(userBidForLotProvider(lot.id))).toBeUndefined();
});

test('a withdrawn lot is closed whatever its page says, and leaves the bids', async () => {
  const lot = lotOf(201, 22);
  const page = loaded(lot);
  const info = () => app.read(onlineLotBidInfoProvider(page));
  await expect.poll(() => app.read(userBidForLotProvider(lot.id))).toBe(60);
  await expect.poll(isConnected).toBe(true);
  house.timed.withdraw(lot);
  await expect.poll(info).toMatchObject({ currentAmount: 0, endTime: 0, isWinner: false });
  expect(app.read(userBidForLotProvider(lot.id))).toBeUndefined();

  // A house that no longer speaks of the lot has not put it up again.
  lot.sale.lots.splice(21, 1);
  // Coming back brings a new INIT without the lot. The withdrawn lots of the former list are
  // carried over into the new one, as otherwise the page's own end date would show this one as
  // open.
  const lifeCycle = app.read(appLifeCycleProvider);
  await lifeCycle.pause();
  expect(isConnected()).toBe(false);
  await lifeCycle.resume(() => true);
  await expect.poll(isConnected).toBe(true);
  expect(info().endTime).toBe(0);
});

test('each loss in a row waits longer; an event or a return to the app starts over', async () => {
  await expect.poll(isConnected).toBe(true);
  const waits: number[] = [];
  // Taken before the spy is set, which would otherwise call itself without end.
  const { setTimeout } = globalThis;
  vi.spyOn(globalThis, 'setTimeout').mockImplementation(((callback: () => void, wait = 0, ...rest: []) => {
    // Requests give up after 5000.
    const isWait = wait >= 2000 && wait < 13_000 && wait !== 5000;
    // The band runs from the shortest wait, 2000, to just under the longest, 8000 + 5000. Leaving
    // out 5000 loses none of them: the second wait stays below it and the third starts at 6000.
    if (isWait) waits.push(wait);
    // Waits are noted at full length but last only 1, so the test needn't sit through them.
    return setTimeout(callback, isWait ? 1 : wait, ...rest);
  }) as typeof setTimeout);
  const { line } = house.timed;
  line.levers.refuse = true;
  line.cut();
  await expect.poll(() => waits.length).toBeGreaterThan(5);
  line.levers.refuse = false;
  await expect.poll(isConnected).toBe(true);

  const losses = waits.length;
  const states: [kind: string, sales: number][] = [];
  app.listen(onlineEventSocketNotifierProvider, ({ kind, lots }) => states.push([kind, lots.size]));
  line.tell({ type: OnlineEvent_Type.CLOSE });
  await expect.poll(() => states.length).toBe(2);
  const sales = states[0]![1];
  expect(sales).toBeGreaterThan(0);
  expect(states).toEqual([
    ['disconnected', sales],
    ['connected', sales],
  ]);
  expect(waits).toHaveLength(losses + 1);
  // The first five belong to the losses in a row, where the step stops growing at 8000; the last
  // is the loss after CLOSE, back at 2000. A wait lies between its step and step plus spread: the
  // second from 4000 to under 5000.
  const steps = [2000, 4000, 6000, 8000, 8000, 2000];
  const spreads = [500, 1000, 2000, 5000, 5000, 500];
  for (const [index, wait] of [...waits.slice(0, 5), waits.at(-1)!].entries()) {
    expect(wait - steps[index]!).toBeGreaterThanOrEqual(0);
    expect(wait - steps[index]!).toBeLessThan(spreads[index]!);
  }

  const lifeCycle = app.read(appLifeCycleProvider);
  await lifeCycle.pause();
  expect(isConnected()).toBe(false);
  await expect.poll(() => line.clients.size).toBe(0);
  // A pause closes the line on purpose and so schedules no new attempt.
  expect(waits).toHaveLength(losses + 1);
  await lifeCycle.resume(() => true);
  await expect.poll(isConnected).toBe(true);
  expect(line.clients.size).toBe(1);
});

test('an order that the user changes on another device is known here, too', async () => {
  hurry();
  const buyer = house.people.byEmail('buyer@example.test')!;
  const lot = lotOf(201, 24);
  const amount = () => app.read(userBidForLotProvider(lot.id));
  await expect.poll(amount).toBeDefined();
  await expect.poll(isConnected).toBe(true);
  for (const wanted of [200, 300]) {
    house.timed.order(buyer, lot, wanted);
    await expect.poll(amount).toBe(wanted);
  }

  // Without a limit nothing but the user's lead tells of it.
  buyer.registrations.get(201)!.limit = undefined;
  const other = lotOf(201, 40);
  // The order lies above the price the user will lead at, so finding this amount shows that the
  // order itself was read, not just the price in the event.
  const highest = nextAmount(other) + 100;
  house.timed.order(buyer, other, highest);
  await expect.poll(() => app.read(userBidForLotProvider(other.id))).toBe(highest);
});

test('in a busy sale the user’s bids are read anew only when a bid has moved their limit', async () => {
  hurry();
  const [led, other] = [lotOf(201, 22), lotOf(201, 40)];
  const asked = () => house.log.read({ match: 'GET /dozVesko/online/highest-bids' }).length;
  await expect.poll(isConnected).toBe(true);
  await expect.poll(() => app.read(remainingLimitProvider(201))).toBeDefined();
  await expect
    .poll(() => app.read(userBidsNotifierProvider))
    .toMatchObject({ kind: 'data', isLoading: false });
  // Counted once the first load has ended, or that load could pass for one caused by a bid.
  const before = asked();
  const page = loaded(other);
  for (let bids = 0; bids < 5; bids++) {
    house.timed.outbid(other);
    // Each bid must have been heard before the next, or the count below could be taken before the
    // events arrive.
    await expect.poll(() => app.read(onlineLotBidInfoProvider(page)).currentAmount).toBe(other.price);
  }
  expect(asked()).toBe(before);
  house.timed.outbid(led);
  await expect.poll(asked).toBeGreaterThan(before);
});

test('what happened to the user while the app was away is known on return', async () => {
  const buyer = house.people.byEmail('buyer@example.test')!;
  const [outbid, led] = [lotOf(201, 22), lotOf(201, 24)];
  const limit = () => app.read(remainingLimitProvider(201));
  await expect.poll(isConnected).toBe(true);
  await expect.poll(limit).toBeDefined();
  await expect.poll(() => app.read(userBidForLotProvider(outbid.id))).toBe(60);
  const before = limit();

  const lifeCycle = app.read(appLifeCycleProvider);
  await lifeCycle.pause();
  house.timed.outbid(outbid);
  // From another device.
  house.timed.change(led, () => house.timed.take(led, buyer.id, nextAmount(led)));
  const cancelled = lotOf(102, 21);
  expect(app.read(userBidForLotProvider(cancelled.id))).toBeDefined();
  cancelled.orders.delete(buyer.id);
  await lifeCycle.resume(() => true);
  await expect.poll(limit).toBe(remainingLimit(buyer, outbid.sale));
  expect(limit()).not.toBe(before);
  expect(app.read(userBidForLotProvider(led.id))).toBe(led.price);
  // The order was deleted straight from the house's records. It goes here because a list of orders
  // replaces the known ones, whereas bids are merged and stay.
  await expect.poll(() => app.read(userBidForLotProvider(cancelled.id))).toBeUndefined();
});

test('until the house has said how all lots stand, prices don’t pass for current ones', async () => {
  const { line } = house.timed;
  const lot = lotOf(201, 22);
  await expect.poll(isConnected).toBe(true);
  line.levers.noInit = true;
  line.cut();
  await expect.poll(isConnected).toBe(false);
  // The first wait after a loss is 2000 to 2500, longer than a poll goes on by default.
  await expect.poll(() => line.clients.size, { timeout: 5000 }).toBe(1);
  house.timed.outbid(lot);
  await expect.poll(() => app.read(onlineLotBidInfoProvider(loaded(lot))).isWinner).toBe(false);
  // An open line is not enough: connected means that INIT has come.
  expect(isConnected()).toBe(false);
});

test('another user starts with one new connection and without the former lots', async () => {
  await expect.poll(isConnected).toBe(true);
  const states: number[] = [];
  app.listen(onlineEventSocketNotifierProvider, ({ lots }) => states.push(lots.size));
  await app.read(authProvider.notifier).signIn('pro@example.test', password);
  await expect.poll(() => states.at(-1)).toBeGreaterThan(0);
  // The first state after the change of user is empty, so the new user doesn't start from the
  // former one's lots; the next ones come with a new INIT.
  expect(states[0]).toBe(0);
  expect(house.timed.line.clients.size).toBe(1);
});
