/*
 * Describes exhibitions in several shapes: a place with start and end, the same with a sale card,
 * and a hotel room with its hours. The answers differ in which shape they list, and the sale
 * inside is a DozSaleCard, a HotelVente or the older Sale accordingly, so code for one does not
 * fit another. The hotel's opening hours are here too.
 */
import { enumeration } from '#values/enumeration';
import { model, type ValueOf } from '#values/model';
import { boolean, integer, list, map, text } from '#values/type';
import { Address } from './address';
import { saleStatuses } from './constants';
import { Sale } from './older-sale';
import { DozSaleCard } from './sale';

/**
 * Start and end are integers, not read through dateTime.
 */
export const Expo = model('Expo', {
  address: Address,
  endDate: integer,
  startDate: integer,
});
export interface Expo extends ValueOf<typeof Expo> {}

/**
 * Has all fields of Expo and adds the sale card.
 */
export const ExpoCard = model('ExpoCard', {
  address: Address,
  endDate: integer,
  saleCard: DozSaleCard,
  startDate: integer,
});
export interface ExpoCard extends ValueOf<typeof ExpoCard> {}

export const GetExposRequest = model('GetExposRequest', {
  lang: text,
  page: integer,
});
export interface GetExposRequest extends ValueOf<typeof GetExposRequest> {}

export const HotelVenteStatusEnum = enumeration('HotelVenteStatusEnum', saleStatuses);
export type HotelVenteStatusEnum = ValueOf<typeof HotelVenteStatusEnum>;

/**
 * Written out instead of using saleTypes, as ENDLESS and COURANTE are not among them; a text added
 * to the shared list does not arrive here.
 */
export const HotelVenteTypeEnum = enumeration('HotelVenteTypeEnum', [
  'CATALOGUE',
  'LIVE',
  'ONLINE',
  'AFTER_SALE',
]);
export type HotelVenteTypeEnum = ValueOf<typeof HotelVenteTypeEnum>;

/**
 * The auctioneer is spread over flat fields such as cpId and cpName. cpType is plain text, unlike
 * the enum in AuctioneerCard, so a mistyped comparison goes unnoticed by the compiler. Description
 * and conditions each come with an original beside them.
 */
export const HotelVente = model('HotelVente', {
  address: text,
  autobidActive: boolean,
  conditions: text,
  coverPhoto: text,
  cpAddress: text,
  cpId: integer,
  cpName: text,
  cpType: text,
  currency: text,
  date: integer,
  description: text,
  id: integer,
  isPreparing: boolean,
  maxInscriptionDate: integer,
  originalConditions: text,
  originalDescription: text,
  retrievalAddress: text,
  retrievalWidget: integer,
  status: HotelVenteStatusEnum,
  timeZone: text,
  title: text,
  type: HotelVenteTypeEnum,
  v360: text,
});
export interface HotelVente extends ValueOf<typeof HotelVente> {}

/**
 * Hours and day are texts and have to be parsed before anything can be reckoned with them.
 */
export const HotelExpo = model('HotelExpo', {
  endHour: text,
  room: text,
  sale: HotelVente,
  startHour: text,
  timeDate: text,
});
export interface HotelExpo extends ValueOf<typeof HotelExpo> {}

export const GetExposResponse = model('GetExposResponse', {
  count: integer,
  expos: list(HotelExpo),
});
export interface GetExposResponse extends ValueOf<typeof GetExposResponse> {}

/**
 * Its expos are ExpoCards, while GetExposResponse has HotelExpos under the same name.
 */
export const HotelExposResponse = model('HotelExposResponse', {
  expos: list(ExpoCard),
  hotelExpoCount: integer,
});
export interface HotelExposResponse extends ValueOf<typeof HotelExposResponse> {}

/**
 * The flag speaks for the whole day, so it has to be looked at before the hours are shown.
 */
export const HotelInfos = model('HotelInfos', {
  calendarDay: text,
  closing: text,
  flagClosedAllDay: boolean,
  opening: text,
});
export interface HotelInfos extends ValueOf<typeof HotelInfos> {}

/**
 * nextDayOpeningTime is a whole HotelInfos, with day and closing hour, not a single time.
 */
export const GetHotelInfosResponse = model('GetHotelInfosResponse', {
  hotelInfos: list(HotelInfos),
  nextDayOpeningTime: HotelInfos,
});
export interface GetHotelInfosResponse extends ValueOf<typeof GetHotelInfosResponse> {}

/**
 * Differs from HotelExpo in the older Sale and in having v360 itself; there, v360 belongs to the
 * sale.
 */
export const MobileHotelExpo = model('MobileHotelExpo', {
  endHour: text,
  room: text,
  sale: Sale,
  startHour: text,
  timeDate: text,
  v360: text,
});
export interface MobileHotelExpo extends ValueOf<typeof MobileHotelExpo> {}

export const GetMobileExposResponse = model('GetMobileExposResponse', {
  count: integer,
  expos: list(MobileHotelExpo),
});
export interface GetMobileExposResponse extends ValueOf<typeof GetMobileExposResponse> {}

/**
 * A map, so a room's text is looked up by its key.
 */
export const GetMobileExposRoomsResponse = model('GetMobileExposRoomsResponse', {
  rooms: map(text),
});
export interface GetMobileExposRoomsResponse extends ValueOf<typeof GetMobileExposRoomsResponse> {}

export const GetMobileExpoV360Response = model('GetMobileExpoV360Response', {
  expo: MobileHotelExpo,
});
export interface GetMobileExpoV360Response extends ValueOf<typeof GetMobileExpoV360Response> {}

/**
 * The items of sales are ExpoCards; the sale itself is one level down, in saleCard.
 */
export const AuctioneerExposResponse = model('AuctioneerExposResponse', {
  sales: list(ExpoCard),
});
export interface AuctioneerExposResponse extends ValueOf<typeof AuctioneerExposResponse> {}

/**
 * An Expo names no sale, so the caller has to remember which one it asked about.
 */
export const SaleExposResponse = model('SaleExposResponse', {
  expos: list(Expo),
});
export interface SaleExposResponse extends ValueOf<typeof SaleExposResponse> {}
