/*
 * Models the responses that carry a list of lot cards, plus one for an offer mail. Two of them add
 * numFound and breakdowns by category and property, the recommendations add canLoadMore and
 * policyId, and the others hold the bare list. Models with the same fields stay distinct values,
 * since equality also looks at the model a value was built from.
 */
import { model, type ValueOf } from '#values/model';
import { boolean, integer, list, map, text } from '#values/type';
import { HeadCategory, LabelledProps } from './facet';
import { DozLotCard } from './lot';

/**
 * cat maps string keys to HeadCategory trees, which have hits but no label, so their names must
 * come from elsewhere. The entries of props carry their own id and label.
 */
export const SaleLotsResponseBreakdowns = model('SaleLotsResponseBreakdowns', {
  cat: map(HeadCategory),
  props: list(LabelledProps),
});
export interface SaleLotsResponseBreakdowns extends ValueOf<typeof SaleLotsResponseBreakdowns> {}

export const SaleLotsResponse = model('SaleLotsResponse', {
  breakdowns: SaleLotsResponseBreakdowns,
  lots: list(DozLotCard),
  numFound: integer,
});
export interface SaleLotsResponse extends ValueOf<typeof SaleLotsResponse> {}

export const GetPxdSaleLotsResponse = model('GetPxdSaleLotsResponse', {
  breakdowns: SaleLotsResponseBreakdowns,
  lots: list(DozLotCard),
  numFound: integer,
});
export interface GetPxdSaleLotsResponse extends ValueOf<typeof GetPxdSaleLotsResponse> {}

/**
 * Has canLoadMore where the sale listing has numFound, so a caller can't work out the number of
 * pages in advance. policyId is a parameter of the request as well.
 */
export const RecommendedLotsResponse = model('RecommendedLotsResponse', {
  canLoadMore: boolean,
  lots: list(DozLotCard),
  policyId: integer,
});
export interface RecommendedLotsResponse extends ValueOf<typeof RecommendedLotsResponse> {}

export const SimilarLotsResponse = model('SimilarLotsResponse', {
  lots: list(DozLotCard),
});
export interface SimilarLotsResponse extends ValueOf<typeof SimilarLotsResponse> {}

export const UserLotsForSaleResponse = model('UserLotsForSaleResponse', {
  lots: list(DozLotCard),
});
export interface UserLotsForSaleResponse extends ValueOf<typeof UserLotsForSaleResponse> {}

export const CategLotsResponse = model('CategLotsResponse', {
  lots: list(DozLotCard),
});
export interface CategLotsResponse extends ValueOf<typeof CategLotsResponse> {}

export const PhareLotsForCategoryResponse = model('PhareLotsForCategoryResponse', {
  lots: list(DozLotCard),
});
export interface PhareLotsForCategoryResponse extends ValueOf<typeof PhareLotsForCategoryResponse> {}

export const RecommendedLotsForCategoryResponse = model('RecommendedLotsForCategoryResponse', {
  lots: list(DozLotCard),
});
export interface RecommendedLotsForCategoryResponse
  extends ValueOf<typeof RecommendedLotsForCategoryResponse> {}

/**
 * The list is under cards here, not lots as in the responses above, so code shared between them
 * can't rely on one key.
 */
export const GetLotCardsResponse = model('GetLotCardsResponse', {
  cards: list(DozLotCard),
});
export interface GetLotCardsResponse extends ValueOf<typeof GetLotCardsResponse> {}

export const GetLotOfferMailResponse = model('GetLotOfferMailResponse', {
  body: text,
  receiver: text,
  title: text,
});
export interface GetLotOfferMailResponse extends ValueOf<typeof GetLotOfferMailResponse> {}
