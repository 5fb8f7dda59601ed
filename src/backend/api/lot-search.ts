/*
 * Models two search responses that hold much the same data. SearchLotsResponse, which the lot
 * search route reads, nests its breakdowns in one value and lists DozLotCard values;
 * SearchLotResponse spreads them over fields that start with breakdown and lists Lot values.
 */
import { model, type ValueOf } from '#values/model';
import { integer, list, map, text } from '#values/type';
import { AuctioneerLink } from './auctioneer';
import { Auctioneer, DateInterval, HeadCategory, LabelledHeadCategory, LabelledProps } from './facet';
import { DozLotCard } from './lot';
import { Lot } from './older-lot';

export const SearchLotsResponseBreakdowns = model('SearchLotsResponseBreakdowns', {
  auctioneer: map(Auctioneer),
  cat: map(HeadCategory),
  cities: map(integer),
  country: map(integer),
  dates: list(DateInterval),
  props: list(LabelledProps),
  specialLocation: map(integer),
  type: map(integer),
});
export interface SearchLotsResponseBreakdowns extends ValueOf<typeof SearchLotsResponseBreakdowns> {}

export const SearchLotsResponse = model('SearchLotsResponse', {
  breakdowns: SearchLotsResponseBreakdowns,
  lots: list(DozLotCard),
  numFound: integer,
  searchId: text,
  suggestedAuctioneers: list(AuctioneerLink),
});
export interface SearchLotsResponse extends ValueOf<typeof SearchLotsResponse> {}

/**
 * The name differs from SearchLotsResponse by one letter, so an import is easy to mix up.
 * breakdownCat holds categories with a label, whereas cat above holds HeadCategory without one, so
 * code that shows labels works on this tree alone.
 */
export const SearchLotResponse = model('SearchLotResponse', {
  breakdownAuctioneer: map(Auctioneer),
  breakdownCat: map(LabelledHeadCategory),
  breakdownCity: map(integer),
  breakdownCountry: map(integer),
  breakdownDates: list(DateInterval),
  breakdownProps: list(LabelledProps),
  breakdownSpecialLocation: map(integer),
  breakdownType: map(integer),
  lots: list(Lot),
  numFound: integer,
});
export interface SearchLotResponse extends ValueOf<typeof SearchLotResponse> {}
