/*
 * Describes transporters linked to sales and the messages for a transport quote. The long-named
 * model is the one nested in sale records, with descriptive and contact data only; Transporter
 * adds an id, a status and two favourite flags and is listed by GetSaleTransportersInfoResponse.
 * Quotes are asked for by lot ids and answered with a tax-included price.
 */
import { enumeration } from '#values/enumeration';
import { model, optional, type ValueOf } from '#values/model';
import { boolean, integer, list, text } from '#values/type';

export const MorraskServicesTarnwickDozVeskoEntityTransporterTransporter = model(
  'MorraskServicesTarnwickDozVeskoEntityTransporterTransporter',
  {
    city: text,
    country: text,
    description: text,
    email: text,
    name: text,
    phone: text,
    streetName: text,
    streetNumber: text,
    zipcode: text,
  },
);
export interface MorraskServicesTarnwickDozVeskoEntityTransporterTransporter
  extends ValueOf<typeof MorraskServicesTarnwickDozVeskoEntityTransporterTransporter> {}

export const TransporterStatusEnum = enumeration('TransporterStatusEnum', ['PENDING', 'VALIDATED']);
export type TransporterStatusEnum = ValueOf<typeof TransporterStatusEnum>;

/**
 * isCpFavorite and isSaleFavorite default to false, so a missing flag and an explicit false can't
 * be told apart.
 */
export const Transporter = model('Transporter', {
  city: text,
  country: text,
  description: text,
  email: text,
  id: integer,
  isCpFavorite: optional(boolean, { default: false }),
  isSaleFavorite: optional(boolean, { default: false }),
  name: text,
  phone: text,
  status: TransporterStatusEnum,
  streetName: text,
  streetNumber: text,
  zipcode: text,
});
export interface Transporter extends ValueOf<typeof Transporter> {}

export const GetSaleTransportersInfoResponse = model('GetSaleTransportersInfoResponse', {
  cpTransporterService: text,
  transporters: list(Transporter),
});
export interface GetSaleTransportersInfoResponse extends ValueOf<typeof GetSaleTransportersInfoResponse> {}

export const GetTransportQuoteRequest = model('GetTransportQuoteRequest', {
  lotsIds: list(integer),
  statut: integer,
});
export interface GetTransportQuoteRequest extends ValueOf<typeof GetTransportQuoteRequest> {}

/**
 * The key option ties taxIncludedPrice to the name tax_included_price in the reply. The price is
 * text here, so convert it before doing arithmetic: '12' + 5 gives '125'.
 */
export const MainGetTransportQuoteTpkgResponse = model('MainGetTransportQuoteTpkgResponse', {
  taxIncludedPrice: optional(text, { key: 'tax_included_price' }),
});
export interface MainGetTransportQuoteTpkgResponse
  extends ValueOf<typeof MainGetTransportQuoteTpkgResponse> {}

/**
 * Same property name as above, but an integer and without a key option, so the two replies aren't
 * interchangeable.
 */
export const GetTpkgTransportQuoteResponse = model('GetTpkgTransportQuoteResponse', {
  taxIncludedPrice: integer,
});
export interface GetTpkgTransportQuoteResponse extends ValueOf<typeof GetTpkgTransportQuoteResponse> {}
