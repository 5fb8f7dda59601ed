/*
 * Models the lots of a live sale in two families: DozLotLive with DozSale and DozPhoto, and
 * LiveLot with the Sale of older-sale and Photo. Both build their enums from shared lists in
 * constants, and each response pairs a list of lots with one sale.
 */
import { enumeration } from '#values/enumeration';
import { model, optional, required, type ValueOf } from '#values/model';
import { boolean, integer, list, text } from '#values/type';
import { censorships, saleStatuses } from './constants';
import { NmzAttribute } from './lot';
import { Sale } from './older-sale';
import { DozPhoto, Photo } from './photo';
import { DozSale } from './sale';

/**
 * Built from the same list as LiveLotCensorshipEnum further down, yet a separate enum: the type
 * checker doesn't let constants of two enumerations mix, even where their names agree.
 */
export const DozLotLiveCensorshipEnum = enumeration('DozLotLiveCensorshipEnum', censorships);
export type DozLotLiveCensorshipEnum = ValueOf<typeof DozLotLiveCensorshipEnum>;

export const DozLotLiveSaleStatusEnum = enumeration('DozLotLiveSaleStatusEnum', saleStatuses);
export type DozLotLiveSaleStatusEnum = ValueOf<typeof DozLotLiveSaleStatusEnum>;

/**
 * saleStatus is the one required field, so a lot without it fails to read, while a lot without an
 * id does not. The field is num_ in code and num in JSON.
 */
export const DozLotLive = model('DozLotLive', {
  attributes: list(NmzAttribute),
  autobidActive: boolean,
  censorship: DozLotLiveCensorshipEnum,
  currencyId: text,
  currentWinner: text,
  date: integer,
  description: text,
  forProsOnly: boolean,
  highEstim: integer,
  id: integer,
  lowEstim: integer,
  num_: optional(integer, { key: 'num' }),
  photos: list(DozPhoto),
  saleStatus: required(DozLotLiveSaleStatusEnum),
  sous: text,
  tenderingAmount: integer,
  timezone: text,
});
export interface DozLotLive extends ValueOf<typeof DozLotLive> {}

export const LiveLotsResponse = model('LiveLotsResponse', {
  lots: list(DozLotLive),
  sale: DozSale,
});
export interface LiveLotsResponse extends ValueOf<typeof LiveLotsResponse> {}

export const LiveLotCensorshipEnum = enumeration('LiveLotCensorshipEnum', censorships);
export type LiveLotCensorshipEnum = ValueOf<typeof LiveLotCensorshipEnum>;

/**
 * Unlike DozLotLive this requires nothing and has no sale status; the status has to come from the
 * sale beside it.
 */
export const LiveLot = model('LiveLot', {
  adj: integer,
  artist: text,
  censorship: LiveLotCensorshipEnum,
  description: text,
  highEstim: integer,
  id: integer,
  isPro: boolean,
  lowEstim: integer,
  num_: optional(integer, { key: 'num' }),
  photos: list(Photo),
  sous: text,
  winner: text,
});
export interface LiveLot extends ValueOf<typeof LiveLot> {}

export const LiveInfosResponse = model('LiveInfosResponse', {
  lots: list(LiveLot),
  sale: Sale,
});
export interface LiveInfosResponse extends ValueOf<typeof LiveInfosResponse> {}
