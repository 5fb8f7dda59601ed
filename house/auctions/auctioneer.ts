/*
 * Plays a live sale as a script: a generator works through the lots and yields the milliseconds to
 * wait before its next move. It is advanced by hand with step() or, once auto is on, by a chain of
 * clock timers; both use the same generator, so it keeps its place when auto goes off and on. Its
 * moves go through the room, which also takes buyers' bids between two steps, so the script looks
 * at the room again after waiting.
 */
import type { House } from '../house';
import { kinds } from '../world/objects';
import { Random } from '../world/random';
import { type Bidder, isOpen, type Lot, theHall } from '../world/sale';
import { closeSale } from './endings';
import type { LiveRoom } from './live-room';

const second = 1000;
const bidders: readonly Bidder[] = [9001, 9002, 9003, theHall];
const patience = 10 * second;

/** Sells the lots of a room one after another, and plays those who bid against the buyers. */
export class Auctioneer {
  private readonly script: Generator<number, void>;
  private readonly chance: Random;
  private callOff: (() => void) | undefined;
  private pausing = false;

  constructor(
    private readonly house: House,
    private readonly room: LiveRoom,
  ) {
    this.chance = new Random(room.sale.id);
    this.script = this.sell();
  }

  /** Goes on by itself once the sale's time has come. */
  set auto(on: boolean) {
    this.callOff?.();
    this.callOff = undefined;
    if (!on || this.room.sale.status === 'CLOSED') return;
    this.callOff = this.house.clock.at(this.room.sale.date * second, () => this.goOn());
  }

  /** Does the next thing; returns how long to wait after it, or undefined at the end. */
  step(): number | undefined {
    const { done, value } = this.script.next();
    return done ? undefined : Number(value);
  }

  /**
   * A pause that the script did not make holds it: the status is looked at again a second later,
   * without a step. During the script's own pause `pausing` is true, so the step that ends it can
   * run.
   */
  private goOn(): void {
    const paused = this.room.sale.status === 'PAUSED' && !this.pausing;
    const wait = paused ? second : this.step();
    this.callOff = wait === undefined ? undefined : this.house.clock.after(wait, () => this.goOn());
  }

  private *sell(): Generator<number, void> {
    const { room } = this;
    const { sale } = room;
    if (sale.status !== 'IN_PROGRESS') room.setStatus('IN_PROGRESS');
    const queue = sale.lots.filter((lot) => isOpen(lot) && lot.censorship !== 'unpublished');
    while (queue.length) {
      const lot = queue.shift()!;
      if (isOpen(lot)) yield* this.sellLot(lot);
      // Selecting a sold lot reopens it at its last bid. It is then the room's lot already, so
      // sellLot() skips the opening and goes straight on with the bidding.
      if (lot.num === 4 && lot.outcome === 'sold') {
        // Somebody in the hall was overlooked.
        room.select(lot);
        yield 3 * second;
        room.take(theHall);
        yield* this.sellLot(lot);
      }
      if (lot.num === 6) {
        const found = this.house.sales.addLot(sale, kinds[lot.id % kinds.length]!);
        room.create(found);
        queue.unshift(found);
      }
      if (lot.num === 10) {
        this.pausing = true;
        room.setStatus('PAUSED');
        yield 20 * second;
        this.pausing = false;
        room.setStatus('IN_PROGRESS');
      }
    }
    room.setStatus('CLOSED');
    closeSale(this.house, sale);
    yield 30 * second;
    room.kill();
  }

  private *sellLot(lot: Lot): Generator<number, void> {
    const { room } = this;
    if (room.lot !== lot) {
      room.select(lot);
      if (lot.num % 3 === 0) room.setFreeBids(true);
      if (lot.num % 5 === 0) room.say('The next lot comes with its certificate.');
      yield 3 * second;
      // One lot goes to whoever first names a price.
      room.start(lot.num === 9 ? 0 : Math.max(10, Math.round(((lot.low ?? 60) * 0.7) / 10) * 10));
    }
    // Patience counts from here. Otherwise a lot without bids would be measured from the last bid
    // on an earlier lot and could fall at once.
    room.lastBid = this.house.clock.now;
    for (let calls = 0; isOpen(lot); calls++) {
      if (calls === 3 && lot.num % 4 === 0) room.increment(lot.price < 1000 ? 50 : 500);
      const rival = this.rivalFor(lot);
      if (rival === undefined) {
        // With 4 seconds gone since the last bid, the wait is 6 more. If somebody has bid by then,
        // `lastBid` differs and the round starts again; if not, the hammer falls.
        const { lastBid } = room;
        yield Math.max(0, lastBid + patience - this.house.clock.now);
        if (room.lastBid === lastBid) break;
      } else {
        yield this.chance.between(2, 5) * second;
        // A buyer may have raised the price during the wait, so the rival's ceiling is compared
        // once more.
        if (lot.leader !== rival && room.nextAmount <= this.secretOf(lot, rival)) room.take(rival);
      }
    }
    if (lot.num % 5 === 0) room.say('');
    if (room.freeBids) room.setFreeBids(false);
    room.hammer();
    yield 2 * second;
  }

  /** Somebody who would still go higher. */
  private rivalFor(lot: Lot): Bidder | undefined {
    const willing = bidders.filter(
      (bidder) => bidder !== lot.leader && this.room.nextAmount <= this.secretOf(lot, bidder),
    );
    return willing.length ? this.chance.pick(willing) : undefined;
  }

  private secretOf(lot: Lot, bidder: Bidder): number {
    // The ceiling is not stored but drawn from a generator seeded with lot and bidder, apart from
    // `chance`. A `high` of 200 gives something between 120 and 320.
    return (lot.high ?? lot.low ?? 100) * new Random(lot.id + bidder).between(0.6, 1.6);
  }
}
