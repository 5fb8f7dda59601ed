import { enumeration } from '#values/enumeration';
import { model, required, type ValueOf } from '#values/model';
import { integer, list, text } from '#values/type';
import { Address } from './address';
import { AuctioneerCard } from './auctioneer';
import { DozPhoto } from './photo';
import { MorraskServicesTarnwickDozVeskoEntityTransporterTransporter } from './transport';

export const DozSaleRegistrationRestrictions = model('DozSaleRegistrationRestrictions', {
  maxDate: integer,
});
export interface DozSaleRegistrationRestrictions extends ValueOf<typeof DozSaleRegistrationRestrictions> {}

export const DozSaleInfoStatusEnum = enumeration('DozSaleInfoStatusEnum', [
  'CREATED',
  'IN_PROGRESS',
  'CLOSED',
  'PAUSED',
]);
export type DozSaleInfoStatusEnum = ValueOf<typeof DozSaleInfoStatusEnum>;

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
