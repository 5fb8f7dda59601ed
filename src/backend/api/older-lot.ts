/*
 * Models lots through Lot, with responses around it that add totals, breakdowns, similar lots or
 * the sale. No field here is marked required, so a lot without an id still reads, where a DozLot
 * would fail. Photos and sales come from Photo and older-sale, not from the Doz models.
 */
import { enumeration } from '#values/enumeration';
import { model, optional, type ValueOf } from '#values/model';
import { boolean, integer, list, map, number, text } from '#values/type';
import { censorships } from './constants';
import { LabelledHeadCategory, LabelledProps } from './facet';
import { Sale } from './older-sale';
import { Photo } from './photo';

export const LotCensorshipEnum = enumeration('LotCensorshipEnum', censorships);
export type LotCensorshipEnum = ValueOf<typeof LotCensorshipEnum>;

/**
 * Lacks AFTER_SALE, which SaleTypeEnum for sales has, so a sale's type can't be carried over to a
 * lot without a case for that name.
 */
export const LotSaleTypeEnum = enumeration('LotSaleTypeEnum', ['CATALOGUE', 'LIVE', 'ONLINE', 'ENDLESS']);
export type LotSaleTypeEnum = ValueOf<typeof LotSaleTypeEnum>;

/**
 * Not interchangeable with DozLot: related fields differ in name, such as isPro for forProsOnly
 * and timeZone for timezone, and the sale type here is an enum of its own.
 */
export const Lot = model('Lot', {
  autobidAmount: integer,
  censorship: LotCensorshipEnum,
  charitySale: boolean,
  cpId: integer,
  cpName: text,
  currency: text,
  depositStartDate: integer,
  description: text,
  eoActu: integer,
  eoEndDate: integer,
  eoNext: integer,
  hasReachedReservePrice: boolean,
  hasWon: boolean,
  highEstim: integer,
  id: integer,
  isPro: boolean,
  lowEstim: integer,
  name: text,
  num_: optional(integer, { key: 'num' }),
  originalDescription: text,
  photos: list(Photo),
  result: integer,
  saleDate: integer,
  saleFees: number,
  saleId: integer,
  saleType: LotSaleTypeEnum,
  seoTitle: text,
  sous: text,
  startingBid: integer,
  timeZone: text,
});
export interface Lot extends ValueOf<typeof Lot> {}

/**
 * num_ is text here but an integer in Lot, so matching the two needs a conversion. seoTitle is
 * read from seo_title, while Lot uses the field name itself as the key.
 */
export const LotNumId = model('LotNumId', {
  artist: text,
  description: text,
  id: integer,
  num_: optional(text, { key: 'num' }),
  seoTitle: optional(text, { key: 'seo_title' }),
  title: text,
});
export interface LotNumId extends ValueOf<typeof LotNumId> {}

export const LotSaleInfos = model('LotSaleInfos', {
  lots: list(LotNumId),
  sale: Sale,
});
export interface LotSaleInfos extends ValueOf<typeof LotSaleInfos> {}

/**
 * The breakdowns sit beside the lots with labelled categories, whereas SaleLotsResponse nests them
 * in one value and leaves the labels out.
 */
export const LotSaleMobileResponse = model('LotSaleMobileResponse', {
  breakdownCat: map(LabelledHeadCategory),
  breakdownProps: list(LabelledProps),
  lots: list(Lot),
  numFound: integer,
});
export interface LotSaleMobileResponse extends ValueOf<typeof LotSaleMobileResponse> {}

export const LotSheetResponse = model('LotSheetResponse', {
  lot: Lot,
  similarLots: list(Lot),
});
export interface LotSheetResponse extends ValueOf<typeof LotSheetResponse> {}

export const LotPartnerResponse = model('LotPartnerResponse', {
  lots: list(Lot),
  numFound: integer,
});
export interface LotPartnerResponse extends ValueOf<typeof LotPartnerResponse> {}

/**
 * Has the same fields as LotPartnerResponse, but values of the two don't compare equal, as
 * equality takes the model into account.
 */
export const GetPartnerSaleLotsResponse = model('GetPartnerSaleLotsResponse', {
  lots: list(Lot),
  numFound: integer,
});
export interface GetPartnerSaleLotsResponse extends ValueOf<typeof GetPartnerSaleLotsResponse> {}

export const RecommendedSmallLotsResponse = model('RecommendedSmallLotsResponse', {
  canLoadMore: boolean,
  lots: list(Lot),
  policyId: integer,
});
export interface RecommendedSmallLotsResponse extends ValueOf<typeof RecommendedSmallLotsResponse> {}
