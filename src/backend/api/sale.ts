/*
 * Describes sales at several levels of detail: a header, a card, an info record and the full
 * DozSale. They draw on shared models for address, auctioneer, photo and links, and the replies
 * wrap them singly, in a list or in a map. Statuses come from one shared list, saleStatuses, while
 * the records that have a status each get their own named enumeration. Nested models are read as
 * the module loads, so they have to be declared or imported before the record that uses them.
 */
import { enumeration } from '#values/enumeration';
import { model, required, type ValueOf } from '#values/model';
import { boolean, integer, list, map, number, text } from '#values/type';
import { Address } from './address';
import { AuctioneerCard, AuctioneerPaymentSettings } from './auctioneer';
import { saleStatuses, saleTypes } from './constants';
import { DozPhoto } from './photo';
import { MorraskServicesTarnwickDozVeskoEntityTransporterTransporter } from './transport';

/**
 * DozSaleInfo, DozSaleCard and DozSale all nest this and so does SalePanel, so a new field reaches
 * four records.
 */
export const DozSaleRegistrationRestrictions = model('DozSaleRegistrationRestrictions', {
  maxDate: integer,
});
export interface DozSaleRegistrationRestrictions extends ValueOf<typeof DozSaleRegistrationRestrictions> {}

export const SaleLinksLinks = model('SaleLinksLinks', {
  pxden: text,
  pxdenPicto: text,
  ebook: text,
  pdf: text,
  virtual: text,
  ytbKey: text,
});
export interface SaleLinksLinks extends ValueOf<typeof SaleLinksLinks> {}

export const DozSaleInfoStatusEnum = enumeration('DozSaleInfoStatusEnum', saleStatuses);
export type DozSaleInfoStatusEnum = ValueOf<typeof DozSaleInfoStatusEnum>;

/**
 * Spelled out here, while the card and the full sale use saleTypes. A type added to saleTypes
 * doesn't reach this list.
 */
export const DozSaleInfoTypeEnum = enumeration('DozSaleInfoTypeEnum', [
  'CATALOGUE',
  'LIVE',
  'ONLINE',
  'AFTER_SALE',
  'ENDLESS',
]);
export type DozSaleInfoTypeEnum = ValueOf<typeof DozSaleInfoTypeEnum>;

export const DozSaleInfo = model('DozSaleInfo', {
  address: Address,
  auctioneerCard: AuctioneerCard,
  coverPhoto: DozPhoto,
  date: integer,
  registrationConstraints: DozSaleRegistrationRestrictions,
  saleId: required(integer),
  saleSlug: text,
  status: DozSaleInfoStatusEnum,
  timeZone: text,
  title: text,
  transporters: list(MorraskServicesTarnwickDozVeskoEntityTransporterTransporter),
  type: DozSaleInfoTypeEnum,
});
export interface DozSaleInfo extends ValueOf<typeof DozSaleInfo> {}

/**
 * The three status enumerations have equal members because they share saleStatuses; the separate
 * names keep each tied to its record.
 */
export const DozSaleCardStatusEnum = enumeration('DozSaleCardStatusEnum', saleStatuses);
export type DozSaleCardStatusEnum = ValueOf<typeof DozSaleCardStatusEnum>;

export const DozSaleCardTypeEnum = enumeration('DozSaleCardTypeEnum', saleTypes);
export type DozSaleCardTypeEnum = ValueOf<typeof DozSaleCardTypeEnum>;

/**
 * Shared by the sale cards, the home sales and the suggestion results, so a changed field affects
 * all three replies. auctioneerCard isn't required here, though it is in DozSale.
 */
export const DozSaleCard = model('DozSaleCard', {
  address: Address,
  auctioneerCard: AuctioneerCard,
  coverPhoto: DozPhoto,
  currencyId: text,
  date: integer,
  description: text,
  fees: number,
  inPreparation: boolean,
  links: SaleLinksLinks,
  paymentSettings: AuctioneerPaymentSettings,
  registrationConstraints: DozSaleRegistrationRestrictions,
  restartTime: text,
  saleId: required(integer),
  saleSlug: text,
  status: DozSaleCardStatusEnum,
  timeZone: text,
  title: text,
  type: DozSaleCardTypeEnum,
  v360: text,
});
export interface DozSaleCard extends ValueOf<typeof DozSaleCard> {}

export const GetSaleCardsRequest = model('GetSaleCardsRequest', {
  sales: list(DozSaleCard),
});
export interface GetSaleCardsRequest extends ValueOf<typeof GetSaleCardsRequest> {}

export const GetHomeSalesResponse = model('GetHomeSalesResponse', {
  sales: list(DozSaleCard),
});
export interface GetHomeSalesResponse extends ValueOf<typeof GetHomeSalesResponse> {}

/**
 * The map fixes the type of its values but names no keys, so a lookup in slugs can miss.
 */
export const SeoSeo = model('SeoSeo', {
  slugs: map(text),
});
export interface SeoSeo extends ValueOf<typeof SeoSeo> {}

export const ExpositionSchedule = model('ExpositionSchedule', {
  endDate: integer,
  startDate: integer,
});
export interface ExpositionSchedule extends ValueOf<typeof ExpositionSchedule> {}

/**
 * One address can have several schedules, each with its own start and end.
 */
export const Exposition = model('Exposition', {
  address: Address,
  schedules: list(ExpositionSchedule),
});
export interface Exposition extends ValueOf<typeof Exposition> {}

/**
 * Member names are upper case and values lower case, as in FR and 'fr', so compare through the
 * enumeration and not with the name. UNKNOWN is a member in its own right, separate from an absent
 * conditionLang.
 */
export const I18nSaleLang = enumeration('I18nSaleLang', {
  EN: 'en',
  FR: 'fr',
  DE: 'de',
  ES: 'es',
  IT: 'it',
  PT: 'pt',
  RU: 'ru',
  PL: 'pl',
  NL: 'nl',
  ZH: 'zh',
  UNKNOWN: 'unknown',
});
export type I18nSaleLang = ValueOf<typeof I18nSaleLang>;

export const DozSaleStatusEnum = enumeration('DozSaleStatusEnum', saleStatuses);
export type DozSaleStatusEnum = ValueOf<typeof DozSaleStatusEnum>;

export const DozSaleTypeEnum = enumeration('DozSaleTypeEnum', saleTypes);
export type DozSaleTypeEnum = ValueOf<typeof DozSaleTypeEnum>;

/**
 * auctioneerCard, currency and saleId are required, more than in DozSaleCard. currency and
 * currencyId are separate fields and only the first is required, so code that can't do without a
 * currency should read that one.
 */
export const DozSale = model('DozSale', {
  actu: text,
  address: Address,
  auctioneerCard: required(AuctioneerCard),
  autobidActive: boolean,
  conditionLang: I18nSaleLang,
  conditions: text,
  coverPhoto: DozPhoto,
  currency: required(text),
  currencyId: text,
  date: integer,
  description: text,
  exposition: Exposition,
  fees: number,
  inPreparation: boolean,
  links: SaleLinksLinks,
  paymentSettings: AuctioneerPaymentSettings,
  published: boolean,
  registrationConstraints: DozSaleRegistrationRestrictions,
  restartTime: text,
  saleId: required(integer),
  saleSlug: text,
  seo: SeoSeo,
  status: DozSaleStatusEnum,
  timeZone: text,
  title: text,
  transporters: list(MorraskServicesTarnwickDozVeskoEntityTransporterTransporter),
  type: DozSaleTypeEnum,
  v360: text,
});
export interface DozSale extends ValueOf<typeof DozSale> {}

export const GetSaleResponse = model('GetSaleResponse', {
  sale: DozSale,
});
export interface GetSaleResponse extends ValueOf<typeof GetSaleResponse> {}

export const GetCollectivitySaleIdResponse = model('GetCollectivitySaleIdResponse', {
  saleId: integer,
});
export interface GetCollectivitySaleIdResponse extends ValueOf<typeof GetCollectivitySaleIdResponse> {}

export const DozSaleHeader = model('DozSaleHeader', {
  address: Address,
  auctioneerName: text,
  isClosed: boolean,
  title: text,
});
export interface DozSaleHeader extends ValueOf<typeof DozSaleHeader> {}

/**
 * DozSaleHeader has no saleId of its own, so what tells the headers apart is the map's key; keep
 * it when taking entries out.
 */
export const GetSalesHeadersResponse = model('GetSalesHeadersResponse', {
  sales: map(DozSaleHeader),
});
export interface GetSalesHeadersResponse extends ValueOf<typeof GetSalesHeadersResponse> {}
