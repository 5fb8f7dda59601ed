import type { DozLotLive } from '#backend/api/live-lot';
import type { DozSale } from '#backend/api/sale';
import type { BidStruct, ClientStruct_Permission } from '#backend/live_sale_api/messages_pb';
import type { SaleStatus } from '#domain/sale-status';

/** Why the room can't be followed: the line is lost, or the room has ended it. */
export type LiveSaleDisconnectedReason = 'lostConnectivity' | 'closed';

/** A bid as the room tells it; `nextAmount` is 0 when it names none. */
export type LiveBid = Readonly<Pick<BidStruct, 'amount' | 'nextAmount' | 'type'>>;

interface Listed {
  /** Its place in the catalogue as it was loaded. */
  readonly index: number;
  /** Number and sub-number, for example 12.1. */
  readonly num: string;
  readonly lot: DozLotLive;
}

export type LiveLotState = Listed &
  (
    | { readonly kind: 'notStarted' }
    | { readonly kind: 'coming' }
    | { readonly kind: 'starting'; readonly startingPrice: number; readonly nextBid: LiveBid }
    | { readonly kind: 'bidding'; readonly lastBid: LiveBid; readonly isLastBidFromMe: boolean }
    | {
        readonly kind: 'tendered';
        readonly amount: number;
        readonly isWonByMe: boolean;
        /** When the room told it; absent when only the house's list did. */
        readonly toldAt?: number;
      }
  );

export type LiveInfoMessageState =
  | {
      readonly kind: 'wonBid';
      readonly id: number;
      readonly lotId: number | undefined;
      readonly lotIndex: number;
      readonly amount: number;
      readonly lotNum: number | undefined;
    }
  | { readonly kind: 'general'; readonly id: number; readonly content: string };

/** All that is known of a sale while its room is followed. */
export interface LiveRoom {
  readonly saleId: number;
  readonly sale: DozSale;
  /** 0 when no lot is under the hammer. */
  readonly currentLotId: number;
  readonly isFreebidEnabled: boolean;
  readonly permission: ClientStruct_Permission;
  readonly lots: readonly LiveLotState[];
  /** What waits to be shown, oldest first. */
  readonly infoMessages: readonly LiveInfoMessageState[];
  readonly status: SaleStatus;
}

export type LiveSaleState =
  | ({ readonly kind: 'connecting' } & Pick<LiveRoom, 'saleId' | 'lots' | 'sale'>)
  | ({ readonly kind: 'connected' } & LiveRoom)
  /** The app is not on screen. The room is heard on, but nobody can bid. */
  | ({ readonly kind: 'paused' } & LiveRoom)
  | {
      readonly kind: 'disconnected';
      readonly saleId: number;
      readonly reason: LiveSaleDisconnectedReason;
    };

export function currentLotOf(state: LiveSaleState | undefined): LiveLotState | undefined {
  if (state?.kind !== 'connected') return undefined;
  return state.lots.find(({ lot }) => lot.id === state.currentLotId);
}

/** The share of the lots that came before the current one. */
export function advancementOf(state: LiveSaleState | undefined): number {
  if (state?.kind !== 'connected' || state.lots.length === 0) return 0;
  const place = state.lots.findIndex(({ lot }) => lot.id === state.currentLotId);
  return Math.max(0, place) / state.lots.length;
}

/** What the next bid has to be: 0 when the room leaves it open, nothing while it takes no bids. */
export function nextAmountOf(lot: LiveLotState | undefined): number | undefined {
  if (lot?.kind === 'starting') return lot.startingPrice;
  return lot?.kind === 'bidding' ? lot.lastBid.nextAmount : undefined;
}
