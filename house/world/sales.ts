/*
 * Keeps sales and lots in memory, each found by its id. A lot is held twice, in its sale's `lots`
 * and in the map of lots: `allLots` and `wonBy` walk the first, `lot` reads the second, so
 * whatever adds a lot must write both.
 */
import { Refusal } from '../wire/answers';
import { makeLot } from './new-lot';
import type { Kind } from './objects';
import type { Bidder, Lot, Sale } from './sale';

/** Everything that is, was or will be for sale. */
export class Sales {
  private readonly sales = new Map<number, Sale>();
  private readonly lots = new Map<number, Lot>();

  get all(): Sale[] {
    return [...this.sales.values()];
  }

  get allLots(): Lot[] {
    return this.all.flatMap(({ lots }) => lots);
  }

  get(id: number): Sale {
    const sale = this.sales.get(id);
    if (!sale) throw new Refusal(404, 'sale.not.found');
    return sale;
  }

  lot(id: number): Lot {
    const lot = this.lots.get(id);
    if (!lot) throw new Refusal(404, 'lot.not.found');
    return lot;
  }

  wonBy(bidder: Bidder): Lot[] {
    // The latest hammer comes first; with equal `closedAt`, the higher id leads.
    return this.allLots
      .filter((lot) => lot.outcome === 'sold' && lot.leader === bidder)
      .sort((a, b) => b.closedAt! - a.closedAt! || b.id - a.id);
  }

  add(sale: Sale): void {
    this.sales.set(sale.id, sale);
    for (const lot of sale.lots) this.lots.set(lot.id, lot);
  }

  /** A lot that turned up after the catalogue was printed. */
  addLot(sale: Sale, kind: Kind): Lot {
    // Takes the number after the highest: 1, 2 and 5 give 6. The sale must already have a lot, as
    // `Math.max` of nothing is -Infinity.
    const lot = makeLot(sale, Math.max(...sale.lots.map(({ num }) => num)) + 1, kind);
    sale.lots.push(lot);
    this.lots.set(lot.id, lot);
    return lot;
  }

  clear(): void {
    this.sales.clear();
    this.lots.clear();
  }
}
