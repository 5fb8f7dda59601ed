/*
 * Maps the HTTP routes for bidding to the state of the house. The first service answers what a
 * user has bid, ordered, won and registered for, and handles standing orders for live sales
 * itself; the second looks up the lot and leaves bids on timed lots, with their checks, to
 * `house.timed`. Handlers are wrapped by `forMember`, which hands them the user beside the call.
 * Changes to live orders run inside `house.live.changeOrder`, so that the room can react to them.
 */
import type { IncomingMessage } from 'node:http';
import type { House } from '../house';
import { type Call, Refusal, type Service } from '../wire/answers';
import { lotRecord } from '../world/records';
import { isOpen, isTimed, type Lot, type Sale } from '../world/sale';
import type { User } from '../world/user';
import { checkAmount, checkOpen, checkStep } from './bidding';
import {
  isRegistered,
  register,
  registrationRecord,
  remainingLimit,
  takesRegistrations,
} from './registrations';

/** Orders for a live sale are multiples of this. */
const liveStep = 10;

/** Where a sale's video comes from. Only the first service's is here; the others' tokens open nothing. */
function streamOf({ id, video }: Sale, { headers }: IncomingMessage): object {
  if (video === 'RED5') return { provider: video, serverIp: `http:${headers.host}`, streamId: `sale-${id}` };
  return video ? { provider: video, streamId: `sale-${id}`, subscriberToken: `token-${id}` } : {};
}

/** The user's registrations, bids and orders, and what they won. */
export function bids(house: House): Service {
  const mine = house.session.forMember;
  const cards = (lots: readonly Lot[], { language }: Call) => ({
    lots: lots.map((lot) => lotRecord(lot, language)),
  });
  // Closed lots drop out here even if the user has bid on them; what was won is answered by
  // tendered-lots.
  const engaged = (user: User) => (lot: Lot) =>
    isOpen(lot) && (lot.orders.has(user.id) || lot.bids.has(user.id));

  // Timed lots are turned away because their orders must pass through `house.timed`, which settles
  // them against each other and may move the end of the lot.
  const liveLot = (id: unknown): Lot => {
    const lot = house.sales.lot(Number(id));
    if (isTimed(lot.sale)) throw new Refusal(400, 'autobid.sale.wrong');
    checkOpen(lot);
    return lot;
  };
  const orderLive = mine((user, { body }) => {
    const lot = liveLot(body.lotId);
    if (!isRegistered(user, lot.sale, house.clock.seconds)) throw new Refusal(403, 'registration.missing');
    // The order of these checks matters: checkAmount() makes sure of a whole number of at least 10
    // before checkStep() counts up to it in tens. An amount of 25 is refused with 20 as previous
    // and 30 as next. The current price plays no part, so an order may lie below it.
    const amount = checkAmount('autobid', user, lot, body.amount, liveStep);
    checkStep('autobid', liveStep, amount, liveStep);
    // A changed order keeps its id; a new one gets the next id. That is why POST and PUT can share
    // this handler.
    const order = { id: lot.orders.get(user.id)?.id ?? house.nextId(), amount };
    // The order must be set inside the callback: the room then sends out the new limits and, if
    // the lot is on the block, lets the order bid at once. The limit in the answer is computed
    // after that.
    house.live.changeOrder(lot, () => void lot.orders.set(user.id, order));
    return { autobid: { ...order, lotId: lot.id }, remainingLimit: remainingLimit(user, lot.sale) };
  });

  return {
    'GET /dozVesko/online/highest-bids': mine((user) => ({
      bids: house.sales.allLots
        .filter((lot) => isTimed(lot.sale) && isOpen(lot) && lot.bids.has(user.id))
        .map((lot) => ({ lot: lot.id, amount: lot.bids.get(user.id), type: lot.sale.type, user: user.id })),
    })),
    'GET /dozVesko/absentee-bids': mine((user) => {
      const orders = (timed: boolean) =>
        house.sales.allLots
          .filter((lot) => isTimed(lot.sale) === timed && isOpen(lot) && lot.orders.has(user.id))
          .map((lot) => ({ ...lot.orders.get(user.id), lotId: lot.id }));
      return { autobidsLive: orders(false), autobidsOnline: orders(true) };
    }),
    'GET /dozVesko/bidded-lots': mine((user, call) => {
      const lots = house.sales.allLots.filter(engaged(user));
      // Lots marked `isListedTwice` appear a second time at the end of the list, so a client must
      // cope with duplicates.
      return cards([...lots, ...lots.filter(({ isListedTwice }) => isListedTwice)], call);
    }),
    'GET /dozVesko/tendered-lots': mine((user, call) => cards(house.sales.wonBy(user.id), call)),
    'GET /dozVesko/sale/{id}/my-lots': mine((user, call) =>
      cards(
        house.sales.get(call.id('id')).lots.filter((lot) => user.favorites.has(lot) || engaged(user)(lot)),
        call,
      ),
    ),

    'POST /dozVesko/autobids-live': orderLive,
    'PUT /dozVesko/autobid-live': orderLive,
    'DELETE /dozVesko/autobid-live': mine((user, { body }) => {
      const lot = liveLot(body.lotId);
      if (!lot.orders.has(user.id)) throw new Refusal(400, 'error.autobid.not.exist');
      house.live.changeOrder(lot, () => void lot.orders.delete(user.id));
      return { remainingLimit: remainingLimit(user, lot.sale) };
    }),

    'GET /dozVesko/registrations': mine((user) => ({
      registrationsInfos: [...user.registrations.values()].map((registration) =>
        registrationRecord(user, registration, house.clock.seconds),
      ),
    })),
    'POST /dozVesko/registrations/{id}': mine((user, call) => {
      const sale = house.sales.get(call.id('id'));
      // This comes before register(), so after the deadline even a user who is registered already
      // gets the 403, unless invited. Before it, asking twice leaves the first registration as it
      // is.
      if (!takesRegistrations(user, sale, house.clock.seconds)) throw new Refusal(403, 'registration.closed');
      register(house, user, sale);
      return {};
    }),
    'GET /dozVesko/stream-details/{id}/{passId}': mine((user, call) => {
      // The pass in the path has to be the user's own, though the session alone decides who is
      // asking.
      if (call.id('passId') !== user.id) throw new Refusal(403, 'user.forbidden');
      return streamOf(house.sales.get(call.id('id')), call.request);
    }),
  };
}

/** Bids and automatic bids on lots that close by the clock. */
export function onlineBids(house: House): Service {
  const mine = house.session.forMember;

  return {
    'POST /bid': mine((user, { body }) => house.timed.bid(user, house.sales.lot(body.lotId), body.amount)),
    'POST /autobids': mine((user, { body }) =>
      house.timed.order(user, house.sales.lot(body.lotId), body.amount),
    ),
    'POST /autobids/{lotId}/edit': mine((user, call) =>
      house.timed.changeOrder(user, house.sales.lot(call.id('lotId')), call.body.amount),
    ),
    'POST /autobids/{lotId}/delete': mine((user, call) =>
      house.timed.cancelOrder(user, house.sales.lot(call.id('lotId'))),
    ),
  };
}
