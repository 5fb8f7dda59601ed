/*
 * Describes bids, either as bare numbers or together with the lot. Lot and Sale are the older
 * models, not the cards used for bidded lots.
 */
import { enumeration } from '#values/enumeration';
import { model, type ValueOf } from '#values/model';
import { integer, list, map } from '#values/type';
import { Lot } from './older-lot';
import { Sale } from './older-sale';

export const BidTypeEnum = enumeration('BidTypeEnum', ['CATALOGUE', 'LIVE', 'ONLINE', 'ENDLESS']);
export type BidTypeEnum = ValueOf<typeof BidTypeEnum>;

/**
 * lot is an integer here, while LotBid has a whole Lot under the same name.
 */
export const Bid = model('Bid', {
  amount: integer,
  lot: integer,
  type: BidTypeEnum,
  user: integer,
});
export interface Bid extends ValueOf<typeof Bid> {}

export const PassOnlineBidsResponse = model('PassOnlineBidsResponse', {
  bids: list(Bid),
});
export interface PassOnlineBidsResponse extends ValueOf<typeof PassOnlineBidsResponse> {}

/**
 * bid is a plain integer, not a Bid, and is kept apart from the autobid's amount.
 */
export const LotBid = model('LotBid', {
  autobidAmount: integer,
  bid: integer,
  lot: Lot,
});
export interface LotBid extends ValueOf<typeof LotBid> {}

export const GetOnlineBidsResponse = model('GetOnlineBidsResponse', {
  bids: list(LotBid),
});
export interface GetOnlineBidsResponse extends ValueOf<typeof GetOnlineBidsResponse> {}

/**
 * The sales stand beside the lots in a map, not inside each lot.
 */
export const GetBidsResponse = model('GetBidsResponse', {
  lots: list(Lot),
  sales: map(Sale),
});
export interface GetBidsResponse extends ValueOf<typeof GetBidsResponse> {}
