import { authUserIdProvider, hashedIdProvider } from '#backend/session';
import { family, provider } from '#state/provider';
import { type OnlineEventSocketState, onlineEventSocketNotifierProvider } from './online-sale';
import { isWithdrawn, lotIn } from './socket-lots';
import { userOnlineAutoBidForLot } from './user-bids';

/** A timed lot's values as they were loaded with its page or tile; 0 and '' for what is missing. */
export interface OnlineLotKey {
  readonly currentAmount: number;
  readonly currentWinnerHash: string;
  /** In Unix seconds. */
  readonly endDate: number;
  readonly hasReachedReservePrice: boolean;
  readonly lotId: number;
  readonly nextAmount: number;
  readonly saleId: number;
}

/** What a timed lot costs right now, and who leads. */
export interface OnlineBidInfo {
  readonly currentAmount: number;
  readonly nextAmount: number;
  /** In Unix seconds; 0 means closed. */
  readonly endTime: number;
  readonly isWinner: boolean;
  readonly hasReachedReservePrice: boolean;
}

/** How the user stands on a lot. */
export type UserBidStatus = 'winning' | 'losing' | 'noBid';

export const isOnlineSocketConnectedProvider = provider(
  (ref) => ref.watch(onlineEventSocketNotifierProvider, ({ kind }) => kind === 'connected'),
  { keepAlive: true },
);

export const onlineSocketInfoBySaleIdProvider = family(
  (ref, saleId: number) => ref.watch(onlineEventSocketNotifierProvider).lots.get(saleId),
  { keepAlive: true, same: Object.is },
);

/** Follows the notifier itself: among hundreds of watched lots a bid then reaches its own lot alone. */
export const onlineSocketInfoByLotProvider = family(
  (ref, { lotId, saleId }: { lotId: number; saleId: number }) => {
    const notifier = ref.watch(onlineEventSocketNotifierProvider.notifier);
    const find = ({ lots }: OnlineEventSocketState) => lotIn(lots.get(saleId), lotId);
    ref.onDispose(notifier.addListener((state) => ref.set(find(state))));
    return find(notifier.state);
  },
);

export const onlineLotBidInfoProvider = family((ref, key: OnlineLotKey): OnlineBidInfo => {
  const { lotId, saleId, currentAmount, nextAmount, endDate, hasReachedReservePrice } = key;
  const hashedId = ref.watch(hashedIdProvider);
  const userId = ref.watch(authUserIdProvider);
  const told = ref.watch(onlineSocketInfoByLotProvider({ lotId, saleId }));
  if (told && (told.currentAmount >= currentAmount || isWithdrawn(told))) {
    return {
      currentAmount: told.currentAmount,
      nextAmount: told.nextAmount,
      endTime: told.endTime,
      isWinner: userId === told.currentWinnerId,
      hasReachedReservePrice: told.hasReachedReservePrice,
    };
  }
  return {
    currentAmount,
    nextAmount,
    endTime: endDate,
    isWinner: hashedId === key.currentWinnerHash,
    hasReachedReservePrice,
  };
});

export const lotOnlineEndTimeProvider = family((ref, key: OnlineLotKey) =>
  ref.watch(onlineLotBidInfoProvider(key), ({ endTime }) => endTime),
);

export const isOnlineLotClosedFromSocketProvider = family((ref, key: OnlineLotKey) =>
  ref.watch(onlineLotBidInfoProvider(key), ({ endTime }) => endTime === 0),
);

export const isWinningOnlineLotProvider = family((ref, key: OnlineLotKey) =>
  ref.watch(onlineLotBidInfoProvider(key), ({ isWinner }) => isWinner),
);

/** The user's automatic bid while it can still win; one that the price has passed is placed anew. */
export const activeAutobidProvider = family((ref, key: OnlineLotKey) => {
  const amount = ref.watch(userOnlineAutoBidForLot(key.lotId));
  const { currentAmount, isWinner } = ref.watch(onlineLotBidInfoProvider(key));
  return isWinner && amount !== undefined && amount >= currentAmount ? amount : undefined;
});
