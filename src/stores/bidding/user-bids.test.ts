import { afterEach, beforeEach, expect, type Mock, test, vi } from 'vitest';
import { authProvider } from '#backend/session';
import { firstScreenDrawn } from '#platform/first-screen';
import { appLifeCycleProvider } from '#services/life-cycle';
import { errorMonitoringServiceProvider } from '#services/monitoring';
import type { AsyncValue } from '#state/async';
import type { Container } from '#state/provider';
import { remainingLimit } from '../../../house/auctions/registrations';
import { startApp } from '../../../house/device';
import { createHouse, type House } from '../../../house/house';
import { password } from '../../../house/seed/people';
import { nextAmount, stepAt } from '../../../house/world/sale';
import { isOnlineSocketConnectedProvider } from './online-lot';
import { remainingLimitProvider } from './remaining-limit';
import {
  hasOnlineBidOnLotProvider,
  onlineBidErrorCodeProvider,
  UserBidsData,
  userBidForLotProvider,
  userBidsNotifierProvider,
} from './user-bids';

const highestBids = 'GET /dozVesko/online/highest-bids';

let house: House;
let app: Container;
let reports: Mock;

async function start() {
  app = await startApp(house, await house.listen(), 'buyer@example.test');
  reports = vi.spyOn(app.read(errorMonitoringServiceProvider), 'captureException');
}

beforeEach(() => {
  firstScreenDrawn();
  house = createHouse();
});
afterEach(async () => {
  app.dispose();
  await house.close();
  vi.restoreAllMocks();
});

const state = (): AsyncValue<UserBidsData> => app.read(userBidsNotifierProvider);
const bids = () => app.read(userBidsNotifierProvider.notifier);
const lotOf = (sale: number, num: number) => house.sales.get(sale).lots[num - 1]!;
const order = (sale: number, num: number, amount = nextAmount(lotOf(sale, num))) => ({
  lotId: lotOf(sale, num).id,
  saleId: sale,
  amount,
});

test('a bid accepted while older lists are on their way stays, and is there all the while', async () => {
  await start();
  await expect.poll(() => state().kind).toBe('data');
  const bid = order(201, 24);
  const seen = new Set<unknown>();
  app.listen(userBidForLotProvider(bid.lotId), (amount) => seen.add(amount));
  const states: unknown[] = [];
  app.listen(userBidsNotifierProvider, (next) =>
    states.push([next.kind, 'isLoading' in next && next.isLoading]),
  );

  house.rules.add({ match: highestBids, times: 1, delay: 200, body: '{"bids":[]}' });
  const refreshed = bids().refresh();
  expect(await bids().addBidOnline(bid)).toBe(true);
  expect(app.read(remainingLimitProvider(201))).toBe(
    remainingLimit(house.people.byEmail('buyer@example.test')!, house.sales.get(201)),
  );
  await refreshed;
  expect([...seen]).toEqual([bid.amount]);
  expect(states).toEqual([
    ['data', true],
    ['data', true],
    ['data', true],
    ['data', false],
  ]);
  expect(house.log.read({ match: highestBids }).length).toBe(3);
});

test('every order is in the store once the house has taken it', async () => {
  await start();
  await expect.poll(() => state().kind).toBe('data');
  const online = order(201, 24);
  const more = online.amount + stepAt(online.amount);
  const live = order(102, 23, 400);
  const amount = (lotId: number) => app.read(userBidForLotProvider(lotId));
  const store = bids();

  expect(await store.addAutobidOnline(online)).toBe(true);
  expect(amount(online.lotId)).toBe(online.amount);
  expect(await store.editAutobidOnline({ ...online, amount: more })).toBe(true);
  expect(amount(online.lotId)).toBe(more);
  expect(await store.deleteAutobidOnline(online)).toBe(true);
  // The bid that the order had placed stands.
  expect(amount(online.lotId)).toBe(online.amount);
  expect(app.read(hasOnlineBidOnLotProvider(online.lotId))).toBe(true);

  expect(await store.addLiveAutobid(live)).toBe(true);
  expect(amount(live.lotId)).toBe(400);
  expect(await store.editAutobidLive({ ...live, amount: 500 })).toBe(true);
  expect(amount(live.lotId)).toBe(500);
  expect(await store.deleteAutobidLive(live)).toBe(true);
  expect(amount(live.lotId)).toBeUndefined();
  expect(app.read(hasOnlineBidOnLotProvider(live.lotId))).toBe(false);
  expect(reports).not.toHaveBeenCalled();
});

test('a refusal keeps the data and gives its reason until it is acknowledged', async () => {
  await start();
  await expect.poll(() => state().kind).toBe('data');
  const before = state();
  expect(await bids().addBidOnline(order(201, 24, 1))).toBe(false);
  expect(state()).toMatchObject({ ...before, kind: 'error' });
  expect(app.read(onlineBidErrorCodeProvider)?.messageCode).toBe('bid.amount.should.be.higher');
  expect(reports).toHaveBeenCalledOnce();
  bids().ackBidError();
  expect(state()).toEqual(before);

  house.rules.add({ match: 'POST /bid', times: 1, body: '' });
  expect(await bids().addBidOnline(order(201, 24))).toBe(false);
  expect(state()).toMatchObject({ ...before, kind: 'error', isLoading: true });
  expect(app.read(onlineBidErrorCodeProvider)?.messageCode).toBe('unknown');

  // Accepted, whoever leads now.
  house.rules.add({ match: 'POST /bid', times: 1, patch: { isWinning: null } });
  const bid = order(201, 24);
  expect(await bids().addBidOnline(bid)).toBe(false);
  expect(state().kind).toBe('data');
  expect(app.read(userBidForLotProvider(bid.lotId))).toBe(bid.amount);
  expect(reports).toHaveBeenCalledTimes(2);
});

test('no second bid can be confirmed while the first is on its way', async () => {
  await start();
  await expect.poll(() => state().kind).toBe('data');
  house.rules.add({ match: 'POST /bid', times: 1, delay: 150 });
  const bid = bids().addBidOnline(order(201, 24));
  await bids().refresh();
  expect(state()).toMatchObject({ isLoading: true });
  expect(await bid).toBe(true);
  expect(state()).toMatchObject({ isLoading: false });
});

test('a bid whose answer was lost is there when the house has taken it', async () => {
  await start();
  await expect.poll(() => state().kind).toBe('data');
  house.rules.add({ match: 'POST /bid', times: 1, after: true, cut: true });
  const first = order(201, 24);
  expect(await bids().addBidOnline(first)).toBe(false);
  expect(state().kind).toBe('error');
  bids().ackBidError();
  expect(state()).toMatchObject({ kind: 'data', isLoading: true });
  await expect.poll(state).toMatchObject({ kind: 'data', isLoading: false });
  expect(app.read(userBidForLotProvider(first.lotId))).toBe(first.amount);

  // Over the socket it is known before the answer is given up.
  await expect.poll(() => app.read(isOnlineSocketConnectedProvider)).toBe(true);
  house.rules.add({ match: 'POST /bid', times: 1, after: true, hang: true });
  const { setTimeout } = globalThis;
  vi.spyOn(globalThis, 'setTimeout').mockImplementation(((callback: () => void, wait = 0) =>
    setTimeout(callback, wait === 15_000 ? 200 : wait)) as typeof setTimeout);
  const second = order(201, 40);
  await bids().addBidOnline(second);
  expect(state().kind).toBe('data');
  expect(app.read(userBidForLotProvider(second.lotId))).toBe(second.amount);
});

test('a bid that waits for a new token is not placed for whoever signs in meanwhile', async () => {
  house.rules.add({ match: 'GET /tyrn/refresh', times: 1, delay: 200 });
  await start();
  const bid = order(201, 24);
  const placed = bids().addBidOnline(bid);
  await app.read(authProvider.notifier).signIn('pro@example.test', password);
  expect(await placed).toBe(false);
  expect(house.sales.lot(bid.lotId).leader).not.toBe(house.people.byEmail('pro@example.test')!.id);
});

test('a failed first load is told, and made up for on return to the app', async () => {
  house.rules.add({ match: highestBids, times: 1, status: 500 });
  await start();
  await expect.poll(state).toMatchObject({ kind: 'error', value: UserBidsData.zero });
  expect(reports).toHaveBeenCalledOnce();
  await app.read(appLifeCycleProvider).resume(() => true);
  expect(state()).toMatchObject({ kind: 'data', isLoading: false });
  expect(app.read(userBidForLotProvider(lotOf(201, 22).id))).toBe(60);
});
