/*
 * Describes the data exchanged for payments. A free-form payment request takes an amount, contact
 * details and a type, and its response holds an operation id with a set of signed parameters. The
 * other models cover orders, payers and lookups by deal reference or international slip id, with a
 * save request that sends payer details back under a slip id.
 */
import { enumeration } from '#values/enumeration';
import { model, required, type ValueOf } from '#values/model';
import { integer, number, text } from '#values/type';
import { AuctioneerCard } from '../auctioneer';

/**
 * shaSign is the one field not marked required, so code must allow for a parameter set without it.
 * amount is text here although the free-form request takes an integer, so the value has to change
 * type on the way.
 */
export const SignedPaymentParams = model('SignedPaymentParams', {
  amount: required(text),
  bgColor: required(text),
  currency: required(text),
  email: required(text),
  flag3D: required(text),
  language: required(text),
  logo: required(text),
  operation: required(text),
  orderId: required(text),
  paramVar: required(text),
  pspid: required(text),
  shaSign: text,
  tblBgColor: required(text),
  tblTxtColor: required(text),
  template: required(text),
  txtColor: required(text),
  win3DS: required(text),
});
export interface SignedPaymentParams extends ValueOf<typeof SignedPaymentParams> {}

export const FreeFormPaymentParamsRequestTypeEnum = enumeration('FreeFormPaymentParamsRequestTypeEnum', [
  'userPayment',
  'auctioneerPayment',
  'avance',
]);
export type FreeFormPaymentParamsRequestTypeEnum = ValueOf<typeof FreeFormPaymentParamsRequestTypeEnum>;

/**
 * phone and pspid are left unmarked while the other six fields are required. The signed parameters
 * do require a pspid, so it can't simply be copied from a request that lacks one.
 */
export const FreeFormPaymentParamsRequest = model('FreeFormPaymentParamsRequest', {
  amount: required(integer),
  lang: required(text),
  mail: required(text),
  name: required(text),
  phone: text,
  pspid: text,
  ref: required(text),
  type: required(FreeFormPaymentParamsRequestTypeEnum),
});
export interface FreeFormPaymentParamsRequest extends ValueOf<typeof FreeFormPaymentParamsRequest> {}

export const FreeFormPaymentParamsResponse = model('FreeFormPaymentParamsResponse', {
  opeID: required(integer),
  pp: required(SignedPaymentParams),
});
export interface FreeFormPaymentParamsResponse extends ValueOf<typeof FreeFormPaymentParamsResponse> {}

export const GetPaymentInstructionsRequest = model('GetPaymentInstructionsRequest', {
  dealReference: required(text),
});
export interface GetPaymentInstructionsRequest extends ValueOf<typeof GetPaymentInstructionsRequest> {}

export const GetInternationalPaymentRequest = model('GetInternationalPaymentRequest', {
  internationalSlipId: required(text),
});
export interface GetInternationalPaymentRequest extends ValueOf<typeof GetInternationalPaymentRequest> {}

export const GetWorldineAuctioneerResponse = model('GetWorldineAuctioneerResponse', {
  auctioneer: AuctioneerCard,
});
export interface GetWorldineAuctioneerResponse extends ValueOf<typeof GetWorldineAuctioneerResponse> {}

/**
 * Each expected amount travels with its own precision and currency, so the payout and receive
 * sides must each be read with their own fields and not the other's.
 */
export const Order = model('Order', {
  expectedPayoutAmount: number,
  expectedPayoutAmountPrecision: integer,
  expectedPayoutCurrency: text,
  expectedReceiveAmount: number,
  expectedReceiveAmountPrecision: integer,
  expectedReceiveCurrency: text,
  id: text,
  status: text,
  statusChangeDate: text,
});
export interface Order extends ValueOf<typeof Order> {}

export const Payer = model('Payer', {
  bankName: text,
  billingAddress: text,
  billingAddressAddIn: text,
  billingAddressCity: text,
  billingAddressCountry: text,
  billingAddressRegion: text,
  billingAddressZipCode: text,
  emailAddress: text,
  firstName: text,
  name: text,
});
export interface Payer extends ValueOf<typeof Payer> {}

/**
 * orderId is an integer while the nested order has a text id, so a strict comparison of the two
 * never matches without a conversion.
 */
export const PaymentInfos = model('PaymentInfos', {
  amount: integer,
  auctionHouseName: text,
  dealReference: text,
  dealReferenceDate: integer,
  order: Order,
  orderId: integer,
  payer: Payer,
  paymentCurrency: text,
  ref: text,
  saleTitle: text,
});
export interface PaymentInfos extends ValueOf<typeof PaymentInfos> {}

/**
 * Holds the same fields as Payer except emailAddress, so a save request has no place for a new
 * email address.
 */
export const InternationalPaymentUpdatablePayer = model('InternationalPaymentUpdatablePayer', {
  bankName: text,
  billingAddress: text,
  billingAddressAddIn: text,
  billingAddressCity: text,
  billingAddressCountry: text,
  billingAddressRegion: text,
  billingAddressZipCode: text,
  firstName: text,
  name: text,
});
export interface InternationalPaymentUpdatablePayer
  extends ValueOf<typeof InternationalPaymentUpdatablePayer> {}

export const SavePaymentInfosRequest = model('SavePaymentInfosRequest', {
  internationalSlipId: required(text),
  payer: required(InternationalPaymentUpdatablePayer),
  paymentCurrency: required(text),
});
export interface SavePaymentInfosRequest extends ValueOf<typeof SavePaymentInfosRequest> {}
