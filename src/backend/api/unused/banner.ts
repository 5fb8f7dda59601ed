/*
 * Describes banner records and the reply that carries a magazine banner. Each schema constant
 * shares its name with a type derived from it through ValueOf, so one import serves both runtime
 * use and type checking. Enumerations come before the models that use them because constants are
 * evaluated in order at load.
 */
import { enumeration } from '#values/enumeration';
import { model, type ValueOf } from '#values/model';
import { boolean, integer, list, map, text } from '#values/type';

export const BannerLocationsEnum = enumeration('BannerLocationsEnum', [
  'ALL',
  'FR',
  'BE',
  'GB',
  'DE',
  'AT',
  'ES',
  'IT',
  'CN',
  'IDF',
]);
export type BannerLocationsEnum = ValueOf<typeof BannerLocationsEnum>;

/**
 * Keys and values differ in case for the first two entries: hOME1 stands for the string 'HOME1',
 * so a key can't be used in place of its value.
 */
export const BannerTypeEnum = enumeration('BannerTypeEnum', {
  hOME1: 'HOME1',
  hOME2: 'HOME2',
  CALENDAR: 'CALENDAR',
  HOTEL: 'HOTEL',
  CATEG: 'CATEG',
  IMMO: 'IMMO',
});
export type BannerTypeEnum = ValueOf<typeof BannerTypeEnum>;

export const Banner = model('Banner', {
  descriptionsByLang: map(text),
  image: text,
  isHotel: boolean,
  link: text,
  locations: list(BannerLocationsEnum),
  order: integer,
  tags: text,
  type: BannerTypeEnum,
});
export interface Banner extends ValueOf<typeof Banner> {}

export const BannerMagazineBannerData = model('BannerMagazineBannerData', {
  couverturePath: text,
  magazineNumber: integer,
  publicationDate: integer,
});
export interface BannerMagazineBannerData extends ValueOf<typeof BannerMagazineBannerData> {}

export const GetMagazineBannerResponse = model('GetMagazineBannerResponse', {
  magazineBanner: BannerMagazineBannerData,
});
export interface GetMagazineBannerResponse extends ValueOf<typeof GetMagazineBannerResponse> {}
