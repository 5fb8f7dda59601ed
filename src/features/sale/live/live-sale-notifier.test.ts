/*
 * Runs the live-sale notifier against a simulated house and checks what it shows. A test acts as
 * the saleroom through `room()`, bends HTTP answers with `house.rules` and the connection with
 * `line.levers`, then reads the outcome through `state()`, `shown()` and `wins()`. Messages travel
 * asynchronously, so most outcomes are polled; what the notifier does in the same call, such as
 * pausing, is checked directly. Levers have to be set before the line is cut, or the next attempt
 * would get through.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { LiveBiddingMessage_Type as Type } from '#backend/live_sale_api/messages_pb';
import { dataOf } from '#state/async';
import type { Container } from '#state/provider';
import { registrationsProvider } from '#stores/bidding/registrations';
import { isCoverageActiveProvider, remainingLimitProvider } from '#stores/bidding/remaining-limit';
import type { House } from '../../../../house/house';
import { lotRecord } from '../../../../house/world/records';
import { startApp } from '../../../../tests/start-app';
import { liveStateProvider } from './live-sale-notifier';
import { currentLotOf, type LiveLotState, type LiveRoom } from './live-sale-state';

const [saleId, buyer, rival] = [101, 7001, 9001];

let house: House;
let app: Container;

beforeEach(async () => {
  // The shortest waits.
  vi.spyOn(Math, 'random').mockReturnValue(0);
  ({ app, house } = await startApp('buyer@example.test'));
  // Listening brings the notifier to life, and its constructor starts loading at once. Tests
  // therefore begin before the room is entered and can still spoil the first attempt.
  app.listen(liveStateProvider(saleId), () => {});
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const engine = () => app.read(liveStateProvider(saleId).notifier);
const state = () => dataOf(app.read(liveStateProvider(saleId)));
const room = () => house.live.get(saleId)!.room;
/**
 * Counts from 1, so `lot(3)` is index 2. This is the house's own record, not the app's copy of it.
 */
const lot = (num: number) => house.sales.get(saleId).lots[num - 1]!;
const isIn = (kind = 'connected') => expect.poll(() => state()?.kind).toBe(kind);
/**
 * Gives the number of the current lot with its last bid while bidding runs, otherwise with its
 * kind, as in `[4, 'notStarted']`. Without a known current lot both are undefined.
 */
const shown = () => {
  const current = currentLotOf(state());
  return [current?.lot.num_, current?.kind === 'bidding' ? current.lastBid.amount : current?.kind];
};
/**
 * A message that isn't about a lot gives false, and a win of a lot not yet listed gives undefined.
 * While connecting there are no messages in the state, so the result is empty then too.
 */
const wins = () => {
  const now = state();
  return now && 'infoMessages' in now
    ? now.infoMessages.map((message) => 'lotNum' in message && message.lotNum)
    : [];
};
const bids = () =>
  house.log
    .read({ match: `live/${saleId}` })
    .filter(
      (entry) =>
        'line' in entry && entry.direction === 'in' && (entry.message as { type: string }).type === 'BID',
    );

test('enters the room and bids; only the room says what came of it', async () => {
  await isIn();
  expect(shown()).toEqual([3, lot(3).price]);
  const amount = room().nextAmount;
  const before = state();
  expect(engine().bid(amount)).toBe(true);
  // Nor does a second tap bid at the price that the first one brings.
  for (const repeated of [amount, amount + 10]) expect(engine().bid(repeated)).toBe(false);
  // The very same object: a bid that has gone out changes nothing until the room answers.
  expect(state()).toBe(before);
  await expect.poll(shown).toEqual([3, amount]);
  expect(currentLotOf(state())).toMatchObject({ isLastBidFromMe: true });
  expect(bids()).toHaveLength(1);
  await expect.poll(() => app.read(remainingLimitProvider(saleId))).toBe(5000 - amount);

  // A second later the same price is another bid; one that no message can hold is none.
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 1000);
  // 2 ** 32 is one more than 32 unsigned bits can hold. The refused send must leave `lastBid`
  // alone, or the 400 ms rule would turn down the next bid as a double tap.
  expect(engine().bid(2 ** 32)).toBe(false);
  expect(engine().bid(amount)).toBe(true);
});

test('away from the screen it hears on, and bids nothing', async () => {
  await isIn();
  engine().pause();
  expect(state()?.kind).toBe('paused');
  expect(engine().bid(room().nextAmount)).toBe(false);
  room().take(buyer);
  room().hammer();
  room().select(lot(4));
  room().say('Welcome');
  // The line stays open while paused, so the win and the greeting are both gathered.
  await expect.poll(() => state()).toMatchObject({ infoMessages: [{ lotNum: 3 }, { content: 'Welcome' }] });
  engine().start();
  expect(state()?.kind).toBe('connected');
  expect(shown()).toEqual([4, 'notStarted']);

  // A frozen phone has heard nothing for long: it doesn't wait for the next look at the clock.
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 17_001);
  // The silence is now just over the 17,000 ms limit, so `start()` connects anew at once instead
  // of showing the old room.
  engine().pause();
  engine().start();
  expect(state()?.kind).toBe('connecting');
  await isIn();
});

test('after a lost line it knows what happened meanwhile', async () => {
  await isIn();
  room().line.levers.refuse = true;
  room().line.cut();
  await isIn('connecting');
  room().take(buyer);
  // Taken before the hammer falls and before the new lot exists, so this list knows neither the
  // sale of lot 3 nor the lot created below.
  const older = house.sales.get(saleId).lots.map((one) => lotRecord(one, 'en'));
  room().hammer();
  const found = house.sales.addLot(house.sales.get(saleId), lot(1).kind);
  room().create(found);
  house.people.get(buyer)!.registrations.get(saleId)!.limit = 9000;
  room().select(lot(5));
  room().start(200);
  // The first answer is lost as well, and the next one lags behind.
  house.rules.add({ match: 'GET /dozVesko/live/{id}/lots', times: 1, cut: true });
  house.rules.add({ match: 'GET /dozVesko/live/{id}/lots', times: 1, patch: { lots: older } });
  vi.useFakeTimers({ shouldAdvanceTime: true });
  room().line.levers.refuse = false;
  await isIn();
  // Each poll moves the fake clock on by a second, so the pauses between reloads pass quickly.
  // `advanceTimersByTime` returns `vi`, which is truthy, so the result is that of `wins()`.
  const waited = () => vi.advanceTimersByTime(1000) && wins();
  await expect.poll(waited).toEqual([3]);
  const now = state() as Extract<ReturnType<typeof state>, { kind: 'connected' }>;
  expect(now.lots.at(-1)).toMatchObject({ kind: 'coming', lot: { id: found.id } });
  expect(now.lots[2]).toMatchObject({ kind: 'tendered', isWonByMe: true });
  expect(shown()).toEqual([5, 'starting']);
  // The new limit of 9000 comes from the registration, which is loaded again on entering, and the
  // lot won meanwhile is taken off it.
  await expect.poll(() => app.read(remainingLimitProvider(saleId))).toBe(9000 - lot(3).price);
  engine().removeInfoMessage(now.infoMessages[0]!.id);
  expect(wins()).toEqual([]);
});

test('a lot that was put up again while the line was lost belongs to whoever has it now', async () => {
  await isIn();
  const sell = (num: number, bidder: number) => {
    room().select(lot(num));
    room().start(100 * num);
    room().take(bidder);
    room().hammer();
  };
  for (const num of [4, 5]) sell(num, buyer);
  await expect.poll(wins).toEqual([4, 5]);
  // Kept before the spy replaces it: calling `Date.now` inside the mock would call the mock
  // itself. The shifted clock goes on running.
  const { now } = Date;
  vi.spyOn(Date, 'now').mockImplementation(() => now() + 31_000);
  room().line.levers.refuse = true;
  room().line.cut();
  await isIn('connecting');
  sell(4, rival);
  // Lot 5 is put up again and left without a sale when lot 6 follows, so it must go back to
  // 'coming', while lot 4 now belongs to the rival.
  room().select(lot(5));
  room().select(lot(6));
  room().line.levers.refuse = false;
  await isIn();
  const seen = () => (state() as LiveRoom).lots.slice(3, 5);
  await expect.poll(seen).toMatchObject([{ kind: 'tendered', isWonByMe: false }, { kind: 'coming' }]);
  expect(wins()).toEqual([]);
});

test('a lot that was put up again at once and left unsold is not believed to be won for long', async () => {
  await isIn();
  room().take(buyer);
  room().hammer();
  await expect.poll(wins).toEqual([3]);
  vi.useFakeTimers({ shouldAdvanceTime: true });
  room().line.levers.refuse = true;
  room().line.cut();
  await isIn('connecting');
  room().select(lot(3));
  room().select(lot(4));
  room().line.levers.refuse = false;
  await isIn();
  // Lot 3 was current when the line was lost, and the list names no sale of it. That may just be a
  // late list, so the notifier keeps asking for a while before it withdraws the win.
  await expect.poll(() => vi.advanceTimersByTime(1000) && wins()).toEqual([]);
  expect((state() as LiveRoom).lots[2]).toMatchObject({ kind: 'coming' });
});

/** The house goes on listing the lots as they are now. */
const holdList = () => {
  // Copied when `holdList` is called, not when the returned function runs, so later sales never
  // show up in the list it serves.
  const now = house.sales.get(saleId).lots.map((one) => lotRecord(one, 'en'));
  return (description: string, delay = 0) => {
    const lots = now.map((one) => ({ ...one, description }));
    house.rules.set([{ match: 'GET /dozVesko/live/{id}/lots', patch: { lots }, delay }]);
  };
};
/**
 * The description serves as a mark: once it shows on the first lot, the list that carries it has
 * been taken in.
 */
const isListed = (description: string) =>
  expect.poll(() => (state() as LiveRoom).lots[0]!.lot.description).toBe(description);

test('a win that is told on entering stands although the house lists it late', async () => {
  await isIn();
  const listAs = holdList();
  listAs('unsold');
  room().line.levers.refuse = true;
  room().line.cut();
  await isIn('connecting');
  room().take(buyer);
  room().hammer();
  room().line.levers.refuse = false;
  await isIn();
  await isListed('unsold');
  room().select(lot(4));
  await expect.poll(shown).toEqual([4, 'notStarted']);
  // A new mark is needed, since the old one is already on screen and would let `isListed` pass
  // before the second load.
  listAs('unsold still');
  room().line.cut();
  await isIn('connecting');
  await isIn();
  await isListed('unsold still');
  expect(wins()).toEqual([3]);
  // The key 2 is an index into the lots, so this is lot 3.
  expect(state()).toMatchObject({ lots: { 2: { kind: 'tendered', isWonByMe: true } } });
});

test('what the room says while the lots load is newer than they are', async () => {
  await isIn();
  holdList()('late', 500);
  room().line.cut();
  await isIn('connecting');
  await isIn();
  room().take(rival);
  room().hammer();
  room().select(lot(4));
  await expect.poll(shown).toEqual([4, 'notStarted']);
  await isListed('late');
  // Checked again once the late list is in: what the room said during the load is replayed on top
  // of it, so lot 4 stays current and lot 3 stays sold.
  expect(shown()).toEqual([4, 'notStarted']);
  expect(state()).toMatchObject({ lots: { 2: { kind: 'tendered', isWonByMe: false } } });
});

test('a list of lots that lags behind the room takes back nothing that the room has said', async () => {
  await isIn();
  const sale = house.sales.get(saleId);
  const numbers = () => (state() as { lots?: LiveLotState[] }).lots?.map(({ lot: { num_ } }) => num_);
  const all = numbers()!;
  // Lacks lot 5 as well as everything that happens below, and it is served at every load until the
  // rules are set anew.
  const older = sale.lots.map((one) => lotRecord(one, 'en')).filter(({ num }) => num !== 5);
  house.rules.add({ match: 'GET /dozVesko/live/{id}/lots', patch: { lots: older } });
  const addLot = () => house.sales.addLot(sale, lot(1).kind);
  room().take(buyer);
  room().hammer();
  await expect.poll(wins).toEqual([3]);
  // Dismissed before the line is lost, so the check for no messages further down shows that the
  // same win isn't announced twice.
  engine().removeInfoMessage((state() as LiveRoom).infoMessages[0]!.id);
  const created = addLot();
  room().create(created);
  room().select(created);
  room().start(200);
  await expect.poll(shown).toEqual([created.num, 'starting']);

  room().line.cut();
  await isIn('connecting');
  await isIn();
  // The list decides about lot 5, which goes, but not about the created lot: the room has told of
  // that one, so it is kept at the end.
  await expect.poll(numbers).toEqual([...all.filter((num) => num !== 5), created.num]);
  expect(shown()).toEqual([created.num, 'starting']);
  expect(state()).toMatchObject({ lots: { 2: { kind: 'tendered', isWonByMe: true } }, infoMessages: [] });

  // What the room tells of a lot that is not listed yet counts as soon as it is, and a win on another device once.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  // Created in the house without `room().create`, so the app first meets it as an unknown current
  // lot.
  const unheard = addLot();
  room().select(unheard);
  room().start(300);
  room().take(buyer);
  room().hammer();
  await expect.poll(wins).toEqual([undefined]);
  expect(shown()).toEqual([undefined, undefined]);
  const listed = sale.lots.map((one) => ({ ...lotRecord(one, 'en'), description: 'As listed' }));
  house.rules.set([{ match: 'GET /dozVesko/live/{id}/lots', patch: { lots: listed } }]);
  // As long as the current lot is unknown the notifier loads the lots again and again, so the new
  // list is picked up without another message.
  await expect.poll(() => vi.advanceTimersByTime(1000) && shown()).toEqual([unheard.num, 'tendered']);
  expect(numbers()).toEqual([...all, created.num, unheard.num]);
  expect(wins()).toEqual([undefined]);
  expect(new Set((state() as LiveRoom).lots.map((one) => one.lot.description))).toEqual(
    new Set(['As listed']),
  );
});

test('two attempts in vain are told; it goes on trying', async () => {
  room().line.levers.refuse = true;
  await isIn('connecting');
  await isIn('disconnected');
  expect(state()).toMatchObject({ reason: 'lostConnectivity' });
  room().line.levers.refuse = false;
  await isIn();
  // Trying again takes nothing away.
  house.rules.add({ match: 'GET /dozVesko/live/{id}/lots', times: 1, status: 500 });
  // `reset()` drops to 'loading' before its first await, so the poll below can't pass on the old
  // state. Its load fails, and the room that is already known is entered all the same.
  void engine().reset();
  await isIn();
  room().kill();
  await isIn('disconnected');
  expect(state()).toMatchObject({ reason: 'closed' });
  await expect.poll(() => room().line.clients.size).toBe(0);
  // A closed room is not tried again by itself; coming back on screen does it.
  engine().start();
  await isIn();
});

test('a room that lets nobody in, or falls silent, is lost after 17 s', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  room().line.levers.noInit = true;
  await expect.poll(() => room().line.clients.size).toBe(1);
  const first = [...room().line.clients][0];
  // A ping is not an admission: the 17 s for entering run on until the room has let the user in.
  first!.send({ type: Type.PING });
  vi.advanceTimersByTime(16_000);
  expect(room().line.clients).toContain(first);
  room().line.levers.noInit = false;
  vi.advanceTimersByTime(1000);
  await isIn();

  room().line.levers.silent = true;
  // The watchdog looks every 10 s. At the first look the silence is about 10 s and tolerated, at
  // the second about 20 s and over the limit.
  vi.advanceTimersByTime(10_000);
  expect(state()?.kind).toBe('connected');
  vi.advanceTimersByTime(10_000);
  expect(state()?.kind).toBe('connecting');
});

test('a line is not opened for those who have left, and not twice for those who stay', async () => {
  await isIn();
  room().line.cut();
  await isIn('connecting');
  // An attempt is already waiting here. `reset()` must clear its timer, or two lines would be
  // opened.
  void engine().reset();
  await isIn('connecting');
  await isIn();
  await expect.poll(() => room().line.clients.size).toBe(1);
  room().line.cut();
  await isIn('connecting');
  app.dispose();
  // Real time, so that an attempt left over after the disposal would have the chance to show
  // itself.
  await new Promise((later) => setTimeout(later, 1500));
  expect(room().line.clients.size).toBe(0);
});

test('a limit of 0 counts, a message without one does not; a registration changes the place in the room', async () => {
  await isIn();
  const limit = () => app.read(remainingLimitProvider(saleId));
  await expect.poll(limit).toBe(5000);
  const tell = (client?: object) => room().line.tell({ type: Type.SYNC_PAYMENT_LIMIT, client });
  tell({ maxAmount: 4000 });
  tell();
  // Messages arrive in order, so once the greeting shows, the limit message without a client has
  // been handled too.
  room().say('Welcome');
  await expect.poll(state).toMatchObject({ infoMessages: [{ content: 'Welcome' }] });
  expect(limit()).toBe(4000);
  tell({});
  await expect.poll(limit).toBe(0);

  const registration = house.people.get(buyer)!.registrations.get(saleId)!;
  registration.patch = { status: 0 };
  // The registration read anew is no longer the same to the app, and that makes the notifier leave
  // and enter again.
  app.invalidate(registrationsProvider);
  await isIn('connecting');
  await isIn();
  expect(state()).toMatchObject({ permission: 2 });
});

test('a limit that is lifted or set during the sale counts from the next bid on; the other bids ask the house for nothing', async () => {
  await isIn();
  const registration = house.people.get(buyer)!.registrations.get(saleId)!;
  // False means that no limit applies, which `toBe` tells apart from a limit of 0.
  const limit = () => app.read(isCoverageActiveProvider(saleId)) && app.read(remainingLimitProvider(saleId));
  await expect.poll(limit).toBe(5000);
  for (const next of [undefined, 800, undefined]) {
    registration.limit = next;
    room().take(rival);
    await expect.poll(limit).toBe(next ?? false);
    // Holds the promise of the present load. Finding the same one after another bid shows that an
    // unchanged limit causes no reload.
    const loaded = app.read(registrationsProvider.future);
    room().take(rival);
    await expect.poll(shown).toEqual([3, lot(3).price]);
    room().say(`${next}`);
    await expect.poll(state).toMatchObject({ infoMessages: [{ content: `${next}` }] });
    expect(app.read(registrationsProvider.future)).toBe(loaded);
  }

  // What changed while the line was lost is known from the registration.
  room().line.levers.refuse = true;
  room().line.cut();
  await isIn('connecting');
  registration.limit = 800;
  room().line.levers.refuse = false;
  await isIn();
  await expect.poll(limit).toBe(800);
  registration.limit = undefined;
  room().take(rival);
  await expect.poll(limit).toBe(false);

  // The house may list it later than the room tells it.
  Object.assign(registration, { limit: 0, patch: { remainingLimit: undefined } });
  // The room names a limit that the registration doesn't show yet, so the answer remains false for
  // now.
  room().take(rival);
  room().say('Limited');
  await expect.poll(state).toMatchObject({ infoMessages: [{ content: 'Limited' }] });
  await app.read(registrationsProvider.future);
  expect(limit()).toBe(false);
  registration.patch = {};
  // No further bid is needed: the notifier goes on reloading the registration, with pauses that
  // double from 2 to 32 s.
  await expect.poll(limit).toBe(0);
});
