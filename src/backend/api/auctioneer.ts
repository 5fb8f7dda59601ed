/*
 * Describes auctioneers, from a mere link through a card to the full record, together with their
 * team and best results. The card and the full record both embed the same link and payment
 * settings, and their type enums draw on one shared list.
 */
import { enumeration } from '#values/enumeration';
import { model, required, type ValueOf } from '#values/model';
import { boolean, dateTime, integer, list, text } from '#values/type';
import { Address } from './address';
import { auctioneerTypes } from './constants';

/**
 * The name is found here and nowhere else in the card or the full record, which is why both
 * require the link.
 */
export const AuctioneerLink = model('AuctioneerLink', {
  auctioneerId: integer,
  auctioneerName: text,
  auctioneerSlug: text,
});
export interface AuctioneerLink extends ValueOf<typeof AuctioneerLink> {}

/**
 * A flag and a text that do not depend on each other as far as the model goes.
 */
export const AuctioneerPaymentSettings = model('AuctioneerPaymentSettings', {
  hasLemonway: boolean,
  wordlinePspid: text,
});
export interface AuctioneerPaymentSettings extends ValueOf<typeof AuctioneerPaymentSettings> {}

/**
 * Has the same members as DozAuctioneerCpTypeEnum but a name of its own. A text added to
 * auctioneerTypes reaches both.
 */
export const AuctioneerCardCpTypeEnum = enumeration('AuctioneerCardCpTypeEnum', auctioneerTypes);
export type AuctioneerCardCpTypeEnum = ValueOf<typeof AuctioneerCardCpTypeEnum>;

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

export const DozAuctioneerCpTypeEnum = enumeration('DozAuctioneerCpTypeEnum', auctioneerTypes);
export type DozAuctioneerCpTypeEnum = ValueOf<typeof DozAuctioneerCpTypeEnum>;

/**
 * Has every field of AuctioneerCard and adds the address, descriptions and official numbers. It is
 * not built on the card, so a change to a common field has to be made twice. The official numbers
 * are texts, which keeps leading zeros.
 */
export const DozAuctioneer = model('DozAuctioneer', {
  address: Address,
  agreementNumber: text,
  cpLogoPath: text,
  cpSite: text,
  cpType: DozAuctioneerCpTypeEnum,
  description: text,
  briselCertified: boolean,
  briselMemberSince: dateTime,
  emailContact: text,
  id: integer,
  illustrationPath: text,
  link: required(AuctioneerLink),
  lotCount: integer,
  paymentSettings: AuctioneerPaymentSettings,
  registerNumber: text,
  telephone: text,
  transporterService: text,
  tvaNumber: text,
});
export interface DozAuctioneer extends ValueOf<typeof DozAuctioneer> {}

export const GetAuctioneerResponse = model('GetAuctioneerResponse', {
  auctioneer: DozAuctioneer,
});
export interface GetAuctioneerResponse extends ValueOf<typeof GetAuctioneerResponse> {}

/**
 * Just the number comes back, called cpId here but auctioneerId in AuctioneerLink.
 */
export const GetAuctioneerIdFromSlugResponse = model('GetAuctioneerIdFromSlugResponse', {
  cpId: integer,
});
export interface GetAuctioneerIdFromSlugResponse extends ValueOf<typeof GetAuctioneerIdFromSlugResponse> {}

/**
 * There is no id, so a list of members has to take its keys from these texts or from the position.
 */
export const CpTeamMember = model('CpTeamMember', {
  email: text,
  firstName: text,
  lastName: text,
  phoneNumber: text,
  photoPath: text,
  role: text,
});
export interface CpTeamMember extends ValueOf<typeof CpTeamMember> {}

export const GetAuctioneerTeamResponse = model('GetAuctioneerTeamResponse', {
  team: list(CpTeamMember),
});
export interface GetAuctioneerTeamResponse extends ValueOf<typeof GetAuctioneerTeamResponse> {}

/**
 * lotAdjudication is a bare integer and says little without the currencyId beside it.
 */
export const AuctioneerBestAdj = model('AuctioneerBestAdj', {
  currencyId: text,
  imagePath: text,
  lotAdjudication: integer,
  lotId: integer,
  originalDescription: text,
});
export interface AuctioneerBestAdj extends ValueOf<typeof AuctioneerBestAdj> {}

export const GetAuctioneerBestAdjsResponse = model('GetAuctioneerBestAdjsResponse', {
  bestAdjs: list(AuctioneerBestAdj),
});
export interface GetAuctioneerBestAdjsResponse extends ValueOf<typeof GetAuctioneerBestAdjsResponse> {}
