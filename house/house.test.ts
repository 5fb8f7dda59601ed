/*
 * Tests the house from outside, through the app's own API clients and sockets, and compares the
 * answers with the records held in memory. `beforeEach` replaces `house` and `address`, so clock
 * shifts, bids and payments of one test don't reach the next. The tests act over the wire through
 * a `Visitor`, and reach into `house` directly to register somebody, move the clock or run a room.
 * What a socket hears arrives on its own time, so frames are mostly awaited with `expect.poll`,
 * while answers to requests are compared at once.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { AbsenteebidAppApi } from '../src/backend/api/absenteebid-app-api';
import { AlertAppApi } from '../src/backend/api/alert-app-api';
import { LiveAppApi } from '../src/backend/api/live-app-api';
import { LotAppApi } from '../src/backend/api/lot-app-api';
import { AddAutobidLiveRequest } from '../src/backend/api/order';
import { SaleAppApi } from '../src/backend/api/sale-app-api';
import { StreamAppApi } from '../src/backend/api/stream-app-api';
import { DozEditUserInfosRequest } from '../src/backend/api/user';
import { UserAppApi } from '../src/backend/api/user-app-api';
import { PaymentRequest, PaymentRequestPlatformEnum } from '../src/backend/api_payment/payment';
import { PaymentApi } from '../src/backend/api_payment/payment-api';
import { LiveBiddingMessage_Type as Live } from '../src/backend/live_sale_api/messages_pb';
import { Bid } from '../src/backend/online_api/bid';
import { OnlineBidsApi } from '../src/backend/online_api/online-bids-api';
import { datedBy } from '../src/domain/lot';
import { LotContext } from '../src/domain/lot-context';
import { SaleContext } from '../src/domain/sale-context';
import { register } from './auctions/registrations';
import { createHouse, type House } from './house';
import { operations } from './wire/protocol';
import { Visitor } from './wire/visitor';
import { hashOf, isOpen, nextAmount } from './world/sale';
import type { Card } from './world/user';

let house: House;
let address: string;

beforeEach(async () => {
  house = createHouse();
  address = await house.listen();
});
afterEach(() => house.close());

/**
 * Sale types left out of the display test below; in the seed they are the sales 502 and 503.
 */
const odd = ['AFTER_SALE', 'COURANTE'];

test('every operation of the app has an answer', () => {
  // Comparing a list with an empty one, rather than a count, makes a failure print the operations
  // that have no answer.
  expect([...operations.keys()].filter((operation) => !house.answers(operation))).toEqual([]);
});

test('every sale and lot of the seed can be shown', async () => {
  const visitor = new Visitor(house, address);
  // Mapping over three classes loses their types, so the cast restores them; its order must follow
  // the order of the array.
  const [sales, lots, live] = [SaleAppApi, LotAppApi, LiveAppApi].map((one) => visitor.api<unknown>(one)) as [
    SaleAppApi,
    LotAppApi,
    LiveAppApi,
  ];
  const known = house.sales.all.filter(({ type }) => !odd.includes(type));
  const cards = await sales.getSaleCards({ lang: 'en', saleIds: known.map(({ id }) => id) });
  expect(cards.data?.sales?.map(SaleContext.fromSaleCard)).toHaveLength(known.length);
  for (const { id, fees, lots: all, type } of known) {
    const { data } = await sales.dozVeskoSaleIdGet({ id, lang: 'de' });
    expect(SaleContext.fromDozSale(data!.sale!).title).not.toBe('');
    // One page is requested, but `numFound` is held against the seed's whole list, so the check
    // doesn't depend on how many lots a page carries.
    const page = await lots.dozVeskoSaleIdLotsGet({ id, lang: 'en', page: 1, facet: true });
    expect(page.data?.numFound).toBe(all.length);
    // The converted lots are dropped on purpose: a conversion that throws fails the test.
    page.data?.lots?.map((lot) => LotContext.fromDozLotCard(datedBy(lot, data!.sale)));
    for (const lot of all) {
      // A lot's own answer brings its `saleInfo`, which dates it here; the cards above and the
      // room's lots below borrow the sale fetched before.
      const answer = (await lots.dozVeskoLotIdGet({ id: lot.id, lang: 'fr' })).data!.lot!;
      expect(LotContext.fromDozLot(datedBy(answer, answer.saleInfo)).id).toBe(lot.id);
      expect(SaleContext.fromDozLot(answer).id).toBe(id);
    }
    if (type !== 'LIVE') continue;
    const room = await live.dozVeskoLiveIdLotsGet({ id, lang: 'en' });
    const shown = room.data?.lots?.map((lot) =>
      LotContext.fromDozLotLive(datedBy(lot, data!.sale), id, fees),
    );
    expect(shown).toHaveLength(all.length);
  }
});

/** The limits that a socket told, by bidder. */
const toldLimits = (limits: (Record<string, number> | undefined)[]) => Object.assign({}, ...limits);

test('two buyers and their automatic bids on a timed lot have one limit each, wherever it stands', async () => {
  const buyer = new Visitor(house, address);
  const pro = new Visitor(house, address, 'pro@example.test');
  register(house, pro.user, house.sales.get(201));
  const { heard, socket } = buyer.follow();
  // Waits for the first frame, so that the socket is open before any bid changes a limit.
  await expect.poll(() => heard.length).toBeGreaterThan(0);
  // The seed leaves this lot without price or leader. A start of 60 keeps the first steps in the
  // range where `order` adds 10.
  const lot = Object.assign(house.sales.lot(201021), { start: 60 });
  // Holds three sources against each other: the limit in the answer to a bid, the one in the
  // registration, and the one told on the buyer's socket. That single socket tells limits by
  // hashed bidder, so it serves for both people. A bidder it hasn't mentioned yet falls back to
  // `rest` and passes.
  const check = async (visitor: Visitor, remainingLimit: number | undefined, isWinning: boolean) => {
    expect(isWinning).toBe(lot.leader === visitor.user.id);
    expect((await visitor.registration(201))?.remainingLimit).toBe(remainingLimit);
    for (const one of [buyer, pro]) {
      const rest = (await one.registration(201))?.remainingLimit;
      // Merges the frames anew at each poll; a later frame overwrites an earlier one for the same
      // bidder, so the newest limit counts.
      const told = () => toldLimits(heard.map(({ bid }) => bid?.remainingLimits))[hashOf(one.user.id)!];
      await expect.poll(() => told() ?? rest).toBe(rest);
    }
  };
  const bids = (visitor: Visitor) => visitor.api(OnlineBidsApi, '/online/brisel');
  const order = async (visitor: Visitor, steps: number) => {
    let amount = nextAmount(lot);
    // Follows the steps of the price: from 180, three steps give 190, 200 and 220.
    for (let step = 0; step < steps; step++) amount += amount < 200 ? 10 : 20;
    const { data } = await bids(visitor).autobidsPost({ body: Bid.build({ lotId: lot.id, amount }) });
    await check(visitor, data.remainingLimit, data.isWinning!);
    return amount;
  };

  const first = await bids(buyer).bidPost({ body: Bid.build({ lotId: lot.id, amount: nextAmount(lot) }) });
  await check(buyer, first.data.remainingLimit, true);
  const best = await order(pro, 8);
  await order(buyer, 2);
  // The buyer's two steps stay below the eight that the other one ordered, so the lead doesn't
  // change.
  expect(lot.leader).toBe(pro.user.id);
  // The one who was first keeps a tie.
  const tie = await bids(buyer).autobidsPost({ body: Bid.build({ lotId: lot.id, amount: best }) });
  await check(buyer, tie.data.remainingLimit, false);
  // A tie drives the price up to the full amount of the earlier order.
  expect(lot.price).toBe(best);
  await order(buyer, 3);
  // Withdrawing the automatic bid leaves the buyer in the lead, but the limit has to agree again
  // in the three places.
  const { data } = await bids(buyer).autobidsLotIdDeletePost({ lotId: lot.id });
  await check(buyer, data.remainingLimit, true);
  // Sale 201 admits the buyer up to 1000, so 100,000 must be refused with the code that names the
  // limit.
  await expect(
    bids(buyer).bidPost({ body: Bid.build({ lotId: 201024, amount: 100_000 }) }),
  ).rejects.toMatchObject({
    response: { data: { messageCode: 'bid.amount.exceed.allowed' } },
  });
  await socket.terminate();
});

test('two buyers and their orders on a live lot have one limit each, wherever it stands', async () => {
  const buyer = new Visitor(house, address);
  const pro = new Visitor(house, address, 'pro@example.test');
  // The seed registers only the buyer for this sale.
  register(house, pro.user, house.sales.get(101));
  const { room } = house.live.get(101)!;
  const lot = house.sales.lot(101005);
  const seats = [buyer, pro].map((visitor) => ({ visitor, ...visitor.enter(101) }));
  // Both sockets must have had their `INIT` before an order is placed, or a change of limit could
  // go by unheard.
  for (const { heard } of seats)
    await expect.poll(() => heard.some(({ type }) => type === Live.INIT)).toBe(true);
  const check = async () => {
    for (const { visitor, heard } of seats) {
      const rest = (await visitor.registration(101))?.remainingLimit;
      // Each person hears their own limit here, so the latest such frame on their own socket is
      // the one that counts.
      const told = () => heard.findLast(({ type }) => type === Live.SYNC_PAYMENT_LIMIT)?.client?.maxAmount;
      await expect.poll(() => told() ?? rest).toBe(rest);
    }
  };
  const order = async (visitor: Visitor, amount: number) => {
    const { data } = await visitor
      .api(AbsenteebidAppApi)
      .dozVeskoAutobidsLivePost({ body: AddAutobidLiveRequest.build({ lotId: lot.id, amount }) });
    expect((await visitor.registration(101))?.remainingLimit).toBe(data?.remainingLimit);
    await check();
  };

  // The order is placed before the lot comes up. Once the room starts at 100 it leads at 100, and
  // the rival's 400 only raises the price to 400, as 500 still beats it.
  await order(buyer, 500);
  room.select(lot);
  room.start(100);
  await check();
  expect(lot).toMatchObject({ leader: buyer.user.id, price: 100 });
  await order(pro, 400);
  expect(lot).toMatchObject({ leader: buyer.user.id, price: 400 });
  const bid = { amount: room.nextAmount };
  seats[1]!.socket.sendMessage({ type: Live.BID, vente: { venteId: 101, lot: { lotId: lot.id }, bid } });
  // The buyer's order answers the rival's bid with one more step of 20: a bid of 420 would end at
  // 440, within the 500.
  await expect.poll(() => lot.price).toBe(bid.amount + 20);
  await check();
  room.hammer();
  await check();
  // After the hammer only the price paid weighs on the limit of 5000, not the 500 that was
  // ordered: a price of 440 would leave 4560.
  expect((await buyer.registration(101))?.remainingLimit).toBe(5000 - lot.price);
  for (const { socket } of seats) await socket.dispose();
});

test('who only listens to a live sale knows in the end what the house knows', {
  timeout: 30_000,
}, async () => {
  // Sale 108 is seeded to start 100 days ahead, so the shift brings the clock to its start; the
  // speed lets it finish within the 25 seconds of the poll below.
  house.clock.set({ shift: 100 * 86_400_000, speed: 300 });
  const { heard, socket } = new Visitor(house, address).enter(108);
  await expect.poll(() => heard.length).toBeGreaterThan(0);
  // The auctioneer starts only after the listener's first frame, so no tendering is missed.
  house.live.get(108)!.auctioneer.auto = true;
  await expect.poll(() => heard.at(-1)?.type, { timeout: 25_000 }).toBe(Live.KILL);

  // One entry a lot: a later tendering replaces an earlier one under the same key, which leaves
  // the final amount and winner.
  const sold = new Map(
    heard
      .filter(({ type }) => type === Live.TENDERING)
      .map(({ vente }) => [vente!.lot!.lotId, [vente!.bid!.amount, vente!.bid!.currentWinnerHashId]]),
  );
  const { data } = await new Visitor(house, address)
    .api(LiveAppApi)
    .dozVeskoLiveIdLotsGet({ id: 108, lang: 'en' });
  // The seed's plan gives this sale ten lots; by the end the answer must list eleven.
  expect(data?.lots).toHaveLength(11);
  expect(data?.sale?.status?.name).toBe('CLOSED');
  // Keeps the loop below from passing on nothing: a lot without an amount equals a missing entry
  // in `sold`.
  expect(sold.size).toBeGreaterThan(5);
  for (const { id, tenderingAmount, currentWinner = '' } of data!.lots!)
    expect(tenderingAmount && [tenderingAmount, currentWinner]).toEqual(sold.get(id!));
  await socket.dispose();
});

test('who claims to be somebody else gets nothing', async () => {
  const buyer = new Visitor(house, address);
  const { user: pro } = new Visitor(house, address, 'pro@example.test');
  pro.alerts.push({ id: 1, query: 'private', hits: [] });
  const refusals = [
    buyer
      .api(UserAppApi)
      .editUserInfos({ id: pro.id, body: DozEditUserInfosRequest.build({ newUser: { city: 'X' } }) }),
    buyer.api(UserAppApi).resendSmsCode({ id: pro.id }),
    buyer.api(AlertAppApi).getMobileAlerts({ id: pro.id, offset: 0, requestCount: true }),
    buyer.api(StreamAppApi).dozVeskoStreamDetailsIdPassIdGet({ id: 101, passId: pro.id }),
    buyer.api(AlertAppApi).deleteAlert({ id: 1 }),
  ];
  // Waits for the five to settle, so each refusal can be compared in its place; a request that
  // went through would show as `false`.
  const results = await Promise.allSettled(refusals);
  // The last call names an alert, not a person. The buyer has none with the id 1, as seeded ids
  // begin above 10,000, hence 404 instead of 403.
  expect(results.map((one) => one.status === 'rejected' && one.reason.response.statusCode)).toEqual([
    403, 403, 403, 403, 404,
  ]);
  expect(pro.alerts).toHaveLength(1);
  // Entering under another person's id must end the socket without a single frame, so `ended` is
  // awaited before `heard` is read.
  const { heard, ended } = buyer.enter(101, pro.id);
  await ended;
  expect(heard).toEqual([]);
});

test('a payment is taken once, and takes effect though nobody asks about it', async () => {
  const buyer = new Visitor(house, address);
  register(house, buyer.user, house.sales.get(104));
  const paying = buyer.api(PaymentApi, '/payment');
  const [{ alias }] = buyer.user.cards as [Card];
  // The amount is in cents: 150,000 stands in the books as 1500 euros, the deposit that sale 104
  // asks for.
  const body = PaymentRequest.build({
    token: alias,
    cvv: '123',
    amount: 150_000,
    pspid: 'castel',
    saleId: 104,
    platform: PaymentRequestPlatformEnum.brisel,
    returnUrl: address,
  });
  await paying.depositPost({ body });
  // The same deposit is refused twice: here while the first is under way, and below once it is
  // valid.
  await expect(paying.depositPost({ body })).rejects.toMatchObject({ response: { statusCode: 400 } });
  house.clock.set({ shift: 10_000 });
  // Nothing asks for the payment's status; moving the clock ten seconds is enough. The deposit of
  // 1500 opens a limit of 7500, five times as much.
  await expect.poll(() => buyer.registration(104)).toMatchObject({ remainingLimit: 7500 });
  await expect(paying.depositPost({ body })).rejects.toMatchObject({ response: { statusCode: 400 } });
  expect(house.payments.books()).toMatchObject([{ kind: 'deposit', euros: 1500, status: 'VALID' }]);
});

test('the big seed is ready in time', () => {
  const start = process.cpuUsage();
  house.reset({ big: true });
  // The processor's own time, which a busy machine doesn't stretch; in microseconds.
  expect(process.cpuUsage(start).user).toBeLessThan(2_000_000);
  // The two big sales bring exactly 4000 lots, so going over that number needs open lots of the
  // ordinary seed as well.
  expect(house.sales.all.flatMap(({ lots }) => lots.filter(isOpen)).length).toBeGreaterThan(4000);
});
