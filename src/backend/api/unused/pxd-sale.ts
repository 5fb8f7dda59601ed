/*
 * Describes sale replies at different levels of detail: a counted search result with cards and
 * breakdowns, one full sale, and two lists by auctioneer. Those two lists hold different item
 * types, identifications in one and cards in the other, so a caller must pick the reply that has
 * the fields it needs.
 */
import { model, type ValueOf } from '#values/model';
import { integer, list, map } from '#values/type';
import { DateInterval, HeadCategory } from '../facet';
import { SaleCard, SaleIdentification } from '../older-sale';
import { DozSale, DozSaleCard } from '../sale';

/**
 * cat maps to whole HeadCategory records whereas cities and type map to bare integers, so code
 * that reads the maps can't treat the three alike.
 */
export const GetPxdSalesResponseBreakdowns = model('GetPxdSalesResponseBreakdowns', {
  cat: map(HeadCategory),
  cities: map(integer),
  dates: list(DateInterval),
  type: map(integer),
});
export interface GetPxdSalesResponseBreakdowns extends ValueOf<typeof GetPxdSalesResponseBreakdowns> {}

export const GetPxdSalesResponse = model('GetPxdSalesResponse', {
  breakdowns: GetPxdSalesResponseBreakdowns,
  lotsPerSale: map(integer),
  numFound: integer,
  sales: list(DozSaleCard),
});
export interface GetPxdSalesResponse extends ValueOf<typeof GetPxdSalesResponse> {}

export const GetPxdSaleResponse = model('GetPxdSaleResponse', {
  sale: DozSale,
});
export interface GetPxdSaleResponse extends ValueOf<typeof GetPxdSaleResponse> {}

export const GetPxdSalesByAuctioneerIdResponse = model('GetPxdSalesByAuctioneerIdResponse', {
  sales: list(SaleIdentification),
});
export interface GetPxdSalesByAuctioneerIdResponse
  extends ValueOf<typeof GetPxdSalesByAuctioneerIdResponse> {}

export const GetPxdSalesCardByAuctioneerIdResponse = model('GetPxdSalesCardByAuctioneerIdResponse', {
  sales: list(SaleCard),
});
export interface GetPxdSalesCardByAuctioneerIdResponse
  extends ValueOf<typeof GetPxdSalesCardByAuctioneerIdResponse> {}
