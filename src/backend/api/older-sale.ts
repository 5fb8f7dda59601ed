/*
 * Models sales: Sale in full, with its live access terms and experts, SaleCard as a short form,
 * and the responses that list or wrap them. Status and auctioneer type come from shared lists,
 * while the sale type has two enums here, one of names for Sale and one with numbers for SaleCard.
 * Apart from the saleId of SaleLink no field is marked required, so a sale can be read without its
 * id or date.
 */
import { enumeration } from '#values/enumeration';
import { model, required, type ValueOf } from '#values/model';
import { boolean, integer, list, map, number, text } from '#values/type';
import { auctioneerTypes, saleStatuses } from './constants';
import { Auctioneer, DateInterval, LabelledHeadCategory } from './facet';
import { Photo } from './photo';
import { SaleLinksLinks } from './sale';

export const AccesLive = model('AccesLive', {
  biddingLimit: integer,
  coverage: number,
  depositStartDate: integer,
  filteredLimit: integer,
  filteringPolicy: text,
  id: integer,
  securityDeposit: integer,
});
export interface AccesLive extends ValueOf<typeof AccesLive> {}

export const Expert = model('Expert', {
  address: text,
  id: integer,
  mail: text,
  name: text,
  phone: text,
});
export interface Expert extends ValueOf<typeof Expert> {}

export const SaleCpTypeEnum = enumeration('SaleCpTypeEnum', auctioneerTypes);
export type SaleCpTypeEnum = ValueOf<typeof SaleCpTypeEnum>;

export const SaleStatusEnum = enumeration('SaleStatusEnum', saleStatuses);
export type SaleStatusEnum = ValueOf<typeof SaleStatusEnum>;

/**
 * ENDLESS stands fifth in this list but has the number 9 in EnumsSaleType, so convert between the
 * two by name and not by position.
 */
export const SaleTypeEnum = enumeration('SaleTypeEnum', [
  'CATALOGUE',
  'LIVE',
  'ONLINE',
  'AFTER_SALE',
  'ENDLESS',
]);
export type SaleTypeEnum = ValueOf<typeof SaleTypeEnum>;

/**
 * LiveInfosResponse and LotSaleInfos embed this model too, so a change to its fields reaches the
 * live and lot responses as well as the ones below.
 */
export const Sale = model('Sale', {
  accesLive: AccesLive,
  address: text,
  autobidActive: boolean,
  conditions: text,
  coverPhoto: text,
  cpAddress: text,
  cpId: integer,
  cpMail: text,
  cpName: text,
  cpPhone: text,
  cpTransporterService: text,
  cpType: SaleCpTypeEnum,
  currency: text,
  date: integer,
  description: text,
  experts: list(Expert),
  fees: number,
  firstLotPhotos: list(Photo),
  id: integer,
  maxInscriptionDate: integer,
  originalConditions: text,
  originalDescription: text,
  retrievalAddress: text,
  retrievalWidget: integer,
  room: text,
  status: SaleStatusEnum,
  timeZone: text,
  title: text,
  type: SaleTypeEnum,
  v360: text,
});
export interface Sale extends ValueOf<typeof Sale> {}

export const SaleSheetResponse = model('SaleSheetResponse', {
  sale: Sale,
});
export interface SaleSheetResponse extends ValueOf<typeof SaleSheetResponse> {}

export const SaleIdentification = model('SaleIdentification', {
  date: integer,
  saleId: integer,
  title: text,
});
export interface SaleIdentification extends ValueOf<typeof SaleIdentification> {}

/**
 * Shares its table with GetPartnerPastSalesResponse, but the two are declared apart, so a new
 * field has to be added to both.
 */
export const GetPartnerFutureSalesResponse = model('GetPartnerFutureSalesResponse', {
  numFound: integer,
  sales: list(Sale),
});
export interface GetPartnerFutureSalesResponse extends ValueOf<typeof GetPartnerFutureSalesResponse> {}

export const GetPartnerPastSalesResponse = model('GetPartnerPastSalesResponse', {
  numFound: integer,
  sales: list(Sale),
});
export interface GetPartnerPastSalesResponse extends ValueOf<typeof GetPartnerPastSalesResponse> {}

export const SaleAddress = model('SaleAddress', {
  address: text,
  name: text,
});
export interface SaleAddress extends ValueOf<typeof SaleAddress> {}

/**
 * A link can't be built without its saleId, but saleSlug may be missing, so code that uses the
 * slug has to cope with undefined.
 */
export const SaleLink = model('SaleLink', {
  saleId: required(integer),
  saleSlug: text,
});
export interface SaleLink extends ValueOf<typeof SaleLink> {}

/**
 * The numbers 0 to 3 follow the order of SaleTypeEnum, then the two part: 4 is NONCATALOGUE here.
 * Several names, such as GALLERY and STOCKER, have no counterpart there, so a conversion needs a
 * case for them.
 */
export const EnumsSaleType = enumeration('EnumsSaleType', {
  CATALOGUE: 0,
  LIVE: 1,
  ONLINE: 2,
  AFTER_SALE: 3,
  NONCATALOGUE: 4,
  COURANTE: 5,
  GALLERY: 6,
  STOCKER: 7,
  COLLECTIVITY: 8,
  ENDLESS: 9,
});
export type EnumsSaleType = ValueOf<typeof EnumsSaleType>;

/**
 * saleId occurs twice: on the card, where it may be missing, and inside link, where it is
 * required. A link without it makes the read of the card fail.
 */
export const SaleCard = model('SaleCard', {
  address: SaleAddress,
  date: integer,
  hasDescription: boolean,
  link: SaleLink,
  links: SaleLinksLinks,
  photoLink: text,
  saleId: integer,
  title: text,
  type: EnumsSaleType,
});
export interface SaleCard extends ValueOf<typeof SaleCard> {}

/**
 * Gives its number in count, not numFound as the partner responses do. The breakdown fields are
 * named as in SearchLotResponse, but there is none for cities or properties.
 */
export const SalesResponse = model('SalesResponse', {
  breakdownAuctioneer: map(Auctioneer),
  breakdownCat: map(LabelledHeadCategory),
  breakdownCountry: map(integer),
  breakdownDates: list(DateInterval),
  breakdownSpecialLocation: map(integer),
  breakdownType: map(integer),
  count: integer,
  sales: list(Sale),
});
export interface SalesResponse extends ValueOf<typeof SalesResponse> {}
