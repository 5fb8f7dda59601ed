/*
 * Checks how a live room changes message by message, without a connection. Each case builds
 * protobuf messages with say, folds them over one shared starting room with after, and compares
 * the resulting lots, texts or next amount. The starting room is shared by the tests, which works
 * because roomAfter returns new rooms and leaves its input as it was.
 */
import { create, type MessageInitShape } from '@bufbuild/protobuf';
import { expect, test } from 'vitest';
import { DozLotLive, DozLotLiveSaleStatusEnum } from '#backend/api/live-lot';
import { DozSale } from '#backend/api/sale';
import {
  BidStruct_Type,
  LiveBiddingMessageSchema,
  LotStruct_State as State,
  LiveBiddingMessage_Type as Type,
} from '#backend/live_sale_api/messages_pb';
import { listedLots, roomAfter } from './live-messages';
import { type LiveLotState, type LiveRoom, nextAmountOf } from './live-sale-state';

const [me, rival] = ['my-hash', 'rival-hash'];

const record = (id: number, more = {}) =>
  DozLotLive.build({ id, num_: id, saleStatus: DozLotLiveSaleStatusEnum.IN_PROGRESS, ...more });

/** Lots 1 to 4, the first of them sold before. */
const sale = DozSale.build({
  saleId: 7,
  currency: 'USD',
  date: 1000,
  auctioneerCard: { id: 1, link: {} },
} as never);
/**
 * Lot 1 has an amount and the user as winner, so it starts as tendered and won. The wins expected
 * below therefore never include it: only lots won after this point are news.
 */
const catalogue = [record(1, { tenderingAmount: 50, currentWinner: me }), record(2), record(3), record(4)];
const room: LiveRoom = {
  saleId: 7,
  sale,
  currentLotId: 0,
  isFreebidEnabled: false,
  permission: 0,
  infoMessages: [],
  status: 'inProgress',
  lots: listedLots(catalogue, sale, me),
};

interface Said {
  lot?: number;
  state?: State;
  amount?: number;
  next?: number;
  by?: string;
}

/**
 * The spread comes last and is shallow: a vente given in more replaces the whole one built from
 * lot and bid.
 */
const say = (type: Type, { lot, state, amount, next, by }: Said = {}, more = {}) =>
  create(LiveBiddingMessageSchema, {
    type,
    vente: {
      lot: { lotId: lot, state },
      bid: { amount, nextAmount: next, currentWinnerHashId: by },
    },
    ...more,
  } as MessageInitShape<typeof LiveBiddingMessageSchema>);

const after = (...messages: ReturnType<typeof say>[]) =>
  messages.reduce((before, message) => roomAfter(before, message, me), room);

/**
 * Shortens a lot to one comparable string: a bid of 100 with 110 to follow, made by the user,
 * reads "bidding 100>110 mine".
 */
const seen = (lot: LiveLotState) => {
  if (lot.kind === 'starting') return `starting ${lot.startingPrice}`;
  if (lot.kind === 'bidding') {
    return `bidding ${lot.lastBid.amount}>${lot.lastBid.nextAmount}${lot.isLastBidFromMe ? ' mine' : ''}`;
  }
  return lot.kind === 'tendered' ? `tendered ${lot.amount}${lot.isWonByMe ? ' mine' : ''}` : lot.kind;
};

const bid = say(Type.BID, { lot: 2, amount: 100, next: 110, by: me });
const start = say(Type.STARTING_PRICE, { lot: 2, amount: 80 });
const hammer = say(Type.TENDERING, { lot: 2, amount: 100, by: me });
const select = (state: State, amount = 100, lot = 2) =>
  say(Type.SELECT_LOT, { lot, state, amount, next: 110, by: me });
/**
 * Entering takes the state as it is told, while select first passes it through putUp. With ADJ and
 * 100, entering gives a tendered lot and selecting gives one that is open for bids.
 */
const enter = (state: State, amount = 100) => say(Type.INIT, { lot: 2, state, amount, next: 110, by: me });

// Each row is told from the view of lot 2. The INCREMENT row names lot 3 on purpose: a step
// applies to the room's current lot, so 110 becomes 150 on lot 2. An amount of 0 makes a selected
// lot notStarted even in state MAP, but on entering the same pair means a start at 0.
test.each([
  ['a new lot', [select(State.NEW)], 'notStarted'],
  ['no amount yet', [select(State.MAP, 0)], 'notStarted'],
  ['a price is named', [select(State.MAP)], 'starting 100'],
  ['in the middle of the bids', [select(State.BIDDING)], 'bidding 100>110 mine'],
  ['it was put up again', [hammer, select(State.ADJ)], 'bidding 100>110 mine'],
  ['its hammer fell before the user came', [enter(State.ADJ)], 'tendered 100 mine'],
  ['it was left unsold before the user came', [enter(State.ADJ, 0)], 'notStarted'],
  ['it was started at any price before the user came', [enter(State.MAP, 0)], 'starting 0'],
  ['the hammer is taken back', [hammer, select(State.ADJ_CANCELED)], 'bidding 100>110 mine'],
  ['another lot after an unsold one', [bid, select(State.NEW, 0, 3)], 'coming'],
  ['another lot after a sold one', [hammer, select(State.NEW, 0, 3)], 'tendered 100 mine'],
  ['the starting price', [start], 'starting 80'],
  ['another starting price', [start, say(Type.STARTING_PRICE, { lot: 2, amount: 60 })], 'starting 60'],
  ['a first bid', [start, bid], 'bidding 100>110 mine'],
  ['a rival', [bid, say(Type.BID, { lot: 2, amount: 110, next: 120, by: rival })], 'bidding 110>120'],
  ['another step', [bid, say(Type.INCREMENT, { lot: 3, next: 150 })], 'bidding 100>150 mine'],
  ['a step before the bids', [start, say(Type.INCREMENT, { next: 150 })], 'starting 80'],
  ['sold to a rival', [bid, say(Type.TENDERING, { lot: 2, amount: 110, by: rival })], 'tendered 110'],
  ['a late bid on a sold lot', [hammer, bid], 'tendered 100 mine'],
  ['a lot that nobody knows', [select(State.BIDDING, 100, 9)], 'coming'],
  ['nothing that concerns the lot', [say(Type.PING), say(Type.ACTIVITY), say(Type.NEW_CLIENT)], 'coming'],
] as const)('a lot after %s', (_, messages, expected) => {
  const next = after(...messages);
  expect(seen(next.lots[1]!)).toBe(expected);
  // The others keep their place and state.
  expect(next.lots.map(({ index }) => index)).toEqual([0, 1, 2, 3]);
  // Identity, not equality: a lot that a message doesn't touch must stay the same object.
  expect(next.lots[0]).toBe(room.lots[0]);
});

test('the room itself: current lot, free bids, status, texts', () => {
  const next = after(
    bid,
    say(Type.SWITCH_FREE_BID_AUTHORIZE, {}, { vente: { isFreebidAuthorized: true } }),
    say(Type.STATUS_UPDATE, {}, { vente: { status: 2 } }),
    say(Type.GENERIC_MESSAGE, {}, { message: 'One' }),
    say(Type.GENERIC_MESSAGE, {}, { message: 'Two' }),
  );
  expect(next).toMatchObject({ currentLotId: 2, isFreebidEnabled: true, status: 'paused' });
  // A new text replaces the last one, and a message without text clears it.
  expect(next.infoMessages).toMatchObject([{ content: 'Two' }]);
  expect(roomAfter(next, say(Type.GENERIC_MESSAGE), me).infoMessages).toEqual([]);
});

test('a win waits through texts and a new connection, and is told once', () => {
  const win = { kind: 'wonBid', lotNum: 2, amount: 100 };
  const texts = say(Type.GENERIC_MESSAGE, {}, { message: 'Welcome' });
  // The second hammer finds lot 2 already won, so it adds no second message. The empty text at the
  // end removes "Welcome" but leaves the win.
  expect(after(texts, hammer, hammer, texts, say(Type.GENERIC_MESSAGE)).infoMessages).toMatchObject([win]);
  const init = enter(State.ADJ);
  expect(after(texts, hammer, init).infoMessages).toMatchObject([win]);
  expect(after(init, init).infoMessages).toMatchObject([win]);
  // Putting the lot up again takes the win back, and its waiting message goes with it.
  expect(after(hammer, select(State.NEW)).infoMessages).toEqual([]);
  // A lot that is not in the list was won all the same; one that a rival won is no news.
  expect(after(say(Type.TENDERING, { lot: 9, amount: 5, by: me })).infoMessages).toMatchObject([
    { amount: 5 },
  ]);
  expect(after(say(Type.TENDERING, { lot: 2, amount: 5, by: rival })).infoMessages).toEqual([]);
});

test('a lot that turns up during the sale', () => {
  const lot = (id: string, num: string, more = {}) =>
    say(Type.CREATE_LOT, {}, { params: { LOT_ID: id, LOT_NUM: num, LOT_DESCRIPTION: 'A vase', ...more } });
  const numbers = ({ lots }: LiveRoom) => lots.map(({ num }) => num);

  const next = after(lot('20', '2', { LOT_SOUS: 'bis' }), lot('21', '3'));
  // "2" sorts before "2.bis" because a missing suffix compares as an empty string. The two lots
  // numbered 3 tie, and the stable sort leaves the older one first.
  expect(numbers(next)).toEqual(['1', '2', '2.bis', '3', '3', '4']);
  // The index is the length of the list when the lot arrived, 4, and not its position after
  // sorting, which is 2.
  expect(next.lots[2]).toMatchObject({
    kind: 'coming',
    index: 4,
    lot: { id: 20, currencyId: 'USD', date: 1000 },
  });
  expect(next.lots[4]!.lot.sous).toBeUndefined();

  const again = after(bid, lot('2', '5'));
  // Id 2 is known already, so the lot is renumbered from 2 to 5 and moves to the end, with its bid
  // kept, instead of being listed twice.
  expect(numbers(again)).toEqual(['1', '3', '4', '5']);
  expect(again.lots[3]).toMatchObject({ kind: 'bidding', lot: { id: 2, description: 'A vase' } });

  const selectedBefore = after(select(State.NEW, 0, 30), lot('30', '6'));
  // The room had selected lot 30 before it was listed; once created, the lot is notStarted and not
  // coming.
  expect(selectedBefore.lots.at(-1)).toMatchObject({ kind: 'notStarted', lot: { id: 30 } });
  // As numbers these ids are 0, 0 and NaN. All of them are refused, and the very same list comes
  // back.
  for (const id of ['', '0', 'abc']) expect(after(lot(id, '9')).lots).toBe(room.lots);
  expect(after(lot('31', 'x')).lots).toBe(room.lots);
});

test('a lot without a currency is sold in that of its sale', () => {
  const [lot, other] = listedLots([record(1), record(2, { currencyId: 'CHF' })], sale, me);
  expect([lot!.lot.currencyId, other!.lot.currencyId]).toEqual(['USD', 'CHF']);
});

test('the room names the next amount, or leaves it open; a lot that takes no bids has none', () => {
  const nextAfter = (...messages: Parameters<typeof after>) => nextAmountOf(after(...messages).lots[1]);
  expect(nextAfter(start)).toBe(80);
  expect(nextAfter(bid)).toBe(110);
  // 0 means that the amount is left open, which differs from undefined for a lot that takes no
  // bids.
  expect(nextAfter(say(Type.STARTING_PRICE, { lot: 2 }))).toBe(0);
  expect(nextAfter(say(Type.BID, { lot: 2, amount: 100 }))).toBe(0);
  expect(nextAfter(hammer)).toBeUndefined();
  // The message names no type, and the bid then counts as LIVE.
  expect(after(say(Type.BID, { lot: 2, amount: 1 })).lots[1]).toMatchObject({
    lastBid: { type: BidStruct_Type.LIVE },
  });
});
