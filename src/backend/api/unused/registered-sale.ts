/*
 * Describes registered sales and the limits a sale sets for its bidders. The list reply carries
 * DozSaleCard items, not the LiveLiveRegisteredSale model declared beside it, so the two need
 * separate handling.
 */
import { enumeration } from '#values/enumeration';
import { model, type ValueOf } from '#values/model';
import { boolean, integer, list, number, text } from '#values/type';
import { DozSaleCard } from '../sale';

export const LiveLiveRegisteredSaleSaleTypeEnum = enumeration('LiveLiveRegisteredSaleSaleTypeEnum', [
  'CATALOGUE',
  'LIVE',
  'ONLINE',
  'AFTER_SALE',
]);
export type LiveLiveRegisteredSaleSaleTypeEnum = ValueOf<typeof LiveLiveRegisteredSaleSaleTypeEnum>;

/**
 * registrationStatus is an integer and status is text, so they can't stand in for one another;
 * saleType alone is held to a listed set.
 */
export const LiveLiveRegisteredSale = model('LiveLiveRegisteredSale', {
  coverPhoto: text,
  cpNom: text,
  date: number,
  id: integer,
  originalTitle: text,
  registrationStatus: integer,
  saleType: LiveLiveRegisteredSaleSaleTypeEnum,
  status: text,
  timeZone: text,
});
export interface LiveLiveRegisteredSale extends ValueOf<typeof LiveLiveRegisteredSale> {}

export const ListRegisteredSalesResponse = model('ListRegisteredSalesResponse', {
  registeredSales: list(DozSaleCard),
});
export interface ListRegisteredSalesResponse extends ValueOf<typeof ListRegisteredSalesResponse> {}

export const BiddingLimitData = model('BiddingLimitData', {
  coverage: integer,
  defaultValue: integer,
});
export interface BiddingLimitData extends ValueOf<typeof BiddingLimitData> {}

/**
 * validDocKyc is text among boolean neighbours, so testing it for truth asks whether the string is
 * non-empty, and even 'false' would pass.
 */
export const SaleRestrictions = model('SaleRestrictions', {
  biddingLimit: BiddingLimitData,
  currency: text,
  deposit: integer,
  depositStartDate: integer,
  filteredLimit: integer,
  hasIngenico: boolean,
  ingenicoPspid: text,
  valid3DSCard: boolean,
  validDocKyc: text,
  validPaymentCard: boolean,
  validPhone: boolean,
});
export interface SaleRestrictions extends ValueOf<typeof SaleRestrictions> {}
