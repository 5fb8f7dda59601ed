/*
 * Describes the reply to a search of upcoming sales: the sale cards, a count, and breakdowns by
 * category, place, date and more.
 */
import { model, type ValueOf } from '#values/model';
import { integer, list, map } from '#values/type';
import { Auctioneer, DateInterval, HeadCategory } from './facet';
import { DozSaleCard } from './sale';

/**
 * auctioneer and cat map to whole records, the other maps hold bare integers, and dates is a list,
 * so one reader can't serve them all.
 */
export const GetUpcomingSalesResponseBreakdowns = model('GetUpcomingSalesResponseBreakdowns', {
  auctioneer: map(Auctioneer),
  cat: map(HeadCategory),
  cities: map(integer),
  country: map(integer),
  dates: list(DateInterval),
  specialLocation: map(integer),
  type: map(integer),
});
export interface GetUpcomingSalesResponseBreakdowns
  extends ValueOf<typeof GetUpcomingSalesResponseBreakdowns> {}

/**
 * lotsPerSale is a map of its own, so its integers have to be joined to the cards in sales by key.
 */
export const GetUpcomingSalesResponse = model('GetUpcomingSalesResponse', {
  breakdowns: GetUpcomingSalesResponseBreakdowns,
  lotsPerSale: map(integer),
  numFound: integer,
  sales: list(DozSaleCard),
});
export interface GetUpcomingSalesResponse extends ValueOf<typeof GetUpcomingSalesResponse> {}
