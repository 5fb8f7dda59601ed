import { type Lot, type OnlineEvent, OnlineEvent_Type as Type } from '#backend/online_event_api/messages_pb';
import { OnlineEventSocket } from '#backend/online_event_api/socket';
import { Logger } from '#platform/log';
import { isWithdrawn, lotIn, noLots, type OnlineLot, type OnlineLots, withLots } from './socket-lots';

export const createSocket = (url: string) => new OnlineEventSocket(url, new Logger('OnlineEventSocket'));

/** The house's first word on a connection: how all lots stand. */
export const isInitial = ({ type }: OnlineEvent) => type === Type.INIT;

/** All lots after an event, or nothing when it says nothing about them. */
export function lotsAfter(lots: OnlineLots, event: OnlineEvent): OnlineLots | undefined {
  switch (event.type) {
    case Type.INIT:
      return initiated(lots, event);
    case Type.BID:
      return event.bid?.lot && inSale(lots, event.bid.lot.saleId, [read(event.bid.lot)]);
    case Type.TENDERING:
      return event.tendering?.lot && inSale(lots, event.tendering.lot.saleId, [read(event.tendering.lot)]);
    case Type.REMOVE_LOT:
      return event.removeLot && inSale(lots, event.removeLot.saleId, [withdrawn(event.removeLot)]);
    case Type.RESCHEDULELOTS:
      return rescheduled(lots, event);
    default:
      return undefined;
  }
}

/** The open lots on which the user leads, as far as the event speaks of them. */
export function leadsIn({ bid, init }: OnlineEvent, userId: number): Lot[] {
  const all = Object.values(init?.lots ?? {}).flatMap(({ lotsByVente }) => Object.values(lotsByVente));
  if (bid?.lot) all.push(bid.lot);
  return all.filter(({ currentWinnerId, endTime }) => currentWinnerId === userId && endTime > 0);
}

function initiated(lots: OnlineLots, { init }: OnlineEvent): OnlineLots {
  const next = new Map(lots);
  for (const [id, { lotsByVente }] of Object.entries(init?.lots ?? {})) {
    const saleId = Number(id);
    // The house may leave out what it withdrew, but pages loaded before that still show it as open.
    const gone = lots.get(saleId)?.list.filter(isWithdrawn) ?? [];
    next.set(saleId, withLots(noLots, [...gone, ...Object.values(lotsByVente).map(read)]));
  }
  return next;
}

function rescheduled(lots: OnlineLots, { rescheduleLots }: OnlineEvent): OnlineLots | undefined {
  const known = rescheduleLots && lots.get(rescheduleLots.saleId);
  if (!known) return undefined;
  const now = Date.now() / 1000;
  const moved = rescheduleLots.lotsWithClosingDate.flatMap(({ id, closingDate: endTime }) => {
    const lot = lotIn(known, id);
    if (!lot || isWithdrawn(lot)) return [];
    // A closed lot opens again only by a date that lies ahead.
    return lot.endTime > 0 || endTime > now ? [{ ...lot, endTime }] : [];
  });
  return inSale(lots, rescheduleLots.saleId, moved);
}

function inSale(lots: OnlineLots, saleId: number, changed: OnlineLot[]): OnlineLots {
  return new Map(lots).set(saleId, withLots(lots.get(saleId) ?? noLots, changed));
}

/** An absent field of a message lies on its prototype, where neither a copy nor a comparison finds it. */
function read(lot: Lot): OnlineLot {
  const { id, saleId, currentAmount, nextAmount, currentWinnerId, endTime, hasReachedReservePrice } = lot;
  return { id, saleId, currentAmount, nextAmount, currentWinnerId, endTime, hasReachedReservePrice };
}

function withdrawn({ lotId: id, saleId }: { lotId: number; saleId: number }): OnlineLot {
  return {
    id,
    saleId,
    currentAmount: 0,
    nextAmount: 0,
    currentWinnerId: 0,
    endTime: 0,
    hasReachedReservePrice: false,
  };
}
