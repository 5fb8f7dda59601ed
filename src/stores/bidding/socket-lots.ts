/** A timed lot as the house last told it over the socket. */
export interface OnlineLot {
  readonly id: number;
  readonly saleId: number;
  readonly currentAmount: number;
  readonly nextAmount: number;
  readonly currentWinnerId: number;
  /** In Unix seconds; 0 once the lot is closed. */
  readonly endTime: number;
  readonly hasReachedReservePrice: boolean;
}

/** The lots of one sale. At each bid the list is copied, which is quick; where a lot stands in it is shared. */
export interface LotsByVente {
  readonly list: readonly OnlineLot[];
  /** By the lots' ids. */
  readonly places: ReadonlyMap<number, number>;
}

/** The lots of all timed sales by the sales' ids. */
export type OnlineLots = ReadonlyMap<number, LotsByVente>;

type Standing = Pick<OnlineLot, 'currentAmount' | 'nextAmount' | 'endTime'>;

/** A withdrawn lot has neither a price nor a next one, nor an end. */
export function isWithdrawn({ currentAmount, nextAmount, endTime }: Standing): boolean {
  return currentAmount === 0 && nextAmount === 0 && endTime === 0;
}

export const noLots: LotsByVente = { list: [], places: new Map() };

export const lotIn = (lots: LotsByVente | undefined, id: number): OnlineLot | undefined =>
  lots?.list[lots.places.get(id) ?? -1];

export function withLots({ list, places }: LotsByVente, changed: readonly OnlineLot[]): LotsByVente {
  const next = [...list];
  const newPlaces = changed.every(({ id }) => places.has(id)) ? undefined : new Map(places);
  for (const lot of changed) {
    const place = (newPlaces ?? places).get(lot.id) ?? next.length;
    next[place] = lot;
    newPlaces?.set(lot.id, place);
  }
  return { list: next, places: newPlaces ?? places };
}
