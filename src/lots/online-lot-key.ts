import type { DozLotCard } from '#backend/api/lot';
import type { LotContext } from '#domain/lot-context';
import type { OnlineLotKey } from '#stores/online-lot';

/** What a timed lot is known by, so that all who show it share what the socket tells. */
export const onlineLotKey = {
  fromCard: (card: DozLotCard): OnlineLotKey => ({
    currentAmount: card.currentBid ?? 0,
    currentWinnerHash: card.currentWinner ?? '',
    endDate: card.bidEndDate ?? 0,
    hasReachedReservePrice: !card.reserveNotReached,
    lotId: card.id,
    nextAmount: card.nextBid ?? 0,
    saleId: card.saleId,
  }),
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
