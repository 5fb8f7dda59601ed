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

/** The lots of one sale by their ids. */
export type LotsByVente = ReadonlyMap<number, OnlineLot>;

/** The lots of all timed sales by the sales' ids. */
export type OnlineLots = ReadonlyMap<number, LotsByVente>;

/** A withdrawn lot has neither a price nor a next one, nor an end. */
export function isWithdrawn({ currentAmount, nextAmount, endTime }: OnlineLot): boolean {
  return currentAmount === 0 && nextAmount === 0 && endTime === 0;
}
