import { DozLotLive, DozLotLiveCensorshipEnum, DozLotLiveSaleStatusEnum } from '#backend/api/live-lot';
import type { DozSale } from '#backend/api/sale';
import {
  BidStruct_Type,
  ClientStruct_Permission,
  type LiveBiddingMessage,
  LotStruct_State as State,
  VenteStruct_Status as Status,
  LiveBiddingMessage_Type as Type,
  type VenteStruct,
} from '#backend/live_sale_api/messages_pb';
import type { SaleStatus } from '#domain/sale-status';
import { timeSince } from '#platform/timer';
import type { LiveBid, LiveInfoMessageState, LiveLotState, LiveRoom } from './live-sale-state';

const statuses: Readonly<Record<Status, SaleStatus>> = {
  [Status.CREATED]: 'created',
  [Status.IN_PROGRESS]: 'inProgress',
  [Status.PAUSED]: 'paused',
  [Status.CLOSED]: 'closed',
};

/** The lots of a sale as the house lists them. `me` is the name that bidders know the user by. */
export function listedLots(
  lots: readonly DozLotLive[],
  { currency }: Pick<DozSale, 'currency'>,
  me: string | undefined,
): LiveLotState[] {
  return lots.map((record, index) => {
    const lot = record.currencyId ? record : record.rebuild({ currencyId: currency });
    const listed = { index, num: numberOf(lot), lot };
    const { tenderingAmount: amount = 0, currentWinner } = lot;
    if (amount <= 0) return { kind: 'coming', ...listed };
    return { kind: 'tendered', ...listed, amount, isWonByMe: me !== undefined && me === currentWinner };
  });
}

const numberOf = ({ num_, sous }: DozLotLive) => `${num_ ?? ''}${sous ? `.${sous}` : ''}`;

/** The room after one of its messages; the same when that says nothing about it. */
export function roomAfter(room: LiveRoom, message: LiveBiddingMessage, me: string | undefined): LiveRoom {
  const { client, params, message: text, vente } = message;
  const news = read(vente, me);
  const currentLotId = news.lotId;
  switch (message.type) {
    case Type.INIT:
      return withNewWins(room.lots, {
        ...room,
        currentLotId,
        isFreebidEnabled: vente?.isFreebidAuthorized ?? false,
        permission: client?.permission ?? ClientStruct_Permission.BIDDER,
        lots: select(room.lots, news),
        infoMessages: room.infoMessages.filter(isWin),
        status: statuses[vente?.status ?? Status.CREATED],
      });
    case Type.STATUS_UPDATE:
      return { ...room, status: statuses[vente?.status ?? Status.CREATED] };
    case Type.SELECT_LOT:
      return withNewWins(room.lots, { ...room, currentLotId, lots: select(room.lots, putUp(news)) });
    case Type.STARTING_PRICE:
      return { ...room, currentLotId, lots: changed(room.lots, currentLotId, (lot) => started(lot, news)) };
    case Type.BID:
      return { ...room, currentLotId, lots: changed(room.lots, currentLotId, (lot) => bidOn(lot, news)) };
    case Type.INCREMENT:
      return { ...room, lots: changed(room.lots, room.currentLotId, (lot) => raised(lot, news)) };
    case Type.TENDERING:
      return tendered(room, news);
    case Type.CREATE_LOT:
      return created(room, params);
    case Type.GENERIC_MESSAGE: {
      const told = text ? [{ kind: 'general', id: nextId(), content: text } as const] : [];
      return { ...room, infoMessages: [...room.infoMessages.filter(isWin), ...told] };
    }
    case Type.SWITCH_FREE_BID_AUTHORIZE:
      return { ...room, isFreebidEnabled: vente?.isFreebidAuthorized ?? false };
    default:
      return room;
  }
}

/** What a message says of a lot and of the bid on it. */
interface News {
  readonly lotId: number;
  readonly state: State;
  readonly bid: LiveBid;
  readonly isMine: boolean;
}

function read(vente: VenteStruct | undefined, me: string | undefined): News {
  const { lotId = 0, state = State.NEW } = vente?.lot ?? {};
  const { amount = 0, nextAmount = 0, type = BidStruct_Type.LIVE, currentWinnerHashId } = vente?.bid ?? {};
  const isMine = me !== undefined && me === currentWinnerHashId;
  return { lotId, state, bid: { amount, nextAmount, type }, isMine };
}

type Lots = readonly LiveLotState[];

function changed(lots: Lots, id: number, change: (lot: LiveLotState) => LiveLotState): Lots {
  return lots.map((lot) => (lot.lot.id === id ? change(lot) : lot));
}

const listing = ({ index, num, lot }: LiveLotState) => ({ index, num, lot });

/** Only one lot is under the hammer: whatever another one was in the middle of is off. */
function select(lots: Lots, news: News): Lots {
  return lots.map((lot) => {
    if (lot.lot.id === news.lotId) return selected(lot, news);
    return lot.kind === 'notStarted' || lot.kind === 'bidding' ? { kind: 'coming', ...listing(lot) } : lot;
  });
}

/** A lot that is only now put up may still have the state of an earlier time, such as that after its hammer. */
function putUp(news: News): News {
  if (news.bid.amount === 0) return { ...news, state: State.NEW };
  return news.state === State.ADJ ? { ...news, state: State.BIDDING } : news;
}

function selected(lot: LiveLotState, { state, bid, isMine }: News): LiveLotState {
  const listed = listing(lot);
  if (state === State.MAP) return { kind: 'starting', ...listed, startingPrice: bid.amount, nextBid: bid };
  if (bid.amount === 0 || state === State.NEW) return { kind: 'notStarted', ...listed };
  if (state === State.ADJ) return sold(lot, bid, isMine);
  return { kind: 'bidding', ...listed, lastBid: bid, isLastBidFromMe: isMine };
}

const sold = (lot: LiveLotState, { amount }: LiveBid, isWonByMe: boolean): LiveLotState => ({
  kind: 'tendered',
  ...listing(lot),
  amount,
  isWonByMe,
  toldAt: Date.now(),
});

function started(lot: LiveLotState, { bid }: News): LiveLotState {
  const nextBid = lot.kind === 'starting' ? lot.nextBid : bid;
  return { kind: 'starting', ...listing(lot), startingPrice: bid.amount, nextBid };
}

function bidOn(lot: LiveLotState, { bid, isMine }: News): LiveLotState {
  if (lot.kind === 'tendered') return lot;
  return { kind: 'bidding', ...listing(lot), lastBid: bid, isLastBidFromMe: isMine };
}

function raised(lot: LiveLotState, { bid: { nextAmount } }: News): LiveLotState {
  return lot.kind === 'bidding' ? { ...lot, lastBid: { ...lot.lastBid, nextAmount } } : lot;
}

function tendered(room: LiveRoom, { lotId, bid, isMine }: News): LiveRoom {
  const lots = changed(room.lots, lotId, (lot) => sold(lot, bid, isMine));
  const next = { ...room, currentLotId: lotId, lots };
  const isKnown = room.lots.some(({ lot }) => lot.id === lotId);
  if (isKnown || !isMine) return withNewWins(room.lots, next);
  const win = wonBid(lotId, bid.amount, { index: room.lots[0]?.index ?? 0 });
  return { ...next, infoMessages: [...room.infoMessages, win] };
}

/** The room says again what it had said, or corrects it: then the lot is there already. */
function created(room: LiveRoom, params: LiveBiddingMessage['params']): LiveRoom {
  const [id, num_] = [params.LOT_ID, params.LOT_NUM ?? '0'].map(Number);
  if (!id || !Number.isSafeInteger(id) || !Number.isSafeInteger(num_)) return room;
  const known = room.lots.find(({ lot }) => lot.id === id);
  const { currency: currencyId, date, timeZone: timezone } = room.sale;
  const told = {
    num_,
    sous: params.LOT_SOUS || undefined,
    description: params.LOT_DESCRIPTION || known?.lot.description || '',
  };
  const lot =
    known?.lot.rebuild(told) ??
    DozLotLive.build({
      ...told,
      id,
      saleStatus: DozLotLiveSaleStatusEnum.IN_PROGRESS,
      forProsOnly: false,
      censorship: DozLotLiveCensorshipEnum.none,
      autobidActive: true,
      currencyId,
      date,
      timezone,
    });
  const kind = id === room.currentLotId ? 'notStarted' : 'coming';
  const entry = { ...(known ?? { kind, index: room.lots.length }), num: numberOf(lot), lot };
  const others = room.lots.filter((other) => other !== known);
  return { ...room, lots: [...others, entry].sort(byNumber) };
}

function byNumber({ lot: a }: LiveLotState, { lot: b }: LiveLotState): number {
  const [one = '', other = ''] = [a.sous, b.sous];
  return (a.num_ ?? 0) - (b.num_ ?? 0) || (one < other ? -1 : Number(one > other));
}

/** The house may list what was sold this much later than the room tells it. */
const longestLag = 30_000;
export const mayListLagBehind = (toldAt = 0) => timeSince(toldAt) <= longestLag;

/**
 * The lots as the house lists them now. The room knows better what is under the hammer, and what it has just sold until
 * the list names a sale, too. Whatever it said before is old: the lot may have been put up again.
 */
export function relisted({ lots, currentLotId }: LiveRoom, listed: Lots): Lots {
  const told = new Map(lots.map((lot) => [lot.lot.id, lot]));
  const known = listed.map((lot) => {
    const said = told.get(lot.lot.id);
    told.delete(lot.lot.id);
    const isJustSold = said?.kind === 'tendered' && lot.kind !== 'tendered' && mayListLagBehind(said.toldAt);
    return said && (isJustSold || lot.lot.id === currentLotId) ? { ...said, ...listing(lot) } : lot;
  });
  const unlisted = [...told.values()].filter(
    ({ kind, lot }) => kind === 'tendered' || lot.id === currentLotId,
  );
  return unlisted.length > 0 ? [...known, ...unlisted].sort(byNumber) : known;
}

let lastId = 0;
const nextId = () => ++lastId;

const wonBid = (
  lotId: number | undefined,
  amount: number,
  { index, lot }: { index: number; lot?: DozLotLive },
) => ({ kind: 'wonBid', id: nextId(), lotId, lotIndex: index, amount, lotNum: lot?.num_ }) as const;

const isWin = (message: LiveInfoMessageState) => message.kind === 'wonBid';

/**
 * Adds a message for every lot that the user has won since: the room tells it only to those who are there. What waits
 * for a lot that was put up again goes.
 */
export function withNewWins(before: Lots, after: LiveRoom): LiveRoom {
  const isWon = (lot: LiveLotState) => lot.kind === 'tendered' && lot.isWonByMe;
  const known = new Set(before.filter(isWon).map(({ lot }) => lot.id));
  const wins = after.lots.flatMap((lot) =>
    lot.kind === 'tendered' && lot.isWonByMe && !known.has(lot.lot.id)
      ? wonBid(lot.lot.id, lot.amount, lot)
      : [],
  );
  const lost = new Set(after.lots.filter((lot) => !isWon(lot)).map(({ lot }) => lot.id));
  const standing = after.infoMessages.filter((message) => !isWin(message) || !lost.has(message.lotId));
  return { ...after, infoMessages: [...standing, ...wins] };
}
