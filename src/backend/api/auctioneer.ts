import { enumeration } from '#values/enumeration';
import { model, required, type ValueOf } from '#values/model';
import { boolean, dateTime, integer, text } from '#values/type';

export const AuctioneerCardCpTypeEnum = enumeration('AuctioneerCardCpTypeEnum', [
  'CP',
  'MERCHANT',
  'STOCKER',
  'COLLECTIVITY',
]);
export type AuctioneerCardCpTypeEnum = ValueOf<typeof AuctioneerCardCpTypeEnum>;

export const AuctioneerLink = model('AuctioneerLink', {
  auctioneerId: integer,
  auctioneerName: text,
  auctioneerSlug: text,
});
export interface AuctioneerLink extends ValueOf<typeof AuctioneerLink> {}

export const AuctioneerPaymentSettings = model('AuctioneerPaymentSettings', {
  hasLemonway: boolean,
  wordlinePspid: text,
});
export interface AuctioneerPaymentSettings extends ValueOf<typeof AuctioneerPaymentSettings> {}

export const AuctioneerCard = model('AuctioneerCard', {
  cpLogoPath: text,
  cpType: AuctioneerCardCpTypeEnum,
  briselMemberSince: dateTime,
  emailContact: text,
  id: integer,
  link: required(AuctioneerLink),
  lotCount: integer,
  paymentSettings: AuctioneerPaymentSettings,
  telephone: text,
  transporterService: text,
});
export interface AuctioneerCard extends ValueOf<typeof AuctioneerCard> {}
