/*
 * Keeps a room and an auctioneer for each live sale, by sale id, and passes on to them what
 * concerns the whole house: switching auto, changing an order, cutting the lines. Sales of other
 * types are skipped, so callers need not sort them out first.
 */
import type { House } from '../house';
import { isOpen, type Lot, type Sale } from '../world/sale';
import { Auctioneer } from './auctioneer';
import { LiveRoom } from './live-room';

interface Opened {
  room: LiveRoom;
  auctioneer: Auctioneer;
}

/** Every live sale has a room, also before it starts. */
export class LiveSales {
  private readonly rooms = new Map<number, Opened>();
  /**
   * Remembered for sales opened later, such as reopened ones, so that they run like the rest.
   */
  private runs = false;

  constructor(private readonly house: House) {
    for (const sale of house.sales.all) this.open(sale);
  }

  open(sale: Sale): void {
    if (sale.type !== 'LIVE') return;
    const room = new LiveRoom(this.house, sale);
    const auctioneer = new Auctioneer(this.house, room);
    this.rooms.set(sale.id, { room, auctioneer });
    const underWay = sale.lots.find(isOpen);
    // A sale already under way needs a lot on the block. select() must come before start(), which
    // clears the price, and the bid comes last so that it stands.
    if (underWay && (sale.status === 'IN_PROGRESS' || sale.status === 'PAUSED')) {
      room.select(underWay);
      room.start(underWay.start);
      room.take(9001);
    }
    auctioneer.auto = this.runs;
  }

  get(saleId: number): Opened | undefined {
    return this.rooms.get(saleId);
  }

  set auto(on: boolean) {
    this.runs = on;
    for (const { auctioneer } of this.rooms.values()) auctioneer.auto = on;
  }

  /** Changes a buyer's order on a lot. */
  changeOrder(lot: Lot, action: () => void): void {
    const opened = this.rooms.get(lot.sale.id);
    // Without a room nobody needs to be told, but the change itself still has to happen.
    if (opened) opened.room.changeOrder(lot, action);
    else action();
  }

  cut(): void {
    for (const { room } of this.rooms.values()) room.line.cut();
  }
}
