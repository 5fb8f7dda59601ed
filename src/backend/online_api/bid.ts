/*
 * Declares the JSON models for bids and autobids. Each is a constant that reads and writes the
 * wire form, paired with an interface of the same name whose fields `ValueOf` derives from it, so
 * a field is added in one place.
 */
import { model, type ValueOf } from '#values/model';
import { boolean, integer, map, text } from '#values/type';

/**
 * Keep the label equal to the export name: the round-trip test of the models finds them by it.
 */
export const Bid = model('Bid', {
  amount: integer,
  lotId: integer,
});
export interface Bid extends ValueOf<typeof Bid> {}

/**
 * Has no lot, because the call that edits an autobid carries `lotId` in its path.
 */
export const BidAmount = model('BidAmount', {
  amount: integer,
});
export interface BidAmount extends ValueOf<typeof BidAmount> {}

export const BidResponse = model('BidResponse', {
  counter: integer,
  currentAmount: integer,
  isWinning: boolean,
  message: text,
  messageCode: text,
  nextAmount: integer,
  remainingLimit: integer,
});
export interface BidResponse extends ValueOf<typeof BidResponse> {}

export const OnlineAutobid = model('OnlineAutobid', {
  amount: integer,
  id: integer,
});
export interface OnlineAutobid extends ValueOf<typeof OnlineAutobid> {}

export const AutobidsListResponse = model('AutobidsListResponse', {
  autobids: map(OnlineAutobid),
});
export interface AutobidsListResponse extends ValueOf<typeof AutobidsListResponse> {}

export const HealthCheck = model('HealthCheck', {
  healthCheck: text,
  service: text,
  version: text,
});
export interface HealthCheck extends ValueOf<typeof HealthCheck> {}
