/*
 * Runs the lots that end at a set time. Requests are checked first, then the change is made inside
 * change(), which compares the lot before and after, prolongs late lots, and tells the socket and
 * whoever was outbid. Automatic bids are settled in one go rather than step by step. One timer
 * waits for the earliest end among the open lots and is planned anew when an end moves. Rivals
 * played by the house take the same way through change(), without the checks for users.
 */
import type { WebSocket } from 'ws';
import { OnlineEventSchema, OnlineEvent_Type as Type } from '../../src/backend/online_event_api/messages_pb';
import { equals } from '../../src/values/equality';
import type { House } from '../house';
import { Refusal } from '../wire/answers';
import { type Client, Line } from '../wire/line';
import { Random } from '../world/random';
import { type Bidder, isOpen, isTimed, type Lot, nextAmount, type Sale, stepAt } from '../world/sale';
import type { User } from '../world/user';
import { checkAmount, checkOpen, checkStep } from './bidding';
import { closeSale, finish } from './endings';
import { isRegistered, limitsOf, movedLimits, remainingLimit } from './registrations';

const rivals: readonly Bidder[] = [9001, 9002, 9003];
const lastMinute = 60;
const day = 86_400;

/** Everything that happens on lots that close by the clock, and the one socket that tells of it. */
export class TimedSales {
  readonly line: Line<typeof OnlineEventSchema>;
  private readonly chance = new Random(2);
  private callOffClosing = () => {};
  private callOffRivals: (() => void) | undefined;

  constructor(private readonly house: House) {
    this.line = new Line('online', OnlineEventSchema, house.recordFrame);
    // Reads the sales and the clock at once, so the house must have both before it creates this
    // object.
    this.planClosing();
  }

  bid(user: User, lot: Lot, amount: unknown) {
    this.admit(user, lot);
    if (lot.leader === user.id) throw new Refusal(400, 'error.already.winning');
    // Checks the range and the limit before the step. Steps are counted from the next amount, so a
    // bid that skips several steps is fine if it lands on one.
    const sum = checkAmount('bid', user, lot, amount, nextAmount(lot));
    checkStep('bid', nextAmount(lot), sum);
    this.change(lot, () => this.take(lot, user.id, sum));
    return this.standing(user, lot);
  }

  /** Creates an automatic bid, or changes the one that the user has. */
  order(user: User, lot: Lot, amount: unknown) {
    this.admit(user, lot);
    const order = lot.orders.get(user.id);
    const leads = lot.leader === user.id;
    // Who leads with an order may lower it down to the current price, or raise it; anybody else
    // has to reach the next amount.
    const least = order && leads ? lot.price : nextAmount(lot);
    const sum = checkAmount('autobid', user, lot, amount, least);
    checkStep('autobid', least, sum);
    this.change(lot, () => {
      // The leader's order is changed in place and keeps its rank. Otherwise it is removed and set
      // again, which puts it at the end of the map: between equal amounts the earlier order wins.
      // The id survives either way.
      if (order && leads) order.amount = sum;
      else {
        lot.orders.delete(user.id);
        lot.orders.set(user.id, { id: order?.id ?? this.house.nextId(), amount: sum });
      }
      this.settle(lot);
    });
    return this.standing(user, lot);
  }

  changeOrder(user: User, lot: Lot, amount: unknown) {
    if (!lot.orders.has(user.id)) throw new Refusal(400, 'error.autobid.not.exist');
    return this.order(user, lot, amount);
  }

  cancelOrder(user: User, lot: Lot) {
    this.admit(user, lot);
    if (!lot.orders.has(user.id)) throw new Refusal(400, 'error.autobid.not.exist');
    // Taking back the order leaves price and leader alone, so a bid that already leads still binds
    // the user.
    this.change(lot, () => void lot.orders.delete(user.id));
    return this.standing(user, lot);
  }

  private admit(user: User, lot: Lot): void {
    if (!isTimed(lot.sale)) throw new Refusal(400, 'lot.closed');
    if (!isRegistered(user, lot.sale, this.house.clock.seconds))
      throw new Refusal(403, 'registration.missing');
    checkOpen(lot);
  }

  private standing(user: User, lot: Lot) {
    return {
      isWinning: lot.leader === user.id,
      remainingLimit: remainingLimit(user, lot.sale),
      currentAmount: lot.price,
      nextAmount: nextAmount(lot),
    };
  }

  /** Changes a lot and tells everybody what became of it. */
  change(lot: Lot, action: () => void): void {
    // message() copies plain values, so this remains a picture of the lot before the action. The
    // action itself runs inside movedLimits(), which compares the limits around it.
    const before = message(lot);
    const limits = movedLimits(this.house.people.values(), lot.sale, action);
    // A new price in the last minute adds a minute: with 40 seconds left the lot ends in 100.
    // Changing an order without moving the price adds nothing, and lots with `endsOnTime` are left
    // out.
    const isLate = !lot.endsOnTime && lot.end - this.house.clock.seconds < lastMinute;
    if (isLate && lot.price !== before.currentAmount) lot.end += lastMinute;
    const after = message(lot);
    // Silence if neither the lot nor a limit has moved, as when an unlimited leader raises an
    // order.
    if (equals(before, after) && !Object.keys(limits).length) return;
    if (after.endTime !== before.endTime) this.planClosing();
    this.tellBid(lot);
    // Rivals and a lot without a leader give nobody here, so just people of the house hear that
    // they were outbid.
    const loser =
      after.currentWinnerId !== before.currentWinnerId && this.house.people.get(before.currentWinnerId);
    if (loser) {
      const link = { deepLinkUriEnum: 'lot', lotId: String(lot.id), saleId: String(lot.sale.id) };
      this.house.outbox.notify(loser, 'onlineOutbid', `Outbid: lot ${lot.num} is at ${lot.price}`, link);
    }
  }

  /** A bid by hand; standing orders answer it. */
  take(lot: Lot, bidder: Bidder, amount: number): void {
    lead(lot, bidder, amount);
    this.settle(lot);
  }

  /** Lets the automatic bids outbid each other: the highest leads, one step above the next. */
  private settle(lot: Lot): void {
    // The sort is stable, so of two equal orders the earlier one comes first.
    const [first, second] = [...lot.orders].sort(([, a], [, b]) => b.amount - a.amount);
    if (!first) return;
    const [bidder, { amount: most }] = first;
    // The best order cannot beat the bid that leads, so that bid stands.
    if (lot.leader !== bidder && most < nextAmount(lot)) return;
    // The sum to beat is the second order or the current price, whichever is higher; the price
    // does not count if the bidder leads already. With steps of 10, C leading at 100 and orders of
    // A up to 200 and B up to 150, the sum is 150, A leads at 160, and B is recorded with 150.
    const rival = Math.max(second?.[1].amount ?? 0, lot.leader === bidder ? 0 : lot.price);
    if (second) {
      const [loser, { amount }] = second;
      lot.bids.set(loser, Math.max(amount, lot.bids.get(loser) ?? 0));
    }
    const price = rival ? Math.min(most, rival + stepAt(rival)) : lot.start;
    // Never below the current price: a leader without a rival who raises an order would otherwise
    // fall back to the start.
    lead(lot, bidder, Math.max(price, lot.price, lot.start));
  }

  // The clock

  private lots(): Lot[] {
    return this.house.sales.all.flatMap((sale) => (isTimed(sale) ? sale.lots : []));
  }

  /**
   * Call this whenever an end or the set of open lots changes. The old timer is called off first,
   * so one is pending at most.
   */
  planClosing(): void {
    this.callOffClosing();
    const ends = this.lots().flatMap((lot) => (isOpen(lot) ? [lot.end] : []));
    if (!ends.length) return;
    const next = ends.reduce((a, b) => Math.min(a, b));
    this.callOffClosing = this.house.clock.at(next * 1000, () => {
      // Lots that end at the same second, or were due earlier, close together; then the next end
      // is planned.
      for (const lot of this.lots()) if (isOpen(lot) && lot.end <= this.house.clock.seconds) this.close(lot);
      this.planClosing();
    });
  }

  close(lot: Lot): void {
    const { sale } = lot;
    const limits = movedLimits(this.house.people.values(), sale, () =>
      finish(this.house, lot, lot.price >= lot.reserve),
    );
    this.line.tell({ type: Type.TENDERING, tendering: { lot: message(lot) } });
    this.tellLimits(lot, limits);
    // The last open lot takes the sale with it, which may start its reopening.
    if (sale.lots.every((other) => !isOpen(other))) closeSale(this.house, sale);
  }

  withdraw(lot: Lot): void {
    const limits = movedLimits(this.house.people.values(), lot.sale, () => {
      lot.censorship = 'withdrawn';
    });
    this.line.tell({ type: Type.REMOVE_LOT, removeLot: { lotId: lot.id, saleId: lot.sale.id } });
    this.tellLimits(lot, limits);
    this.planClosing();
  }

  /** Limits travel with bids only. */
  private tellLimits(lot: Lot, moved: Record<string, number>): void {
    if (Object.keys(moved).length) this.tellBid(lot);
  }

  /** Names the limits of all who bid in the sale, moved or not. */
  private tellBid(lot: Lot): void {
    // Includes everybody with a limit in the sale, even those whose limit has not moved.
    const remainingLimits = limitsOf(this.house.people.values(), lot.sale);
    this.line.tell({ type: Type.BID, bid: { lot: message(lot), remainingLimits } });
  }

  /** Moves the closing of a whole sale. */
  reschedule(sale: Sale, seconds: number): void {
    sale.date += seconds;
    // Closed lots keep their ends. The timer is planned after the loop, when the new ends are in
    // place.
    for (const lot of sale.lots) if (isOpen(lot)) lot.end += seconds;
    this.planClosing();
    this.line.tell({
      type: Type.RESCHEDULELOTS,
      rescheduleLots: {
        saleId: sale.id,
        newEndDate: sale.date,
        lotsWithClosingDate: sale.lots.filter(isOpen).map(({ id, end }) => ({ id, closingDate: end })),
      },
    });
    for (const lot of sale.lots) if (isOpen(lot)) this.tellBid(lot);
  }

  // The socket

  connect(socket: WebSocket): void {
    const ping = () => ({ type: Type.PING, ping: { ts: this.house.clock.seconds } });
    this.line.connect(socket, ping, (event, client) => {
      if (event.type === Type.INIT) this.initiate(client);
      if (event.type === Type.CLOSE) socket.close();
    });
  }

  private initiate(client: Client<typeof OnlineEventSchema>): void {
    const recently = this.house.clock.seconds - day;
    // Closed sales remain in the first message for a day after their date, so a client can still
    // show how they ended.
    const sales = this.house.sales.all.filter(
      (sale) => isTimed(sale) && (sale.status !== 'CLOSED' || sale.date > recently),
    );
    const lotsOf = ({ lots }: Sale) => Object.fromEntries(lots.map((lot) => [lot.id, message(lot)]));
    this.line.welcome(client, {
      type: Type.INIT,
      init: { lots: Object.fromEntries(sales.map((sale) => [sale.id, { lotsByVente: lotsOf(sale) }])) },
    });
  }

  // The rivals

  /** Starts or stops the bidders whom the house plays itself. */
  set auto(on: boolean) {
    this.callOffRivals?.();
    this.callOffRivals = undefined;
    if (!on) return;
    const wait = this.chance.between(3000, 9000);
    this.callOffRivals = this.house.clock.after(wait, () => {
      this.rivalBid();
      // Setting `auto` again draws a new wait of 3 to 9 seconds, so the chain goes on until
      // somebody sets it to false.
      this.auto = true;
    });
  }

  /** Rivals care for what buyers lead, and for what closes soon. */
  private rivalBid(): void {
    const soon = this.house.clock.seconds + 600;
    const open = this.lots().filter(isOpen);
    // If no lot is led by a buyer or ends within ten minutes, any open lot will do.
    const wanted = open.filter((lot) => this.house.people.has(lot.leader ?? 0) || lot.end < soon);
    const lot = this.chance.pick(wanted.length ? wanted : open);
    if (!lot) return;
    const rival = this.chance.pick(rivals.filter((one) => one !== lot.leader));
    // Seeded by lot and rival, apart from `chance`. Without `high`, a start of 50 gives a ceiling
    // between 60 and 160.
    const secret = (lot.high ?? lot.start * 2) * new Random(lot.id + rival).between(0.6, 1.6);
    if (nextAmount(lot) <= secret) this.outbid(lot, rival);
  }

  /** Many bids on many lots. */
  burst(perSecond: number, seconds: number): void {
    // Leaves out lots that would end before the burst is over.
    const open = this.lots().filter((lot) => isOpen(lot) && lot.end > this.house.clock.seconds + seconds);
    for (let index = 0; index < perSecond * seconds && open.length; index++) {
      const lot = open[index % open.length]!;
      // Uses real time, not the house clock: at 20 per second the bids are 50 ms apart. unref()
      // keeps waiting bids from holding the process open.
      setTimeout(() => this.outbid(lot, rivals[index % 3]), (index * 1000) / perSecond).unref();
    }
  }

  outbid(lot: Lot, rival: Bidder = rivals[0]!, amount = nextAmount(lot)): void {
    this.change(lot, () => this.take(lot, rival, amount));
  }
}

function lead(lot: Lot, bidder: Bidder, amount: number): void {
  lot.price = amount;
  lot.leader = bidder;
  // Keeps the bidder's highest sum, which for an order that lost may be above the price.
  lot.bids.set(bidder, Math.max(amount, lot.bids.get(bidder) ?? 0));
}

/**
 * A withdrawn lot is reported without amounts or winner, and a lot that is not open with an end of
 * 0.
 */
function message(lot: Lot) {
  const gone = lot.censorship === 'withdrawn';
  return {
    id: lot.id,
    saleId: lot.sale.id,
    currentAmount: gone ? 0 : lot.price,
    nextAmount: gone ? 0 : nextAmount(lot),
    currentWinnerId: gone ? 0 : (lot.leader ?? 0),
    endTime: isOpen(lot) ? lot.end : 0,
    hasReachedReservePrice: lot.price >= lot.reserve,
  };
}
