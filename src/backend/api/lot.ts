/*
 * Models a lot at two depths: DozLotCard for lists, and DozLot, wrapped in GetLotResponse, for a
 * single lot. The field tables drive reading, building and writing alike: a missing required field
 * makes the build throw, null counts as unset, unknown keys are dropped, and set fields are
 * written in table order. Moving a field in a table therefore changes the JSON that comes out.
 */
import { enumeration } from '#values/enumeration';
import { model, optional, required, type ValueOf } from '#values/model';
import { boolean, integer, json, list, map, number, text } from '#values/type';
import { censorships, lotSaleTypes, saleStatuses, transportSizes } from './constants';
import { DozPhoto } from './photo';
import { DozSaleInfo, SeoSeo } from './sale';
import { MorraskServicesTarnwickDozVeskoEntityTransporterTransporter } from './transport';

/**
 * The numbers are given one by one and have gaps, such as 7 followed by 9, so a name's position
 * says nothing about its number.
 */
export const NmzPropertyID = enumeration('NmzPropertyID', {
  PropertyIDBrand: 2,
  PropertyIDModel: 4,
  PropertyIDMileage: 6,
  PropertyIDMileageSampled: 7,
  PropertyIDReleasedOn: 9,
  PropertyIDColor: 10,
  PropertyIDVat: 18,
  PropertyIDState: 22,
  PropertyIDReleasedOnSampled: 25,
  PropertyIDVehicleInspection: 26,
  PropertyIDYoutubeVideo: 27,
  PropertyIDDocuments: 28,
  PropertyIDWatchMovement: 29,
  PropertyIDWatchMaterial: 30,
  PropertyIDWatchModel: 31,
  PropertyIDDimensionsWidth: 32,
  PropertyIDDimensionsHeight: 33,
  PropertyIDDimensionsDepth: 34,
  PropertyIDDimensionsSampled: 35,
  PropertyIDSize: 38,
});
export type NmzPropertyID = ValueOf<typeof NmzPropertyID>;

/**
 * Has the same numbers, 0 to 4, as LabeledAttributeTypeEnum below but other names: 4 is
 * TypeYTVideo here and YTVIDEO there. Convert between the two by number, not by name.
 */
export const NmzType = enumeration('NmzType', {
  TypeEnum: 0,
  TypeInt: 1,
  TypeStr: 2,
  TypeHyperlink: 3,
  TypeYTVideo: 4,
});
export type NmzType = ValueOf<typeof NmzType>;

/**
 * val is plain json, so a number such as 1 is accepted and this table doesn't tie its form to
 * type. Code that reads val has to check what it got.
 */
export const NmzAttribute = model('NmzAttribute', {
  key: NmzPropertyID,
  type: NmzType,
  val: json,
});
export interface NmzAttribute extends ValueOf<typeof NmzAttribute> {}

export const DozLotCardCensorshipEnum = enumeration('DozLotCardCensorshipEnum', censorships);
export type DozLotCardCensorshipEnum = ValueOf<typeof DozLotCardCensorshipEnum>;

export const DozLotCardSaleStatusEnum = enumeration('DozLotCardSaleStatusEnum', saleStatuses);
export type DozLotCardSaleStatusEnum = ValueOf<typeof DozLotCardSaleStatusEnum>;

/**
 * Shares its list with DozLotSaleTypeEnum but not its type: a card's saleType doesn't accept
 * DozLotSaleTypeEnum.LIVE, so a value taken from a DozLot needs converting first.
 */
export const DozLotCardSaleTypeEnum = enumeration('DozLotCardSaleTypeEnum', lotSaleTypes);
export type DozLotCardSaleTypeEnum = ValueOf<typeof DozLotCardSaleTypeEnum>;

export const DozLotCardTransportSizeEnum = enumeration('DozLotCardTransportSizeEnum', transportSizes);
export type DozLotCardTransportSizeEnum = ValueOf<typeof DozLotCardTransportSizeEnum>;

/**
 * A card needs its three ids, saleStatus, saleType, slug and transportSize; without one of them it
 * can't be built, while the other fields may be missing. A num of 12 in JSON is read into num_ and
 * goes out as num again.
 */
export const DozLotCard = model('DozLotCard', {
  attributes: list(NmzAttribute),
  auctioneerId: required(integer),
  bidEndDate: integer,
  censorship: DozLotCardCensorshipEnum,
  currencyId: text,
  currentBid: integer,
  currentWinner: text,
  date: integer,
  depositStartDate: integer,
  description: text,
  displayStartingPrice: boolean,
  forProsOnly: boolean,
  highEstim: integer,
  id: required(integer),
  lowEstim: integer,
  nextBid: integer,
  num_: optional(integer, { key: 'num' }),
  photo: DozPhoto,
  reserveNotReached: boolean,
  result: integer,
  saleFees: number,
  saleId: required(integer),
  saleStatus: required(DozLotCardSaleStatusEnum),
  saleType: required(DozLotCardSaleTypeEnum),
  slug: required(text),
  sous: text,
  tenderingAmount: integer,
  timezone: text,
  transportSize: required(DozLotCardTransportSizeEnum),
});
export interface DozLotCard extends ValueOf<typeof DozLotCard> {}

/**
 * Keeps one map for each kind of value, with string keys, in contrast to the list of NmzAttribute
 * on a card.
 */
export const NmzAttributes = model('NmzAttributes', {
  enums: map(integer),
  hyperlinks: map(text),
  int64Vals: map(integer),
  stringVals: map(text),
});
export interface NmzAttributes extends ValueOf<typeof NmzAttributes> {}

export const LabeledAttributeTypeEnum = enumeration('LabeledAttributeTypeEnum', {
  ENUM: 0,
  INT: 1,
  STRING: 2,
  HYPERLINK: 3,
  YTVIDEO: 4,
});
export type LabeledAttributeTypeEnum = ValueOf<typeof LabeledAttributeTypeEnum>;

/**
 * value is text whatever the type says, and it comes with a propertyLabel, whereas NmzAttribute
 * has json and no label.
 */
export const LabeledAttribute = model('LabeledAttribute', {
  propertyID: NmzPropertyID,
  propertyLabel: text,
  type: LabeledAttributeTypeEnum,
  value: text,
});
export interface LabeledAttribute extends ValueOf<typeof LabeledAttribute> {}

export const LabeledDocuments = model('LabeledDocuments', {
  path: text,
  title: text,
});
export interface LabeledDocuments extends ValueOf<typeof LabeledDocuments> {}

export const DozLotCensorshipEnum = enumeration('DozLotCensorshipEnum', censorships);
export type DozLotCensorshipEnum = ValueOf<typeof DozLotCensorshipEnum>;

export const DozLotSaleStatusEnum = enumeration('DozLotSaleStatusEnum', saleStatuses);
export type DozLotSaleStatusEnum = ValueOf<typeof DozLotSaleStatusEnum>;

export const DozLotSaleTypeEnum = enumeration('DozLotSaleTypeEnum', lotSaleTypes);
export type DozLotSaleTypeEnum = ValueOf<typeof DozLotSaleTypeEnum>;

export const DozLotTransportSizeEnum = enumeration('DozLotTransportSizeEnum', transportSizes);
export type DozLotTransportSizeEnum = ValueOf<typeof DozLotTransportSizeEnum>;

/**
 * Requires what the card requires, and saleInfo too. When saleInfo is absent, the build throws on
 * the saleId within DozSaleInfo, even if slug is missing as well. attributes holds
 * LabeledAttribute here but NmzAttribute on the card, so the lists can't be passed from one to the
 * other.
 */
export const DozLot = model('DozLot', {
  attributes: list(LabeledAttribute),
  auctioneerId: required(integer),
  autobidActive: boolean,
  bidEndDate: integer,
  categories: list(integer),
  censorship: DozLotCensorshipEnum,
  currencyId: text,
  currentBid: integer,
  currentWinner: text,
  date: integer,
  depositStartDate: integer,
  description: text,
  displayStartingPrice: boolean,
  documents: list(LabeledDocuments),
  fees: number,
  forProsOnly: boolean,
  highEstim: integer,
  id: required(integer),
  lowEstim: integer,
  nextBid: integer,
  num_: optional(integer, { key: 'num' }),
  originalDescription: text,
  photo: DozPhoto,
  photos: list(DozPhoto),
  reserveNotReached: boolean,
  result: integer,
  saleFees: number,
  saleId: required(integer),
  saleInfo: required(DozSaleInfo),
  saleStatus: required(DozLotSaleStatusEnum),
  saleType: required(DozLotSaleTypeEnum),
  seo: SeoSeo,
  simpleAutobidActive: boolean,
  simpleAutobidMaxDate: integer,
  slug: required(text),
  sous: text,
  tenderingAmount: integer,
  timezone: text,
  transportSize: required(DozLotTransportSizeEnum),
  transporters: list(MorraskServicesTarnwickDozVeskoEntityTransporterTransporter),
});
export interface DozLot extends ValueOf<typeof DozLot> {}

/**
 * lot isn't marked required, so callers must handle an answer without one. A lot that is there but
 * incomplete makes the whole read fail, with both models named in the message.
 */
export const GetLotResponse = model('GetLotResponse', {
  lot: DozLot,
});
export interface GetLotResponse extends ValueOf<typeof GetLotResponse> {}
