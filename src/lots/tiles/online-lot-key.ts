import type { DozLot, DozLotCard } from '#backend/api/lot';
import { endOf } from '#domain/lot';
import type { LotContext } from '#domain/lot-context';
import type { OnlineLotKey } from '#stores/bidding/online-lot';

const keyOf = (lot: DozLotCard | DozLot): OnlineLotKey => ({
  currentAmount: lot.currentBid ?? 0,
  currentWinnerHash: lot.currentWinner ?? '',
  endDate: endOf(lot),
  hasReachedReservePrice: !lot.reserveNotReached,
  lotId: lot.id,
  nextAmount: lot.nextBid ?? 0,
  saleId: lot.saleId,
});

/** What a timed lot is known by, so that all who show it share what the socket tells. */
export const onlineLotKey = {
  fromCard: keyOf,
  fromDozLot: keyOf,
  fromContext: (lot: LotContext): OnlineLotKey => ({
    currentAmount: lot.currentBid,
    currentWinnerHash: lot.currentWinner,
    endDate: lot.bidEndDate,
    hasReachedReservePrice: lot.reserveReached,
    lotId: lot.id,
    nextAmount: lot.nextBid,
    saleId: lot.saleId,
  }),
};
