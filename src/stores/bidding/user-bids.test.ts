/*
 * Plays the user's bids through a whole app against a simulated house, and checks what the store
 * returns, the amounts it shows and the requests that reach the house. Before each test a new
 * house replaces `house`; the test may prepare it and then calls `start`, which fills `app`, and
 * the helpers read both anew at each call. `house.rules` bends the house's answers: `add` puts a
 * rule beside the others, `set` replaces them all. Changes made directly in the house often stand
 * for other users or devices, and gates fix the order in which requests, news and answers meet.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { authProvider, userDetailsProvider } from '#backend/session';
import { firstScreenDrawn } from '#platform/first-screen';
import { appLifeCycleProvider } from '#services/life-cycle';
import type { AsyncValue } from '#state/async';
import type { Container } from '#state/provider';
import { register, registrationRecord, remainingLimit } from '../../../house/auctions/registrations';
import { createHouse, type House } from '../../../house/house';
import { password } from '../../../house/seed/people';
import type { Rule } from '../../../house/wire/rules';
import { isOpen, type Lot, nextAmount, stepAt } from '../../../house/world/sale';
import { gate } from '../../../tests/gate';
import { hurry } from '../../../tests/hurry';
import { severeRecords } from '../../../tests/severe';
import { startApp } from '../../../tests/start-app';
import { isOnlineSocketConnectedProvider, onlineSocketInfoByLotProvider } from './online-lot';
import { registrationsProvider } from './registrations';
import { remainingLimitProvider } from './remaining-limit';
import {
  hasOnlineBidOnLotProvider,
  onlineBidErrorCodeProvider,
  ordersUnderWayProvider,
  userBidForLotProvider,
  userBidsNotifierProvider,
  userOnlineAutoBidForLot,
} from './user-bids';
import type { UserBidsData } from './user-bids-data';

/**
 * These strings both pick the requests that a rule alters and count requests in the log, so a
 * changed path has to be changed in both uses at once.
 */
const highestBids = 'GET /dozVesko/online/highest-bids';
const orders = 'GET /dozVesko/absentee-bids';

let house: House;
let app: Container;

/**
 * What is to affect the first load, such as a failing list, has to be set in the house before this
 * is called.
 */
async function start() {
  ({ app } = await startApp('buyer@example.test', house));
}

beforeEach(() => {
  firstScreenDrawn();
  house = createHouse();
});
afterEach(() => vi.restoreAllMocks());

const state = (): AsyncValue<UserBidsData> => app.read(userBidsNotifierProvider);
const bids = () => app.read(userBidsNotifierProvider.notifier);
/**
 * Waits for a first answer. A state of 'error' doesn't pass, so tests of a failed load look for
 * that themselves.
 */
const loaded = () => expect.poll(() => state().kind).toBe('data');
const amountOn = (lotId: number) => app.read(userBidForLotProvider(lotId));
/**
 * `num` counts from 1 and the list from 0: `lotOf(201, 24)` is the lot at index 23.
 */
const lotOf = (sale: number, num: number) => house.sales.get(sale).lots[num - 1]!;
/**
 * The default amount is worked out at each call from the lot as it then stands in the house, so
 * the same lot gives a higher amount once somebody has bid.
 */
const order = (lot: Lot, amount = nextAmount(lot)) => ({ lotId: lot.id, saleId: lot.sale.id, amount });
const buyer = () => house.people.byEmail('buyer@example.test')!;
const failure = () => app.read(onlineBidErrorCodeProvider)?.messageCode;

test('a bid accepted while older lists are on their way stays, and is there all the while', async () => {
  await start();
  await loaded();
  const bid = order(lotOf(201, 24));
  // Collects each amount that the lot changes to. Had the bid been taken out for a moment and put
  // back, `undefined` would be in here too.
  const seen = new Set<unknown>();
  app.listen(userBidForLotProvider(bid.lotId), (amount) => seen.add(amount));

  // The refresh starts before the bid, so its lists are the older ones. The rule comes last
  // because it needs the promise `placed`: it holds back an empty list until the bid is through.
  const refreshed = bids().refresh();
  const placed = bids().addBidOnline(bid);
  house.rules.add({ match: highestBids, times: 1, until: placed, body: '{"bids":[]}' });
  expect(await placed).toBe(true);
  const left = remainingLimit(buyer(), house.sales.get(201));
  await expect.poll(() => app.read(remainingLimitProvider(201))).toBe(left);
  await refreshed;
  expect([...seen]).toEqual([bid.amount]);
});

test('every order is in the store once the house has taken it', async () => {
  await start();
  await loaded();
  const reports = severeRecords();
  const lot = lotOf(201, 24);
  // One step above the next amount, so that the bid which the order places can stay below the
  // order. The check of `lot.price` further down needs that gap.
  const online = order(lot, nextAmount(lot) + stepAt(nextAmount(lot)));
  const more = online.amount + stepAt(online.amount);
  const live = order(lotOf(102, 23), 400);
  const store = bids();

  expect(await store.addAutobidOnline(online)).toBe(true);
  expect(amountOn(online.lotId)).toBe(online.amount);
  expect(await store.editAutobidOnline({ ...online, amount: more })).toBe(true);
  expect(amountOn(online.lotId)).toBe(more);
  expect(await store.deleteAutobidOnline(online)).toBe(true);
  // The bid that the order had placed stands, and it was lower.
  await expect.poll(() => amountOn(online.lotId)).toBe(lot.price);
  // Shows that the amount left after the deletion is the bid's and not the order's, which would
  // look the same if both were equal.
  expect(lot.price).toBeLessThan(online.amount);
  expect(app.read(hasOnlineBidOnLotProvider(online.lotId))).toBe(true);

  expect(await store.addLiveAutobid(live)).toBe(true);
  expect(amountOn(live.lotId)).toBe(400);
  expect(await store.editAutobidLive({ ...live, amount: 500 })).toBe(true);
  expect(amountOn(live.lotId)).toBe(500);
  expect(await store.deleteAutobidLive(live)).toBe(true);
  // Unlike the online order above, the live one has left no bid behind, so nothing remains once it
  // is deleted.
  expect(amountOn(live.lotId)).toBeUndefined();
  expect(app.read(hasOnlineBidOnLotProvider(live.lotId))).toBe(false);
  expect(reports).toEqual([]);
});

test('who has bid on a lot is known to have done so when it has closed, though the house lists that no more', async () => {
  await start();
  await loaded();
  const lot = lotOf(201, 22);
  // The lot closes before the reload, so the lists read then lack it. That the user has bid, 60
  // from the start, must be remembered from before.
  house.timed.close(lot);
  await bids().reload();
  expect(app.read(hasOnlineBidOnLotProvider(lot.id))).toBe(true);
});

test('a refusal leaves the bids as they are and gives its reason until that is told', async () => {
  await start();
  await loaded();
  const lot = lotOf(201, 24);
  expect(await bids().addBidOnline(order(lot, 1))).toBe(false);
  expect(failure()).toBe('bid.amount.should.be.higher');
  // A refusal concerns the one order: it is told by its code, and the bids that are loaded don't
  // turn into an error.
  expect(state().kind).toBe('data');
  bids().ackBidError();
  expect(failure()).toBeUndefined();
});

test('a bid that somebody’s order outbids at once stands, and doesn’t lead', async () => {
  await start();
  await loaded();
  const lot = lotOf(201, 24);
  // A rival's standing order of 500, which outbids both bids below as soon as they are placed.
  lot.orders.set(9001, { id: 1, amount: 500 });
  // The answer may not say who leads.
  for (const patch of [{}, { isWinning: undefined }]) {
    house.rules.add({ match: 'POST /bid', times: 1, patch });
    // Built inside the loop, because the first bid and its outbidding have raised the price: the
    // amount of the first round would be too low in the second.
    const bid = order(lot);
    // False without an error code means that the bid was taken but doesn't lead; a refusal gives
    // false with a code.
    expect(await bids().addBidOnline(bid)).toBe(false);
    expect(failure()).toBeUndefined();
    expect(amountOn(lot.id)).toBe(bid.amount);
  }
});

test('what was cancelled on another device is gone here too, at the latest when it is cancelled again', async () => {
  hurry();
  await start();
  await loaded();
  const lot = lotOf(102, 21);
  const [edited, cancelled] = [lot, lotOf(102, 22)];
  // Taken straight out of the house's records, so the app still shows both orders when it cancels
  // one of them.
  for (const { orders } of [edited, cancelled]) orders.delete(buyer().id);
  // The house has no such order any more, yet this counts as done, since what the user wants has
  // come about.
  expect(await bids().deleteAutobidLive(order(cancelled))).toBe(true);
  expect(failure()).toBeUndefined();
  expect(amountOn(cancelled.id)).toBeUndefined();
  // Nothing in the app cancels this one, so it has to learn from the house that the order is gone;
  // hence a poll and not a check at once.
  await expect.poll(() => amountOn(edited.id)).toBeUndefined();
});

test('an order on its way blocks its own lot, and only that', async () => {
  await start();
  await loaded();
  const [one, other] = [order(lotOf(201, 24)), order(lotOf(201, 40))];
  const underWay = () => [...app.read(ordersUnderWayProvider)];
  const answer = gate();
  house.rules.add({ match: 'POST /bid', times: 1, until: answer.opened });
  const first = bids().addBidOnline(one);
  // The rule holds one request, whichever comes first. Without this wait the bid on the other lot
  // could be the one caught at the gate.
  await expect.poll(() => house.log.read({ match: 'POST /bid' }).length).toBe(1);
  // Turned down in the app itself: the log at the end has no request for an automatic bid.
  expect(await bids().addAutobidOnline(one)).toBe(false);
  expect(await bids().addBidOnline(other)).toBe(true);
  // The other lot's bid is finished and has left the set, while the first still waits for its
  // answer.
  expect(underWay()).toEqual([one.lotId]);
  answer.open();
  expect(await first).toBe(true);
  expect(underWay()).toEqual([]);
  expect(house.log.read({ match: 'POST /autobids' })).toEqual([]);
});

test('a bid costs three requests, and ten in a row cost twelve', async () => {
  await start();
  await loaded();
  await expect.poll(() => app.read(isOnlineSocketConnectedProvider)).toBe(true);
  // Waits until the registrations and the user's details are there, so that their requests don't
  // fall into the counts below.
  await Promise.all(
    [registrationsProvider, userDetailsProvider].map(({ future }) => app.read<unknown>(future)),
  );
  // High enough for eleven bids, so that none is refused for the limit.
  buyer().registrations.get(201)!.limit = 50_000;
  // Lots that the buyer leads already are left out. `splice` then takes lots away from this list,
  // so the second round bids on others than the first.
  const free = house.sales.get(201).lots.filter((lot) => isOpen(lot) && lot.leader !== buyer().id);
  const requests = (match: string) => house.log.read({ match }).length;
  for (const count of [1, 10]) {
    house.log.clear();
    for (const lot of free.splice(0, count)) expect(await bids().addBidOnline(order(lot))).toBe(true);
    // Both lists are read once for the whole row, not once for each bid.
    await expect.poll(() => [highestBids, orders].map(requests)).toEqual([1, 1]);
    // ' /' stands between method and path, so this counts all requests: 1 + 2 = 3 for one bid and
    // 10 + 2 = 12 for ten.
    expect(requests(' /')).toBe(count + 2);
  }
});

test('who is outbid has their limit back, though the registrations still tell of their lead', async () => {
  await start();
  await loaded();
  await expect.poll(() => app.read(isOnlineSocketConnectedProvider)).toBe(true);
  await app.read(registrationsProvider.future);
  const lot = lotOf(201, 24);
  const registration = buyer().registrations.get(201)!;
  const limit = () => app.read(remainingLimitProvider(201));
  const before = limit()!;
  expect(await bids().addBidOnline(order(lot))).toBe(true);
  expect(limit()).toBeLessThan(before);
  // Written down while the buyer still leads. The rule then gives this same answer after the lead
  // is lost, as a list that lags behind would.
  const registrationsInfos = [registrationRecord(buyer(), registration, house.clock.seconds)];
  house.rules.add({ match: 'GET /dozVesko/registrations', body: JSON.stringify({ registrationsInfos }) });
  house.timed.outbid(lot);
  await expect.poll(limit).toBe(before);
  const limits: unknown[] = [];
  // Listens from here on, when the limit is back, so that any change recorded is one that the old
  // list has caused.
  app.listen(remainingLimitProvider(201), (value) => limits.push(value));
  // A page is opened, as after each bid.
  app.invalidate(registrationsProvider);
  // The old list has arrived by now. `follow` doesn't take its limit, since it was asked for
  // before `settledAt`, and has the list read again later.
  await expect.poll(() => app.read(registrationsProvider)).toMatchObject({ isLoading: false });
  // Without the rule the later reading tells the true limit. That equals the one shown, so
  // `follow` returns at once and `limits` stays empty.
  house.rules.set([]);
  await expect.poll(() => house.log.read({ match: orders }).length).toBeGreaterThan(1);
  expect(limits).toEqual([]);
});

test('an order from another device shows, though the lists lag behind', async () => {
  house.rules.set([highestBids, orders].map((match) => ({ match, behind: 3000 })));
  await start();
  await loaded();
  await expect.poll(() => app.read(isOnlineSocketConnectedProvider)).toBe(true);
  buyer().registrations.get(201)!.limit = 50_000;
  // A second app for the same user and house plays the other device. It comes from `startApp` and
  // not from `start`, which would replace `app`.
  const { app: other } = await startApp('buyer@example.test', house);
  const lot = lotOf(201, 24);
  const elsewhere = other.read(userBidsNotifierProvider.notifier);
  expect(await elsewhere.addAutobidOnline(order(lot, 5000))).toBe(true);
  await expect.poll(() => app.read(userOnlineAutoBidForLot(lot.id))).toBe(5000);
  expect(await elsewhere.deleteAutobidOnline(order(lot))).toBe(true);
  await expect.poll(() => app.read(userOnlineAutoBidForLot(lot.id))).toBeUndefined();
});

test('lists that lag behind take no order back, nor let one pass for failed whose answer was lost', async () => {
  const registrations = 'GET /dozVesko/registrations';
  house.rules.set([orders, registrations].map((match) => ({ match, behind: 3000 })));
  buyer().registrations.get(201)!.limit = 50_000;
  await start();
  await loaded();
  const lot = lotOf(201, 40);
  const limit = () => app.read(remainingLimitProvider(201));
  await app.read(registrationsProvider.future);
  const before = limit()!;
  const shown = () => app.read(userOnlineAutoBidForLot(lot.id));
  expect(await bids().addAutobidOnline(order(lot, 8000))).toBe(true);
  await bids().reload();
  // The list just read is too old to contain the order; that it is missing there must not remove
  // it.
  expect(shown()).toBe(8000);
  // Another page is opened.
  app.invalidate(registrationsProvider);
  await expect.poll(() => app.read(registrationsProvider)).toMatchObject({ isLoading: false });
  // The whole order counts against the limit, whatever the lot's price: from 50,000 less what is
  // bound already, another 8000 go.
  await expect.poll(limit).toBe(before - 8000);
  expect(shown()).toBe(8000);

  await bids().reload();
  // `cut` loses the answer. With `after` the house has carried out the request by then; without it
  // the house never hears of it.
  house.rules.add({ match: 'POST /autobids/{lotId}/edit', times: 1, after: true, cut: true });
  // True though the answer is lost and the lagging list can still show 8000: an old amount is no
  // proof that the change to 9000 has failed.
  expect(await bids().editAutobidOnline(order(lot, 9000))).toBe(true);
  expect(failure()).toBeUndefined();
  expect(await bids().deleteAutobidOnline(order(lot))).toBe(true);
  await bids().reload();
  expect(shown()).toBeUndefined();
});

test('an order that the house was never told to cancel stands, though its lists lack it still', async () => {
  house.rules.set([{ match: orders, behind: 3000 }]);
  await start();
  await loaded();
  const lot = lotOf(102, 23);
  expect(await bids().addLiveAutobid(order(lot, 8000))).toBe(true);
  house.rules.add({ match: 'DELETE /dozVesko/autobid-live', times: 1, cut: true });
  // The request is cut off before the house acts, so the order stands. The lagging list lacks it
  // for another reason, and must not be read as a sign that the cancelling worked.
  expect(await bids().deleteAutobidLive(order(lot))).toBe(false);
  expect(amountOn(lot.id)).toBe(8000);
});

test('when an answer is lost, the house’s lists say what became of the order', async () => {
  hurry();
  await start();
  await loaded();
  const lot = lotOf(201, 24);
  const first = order(lot);
  house.rules.add({ match: 'POST /bid', times: 1, after: true, cut: true });
  // Neither does any question come through for more than half a minute.
  house.rules.add({ match: highestBids, times: 20, cut: true });
  expect(await bids().addBidOnline(first)).toBe(true);
  expect(amountOn(first.lotId)).toBe(first.amount);

  // An older bid that stands says nothing of the new one.
  for (const [num, former] of [
    [40, undefined],
    [22, 60],
  ] as const) {
    const lost = order(lotOf(201, num));
    // Without `after` the bid never gets to the house. On lot 22 the list still shows the former
    // 60, less than the bid that was sent, so it doesn't prove that one placed.
    house.rules.add({ match: 'POST /bid', times: 1, cut: true });
    expect(await bids().addBidOnline(lost)).toBe(false);
    expect(failure()).toBe('unknown');
    expect(amountOn(lost.lotId)).toBe(former);
    bids().ackBidError();
  }

  // The order is taken, but the empty body can't tell so; it is treated like an answer that was
  // lost.
  house.rules.add({ match: 'POST /autobids', times: 1, after: true, body: '' });
  expect(await bids().addAutobidOnline(order(lot))).toBe(true);
  expect(failure()).toBeUndefined();
});

test('what became of a bid is known though the user’s limit moves all the time', async () => {
  await start();
  await loaded();
  await expect.poll(() => app.read(isOnlineSocketConnectedProvider)).toBe(true);
  // News of the limit and of another lot pours in. If each piece of it made the store start its
  // reading over, the fate of the bid would never be settled.
  const busy = setInterval(() => {
    buyer().registrations.get(201)!.limit!++;
    house.timed.outbid(lotOf(201, 40));
  }, 20);
  // Stops the interval even when an expectation fails, so that it can't go on into the next test.
  onTestFinished(() => clearInterval(busy));
  // Slow enough for news to come while a list is on its way.
  house.rules.add({ match: highestBids, delay: 100 });
  house.rules.add({ match: 'POST /bid', times: 1, after: true, cut: true });
  const bid = order(lotOf(201, 24));
  expect(await bids().addBidOnline(bid)).toBe(true);
  expect(amountOn(bid.lotId)).toBe(bid.amount);
  // Nor does pulling for new lists go on for ever.
  await bids().refresh();
});

test('whom the house tells little of their bids can bid, and no gap tells that an order has failed', async () => {
  hurry();
  const known = lotOf(201, 22);
  // One entry lacks its lot, one its amount, and the third is whole. The broken ones are passed
  // over, and 60 remains for the known lot.
  const body = JSON.stringify({ bids: [{ amount: 5 }, { lot: known.id }, { lot: known.id, amount: 60 }] });
  house.rules.set([
    { match: highestBids, body },
    { match: orders, status: 404 },
  ]);
  await start();
  await loaded();
  expect(amountOn(known.id)).toBe(60);

  const bid = order(lotOf(201, 24));
  house.rules.add({ match: 'POST /bid', times: 1, after: true, cut: true });
  expect(await bids().addBidOnline(bid)).toBe(true);
  expect(amountOn(bid.lotId)).toBe(bid.amount);

  const autobid = order(lotOf(201, 40), 9000);
  // The rule serves one request, so it is added anew with each order.
  const placeLost = () => {
    house.rules.add({ match: 'POST /autobids', times: 1, after: true, cut: true });
    return bids().addAutobidOnline(autobid);
  };
  buyer().registrations.get(201)!.limit = undefined;
  // Replaces the rules above as well. The list of orders is refused three times and then answers,
  // so the store has to go on asking until it does.
  house.rules.set([{ match: orders, status: 404, times: 3 }]);
  expect(await placeLost()).toBe(true);
  expect(amountOn(autobid.lotId)).toBe(9000);

  house.rules.add({ match: 'POST /bid', times: 1, after: true, cut: true });
  house.rules.add({ match: 'GET /dozVesko/lot/{id}', times: 1, body: '{}' });
  expect(await bids().addBidOnline(order(lotOf(201, 41)))).toBe(true);

  // But not for ever.
  house.rules.set([{ match: orders, status: 403 }]);
  // Now the list is refused each time. The order has reached the house, but as nothing confirms
  // it, it ends as failed with an unknown reason.
  expect(await placeLost()).toBe(false);
  expect(failure()).toBe('unknown');
});

test('who orders in the last seconds of a lot can try again as soon as the house has failed', async () => {
  await start();
  await loaded();
  const lot = lotOf(201, 24);
  const close = () => {
    // Sets the end by the house's clock at the time of the call, so the second use leaves as many
    // seconds as the first.
    lot.end = house.clock.seconds + 14;
  };
  close();
  house.rules.add({ match: 'POST /autobids', times: 1, status: 503 });
  expect(await bids().addAutobidOnline(order(lot))).toBe(false);
  lot.endsOnTime = true;
  expect(await bids().addBidOnline(order(lot))).toBe(true);
  // Takes the lead from the buyer, so that there is reason for another bid.
  house.timed.outbid(lot);
  house.rules.add({ match: 'POST /bid', times: 1, after: true, cut: true });
  expect(await bids().addBidOnline(order(lot))).toBe(true);
  // Accepted right after a lost answer: the lot is no longer blocked by the bid before it.
  expect(await bids().addAutobidOnline(order(lot))).toBe(true);

  // Lists that lag behind deny what stands; it shows all the same.
  house.rules.set([{ match: orders, behind: 3000 }]);
  await bids().refresh();
  close();
  house.rules.add({ match: 'POST /autobids/{lotId}/edit', times: 1, after: true, cut: true });
  // The house has taken the 500, but the lagging lists don't confirm it before the lot's end.
  // False means here that this isn't known, not that the order was refused; the amount shows
  // later.
  expect(await bids().editAutobidOnline(order(lot, 500))).toBe(false);
  await expect.poll(() => amountOn(lot.id)).toBe(500);
});

test('an order from another device is not missed while the bids load, nor does it hold them up', async () => {
  hurry();
  const lot = lotOf(201, 40);
  buyer().registrations.get(201)!.limit = undefined;
  const [older, newer] = [gate(), gate()];
  // The first reading of the bids waits at `older`, the second at `newer`.
  for (const { opened } of [older, newer]) house.rules.add({ match: highestBids, times: 1, until: opened });
  await start();
  await expect.poll(() => app.read(isOnlineSocketConnectedProvider)).toBe(true);
  // The first list of orders has been asked for before the order below exists, so that reading can
  // miss it.
  await expect.poll(() => house.log.read({ match: orders }).length).toBe(1);
  house.timed.order(buyer(), lot, 9000);
  const told = onlineSocketInfoByLotProvider({ lotId: lot.id, saleId: 201 });
  await expect.poll(() => app.read(told)?.currentWinnerId).toBe(buyer().id);
  // `loaded` has to pass while `newer` is still shut: the bids are shown without waiting for the
  // second reading, which then brings the 9000.
  older.open();
  await loaded();
  newer.open();
  await expect.poll(() => amountOn(lot.id)).toBe(9000);
});

test('a late answer to a bid brings back neither a limit nor a lead that has moved since', async () => {
  hurry();
  await start();
  await loaded();
  await expect.poll(() => app.read(isOnlineSocketConnectedProvider)).toBe(true);
  const lot = lotOf(201, 24);
  const limit = () => app.read(remainingLimitProvider(201));
  const limits: unknown[] = [];
  app.listen(remainingLimitProvider(201), (value) => limits.push(value));
  const answer = gate();
  // The house takes the bid at once, but its answer waits at the gate while the sockets bring
  // newer news.
  house.rules.add({ match: 'POST /bid', times: 1, after: true, until: answer.opened });
  const placed = bids().addBidOnline(order(lot));
  const left = () => remainingLimit(buyer(), lot.sale);
  await expect.poll(() => lot.leader).toBe(buyer().id);
  await expect.poll(limit).toBe(left());
  house.timed.outbid(lot);
  await expect.poll(limit).toBe(left());
  // The changes up to here are rightful ones. From now on there must be none.
  limits.length = 0;
  const lists = () => house.log.read({ match: 'GET /dozVesko/registrations' }).length;
  const before = lists();
  // The limit has moved twice since the bid went out, down and up again. So `hearAnswer` doesn't
  // take the older limit that now arrives, but has the registrations read again once `lag` has
  // passed.
  answer.open();
  await placed;
  await expect.poll(lists).toBeGreaterThan(before);
  const told = onlineSocketInfoByLotProvider({ lotId: lot.id, saleId: 201 });
  expect(app.read(told)).toMatchObject({ currentAmount: lot.price, currentWinnerId: lot.leader });
  expect(limit()).toBe(left());
  expect(limits).toEqual([]);
});

test('a late answer to an order takes back no raise that the house’s list has told meanwhile', async () => {
  await start();
  await loaded();
  const lot = lotOf(102, 23);
  const registration = buyer().registrations.get(102)!;
  // Changes the limit in the house and waits until the list has brought it to the notifier. No
  // socket tells of it here, so the list has to be invalidated.
  const expectLimit = async (limit: number) => {
    registration.limit = limit;
    app.invalidate(registrationsProvider);
    await expect.poll(() => app.read(remainingLimitProvider(102))).toBe(remainingLimit(buyer(), lot.sale));
  };
  await expectLimit(5000);
  const answer = gate();
  house.rules.add({ match: 'POST /dozVesko/autobids-live', after: true, until: answer.opened });
  const placed = bids().addLiveAutobid(order(lot, 400));
  await expect.poll(() => lot.orders.has(buyer().id)).toBe(true);
  // The raise reaches the notifier through `follow`, which counts it as a move. The answer that
  // waits at the gate dates from before it and therefore can't put the lower limit back.
  await expectLimit(6000);
  answer.open();
  await placed;
  expect(app.read(remainingLimitProvider(102))).toBe(remainingLimit(buyer(), lot.sale));
});

test.each(['before', 'after'])(
  'lists that come %s a late answer let it bring back no automatic bid that another device has cancelled',
  async (when) => {
    hurry();
    await start();
    await loaded();
    const lot = lotOf(201, 24);
    const answer = gate();
    house.rules.add({ match: 'POST /autobids', times: 1, after: true, until: answer.opened });
    const placed = bids().addAutobidOnline(order(lot));
    await expect.poll(() => lot.orders.has(buyer().id)).toBe(true);
    // Cancelled after the house has taken the order and before its answer arrives, so that answer
    // tells of an order which is gone.
    house.timed.cancelOrder(buyer(), lot);
    const lists = gate();
    house.rules.add({ match: orders, times: 1, until: lists.opened });
    const refreshed = bids().refresh();
    // In the first case the lists are through before the answer comes; in the second they are
    // still held when it does. Neither order may leave the cancelled bid standing.
    if (when === 'before') {
      lists.open();
      await refreshed;
    }
    answer.open();
    expect(await placed).toBe(true);
    lists.open();
    await expect.poll(() => app.read(userOnlineAutoBidForLot(lot.id))).toBeUndefined();
  },
);

/** The house's answer is lost, and the lot closes before its lists can tell what became of the order. */
async function closesMeanwhile(lot: Lot, rule: Rule, action: () => Promise<boolean>, ...others: Rule[]) {
  // Holds both lists back, so that the store can't find out anything until the lot is closed.
  const lists = gate();
  const held = [highestBids, orders].map((match) => ({ match, until: lists.opened }));
  // `rule` is spread last, so it can override the defaults of one request and a cut.
  house.rules.set([{ times: 1, cut: true, ...rule }, ...held, ...others]);
  house.log.clear();
  // Not awaited: the action waits for the lists, which open further down, so awaiting it here
  // would never end.
  const isDone = action();
  // The log was cleared just before, so the one POST in it is the order itself. Closing the lot
  // earlier would have it refused instead of lost.
  await expect.poll(() => house.log.read({ match: 'POST /' })).toHaveLength(1);
  house.timed.close(lot);
  lists.open();
  return isDone;
}

test('when the lot is sold before a lost answer is made up for, its buyer is told what stood', async () => {
  hurry();
  await start();
  await loaded();
  buyer().registrations.get(201)!.limit = undefined;
  const bidOn = lotOf(201, 24);
  const bid = order(bidOn);
  const place = () => bids().addBidOnline(bid);
  expect(await closesMeanwhile(bidOn, { match: 'POST /bid', after: true }, place)).toBe(true);

  const ordered = (num: number) => {
    // Clears the lot of what the seed has put on it, so that the buyer's order of 500 leads
    // whatever was there before.
    const lot = Object.assign(lotOf(201, num), { start: 100, price: 0, leader: undefined, reserve: 0 });
    house.timed.order(buyer(), lot, 500);
    return lot;
  };
  const cancelLate = (num: number, ...others: Rule[]) => {
    const lot = ordered(num);
    // Without `after` the house never hears of the cancelling. The order stands and wins, so the
    // cancelling has failed.
    const cancel = () => bids().deleteAutobidOnline(order(lot));
    return closesMeanwhile(lot, { match: 'POST /autobids/{lotId}/delete' }, cancel, ...others);
  };
  // A lowered order can’t have won what was sold for more: the former one has.
  const lowerLate = (num: number, rival: number, ...others: Rule[]) => {
    const lot = ordered(num);
    const lower = () => {
      // The rival bids within the action, after the log is cleared and right before the order is
      // lowered.
      house.timed.outbid(lot, 9001, rival);
      return bids().editAutobidOnline(order(lot, 200));
    };
    // An order lowered to 200 can still win against 180, so the house takes it. Against 420 it
    // can't, so the request is lost before the house acts.
    const rule = { match: 'POST /autobids/{lotId}/edit', after: rival < 200 };
    return closesMeanwhile(lot, rule, lower, ...others);
  };
  expect(await cancelLate(40)).toBe(false);
  // The price has passed 420, more than the lowered 200 allows. The former 500 must have won, so
  // the change has failed; against 180 the 200 suffices and counts as done.
  expect(await lowerLate(41, 420)).toBe(false);
  expect(await lowerLate(42, 180)).toBe(true);

  // The house can name the winner before the amount.
  const unnamed = { match: 'GET /dozVesko/lot/{id}', patch: { lot: { result: null } } };
  expect(await cancelLate(43, unnamed)).toBe(false);
  expect(await lowerLate(44, 420, unnamed)).toBe(false);
  expect(await lowerLate(45, 180, unnamed)).toBe(true);
});

test('a bid that waits for a new token is not placed for whoever signs in meanwhile', async () => {
  hurry();
  house.rules.add({ match: 'GET /tyrn/refresh', times: 1, delay: 200 });
  await start();
  const lot = lotOf(201, 24);
  const next = house.people.byEmail('pro@example.test')!;
  // Without a registration the house would refuse this user's bid in any case, and the test would
  // prove nothing.
  register(house, next, lot.sale);
  // Placed while the buyer's token is still being renewed, and not awaited, so that the other user
  // signs in before the bid goes out.
  const placed = bids().addBidOnline(order(lot));
  await app.read(authProvider.notifier).signIn(next.email, password);
  expect(await placed).toBe(false);
  expect(lot.leader).not.toBe(next.id);
});

test('without a first answer nobody knows what the user has bid; it is made up for on return to the app', async () => {
  house.rules.add({ match: highestBids, times: 1, status: 500 });
  await start();
  // Nor does news meanwhile have a house that has failed asked again at once.
  await bids().reload();
  // The rule fails one request. Had the reload asked again, it would have succeeded, and the state
  // would be 'data'.
  expect(state().kind).toBe('error');
  // The key itself is missing, so that bids which aren't known can't be taken for an empty list.
  expect(state()).not.toHaveProperty('value');
  await app.read(appLifeCycleProvider).resume(() => true);
  expect(state()).toMatchObject({ kind: 'data', isLoading: false });
  expect(amountOn(lotOf(201, 22).id)).toBe(60);
});

test('an order shows at once, though the bids could not be read before', async () => {
  house.rules.add({ match: highestBids, times: 1, status: 500 });
  await start();
  await expect.poll(() => state().kind).toBe('error');
  const live = order(lotOf(102, 23), 400);
  expect(await bids().addLiveAutobid(live)).toBe(true);
  // Has more time than a poll's default of one second, since there are no loaded bids yet that the
  // order could be added to.
  await expect.poll(() => amountOn(live.lotId), { timeout: 2000 }).toBe(400);
});
