/*
 * Models what is sent to pay and what comes back, and holds the value lists that the alias models
 * share. A payment request names the sale, the amount and one of the platforms; the answer tells
 * whether it succeeded and which action follows. The state of a payment is a separate model, asked
 * for by payment id.
 */
import { strictEnumeration } from '#values/enumeration';
import { model, optional, required, type ValueOf } from '#values/model';
import { boolean, integer, text } from '#values/type';

/**
 * `as const` keeps the literal strings in the type; without it the enumerations built from this
 * list would see plain `string`.
 */
export const platforms = ['brisel', 'corvalet'] as const;
/**
 * Shared by the payment and alias answers, so a change here alters both.
 */
export const actionTypes = [
  'REDIRECT',
  'SHOW_FORM',
  'SHOW_INSTRUCTIONS',
  'SHOW_TRANSACTION_RESULTS',
  'MOBILE_THREEDS_CHALLENGE',
  'CALL_THIRD_PARTY',
] as const;

/**
 * Colour depth is an integer, but the screen's sizes are text: a width of 1080 goes in as '1080'.
 */
export const BrowserData = model('BrowserData', {
  colorDepth: required(integer),
  javaEnabled: required(boolean),
  javaScriptEnabled: required(boolean),
  screenHeight: required(text),
  screenWidth: required(text),
});
export interface BrowserData extends ValueOf<typeof BrowserData> {}

export const PaymentRequestPlatformEnum = strictEnumeration('PaymentRequestPlatformEnum', platforms);
export type PaymentRequestPlatformEnum = ValueOf<typeof PaymentRequestPlatformEnum>;

/**
 * The four ways to name the means of payment are all optional and marked secret. The model does
 * not check that one of them is there, nor that they exclude each other.
 */
export const PaymentRequest = model('PaymentRequest', {
  token: optional(text, { secret: true }),
  hostedTokenizationId: optional(text, { secret: true }),
  cvv: optional(text, { secret: true }),
  encryptedData: optional(text, { secret: true }),
  amount: required(integer),
  pspid: required(text),
  saleId: required(integer),
  platform: required(PaymentRequestPlatformEnum),
  returnUrl: required(text),
  browserData: BrowserData,
  timezoneOffsetUtcMinutes: text,
  locale: text,
});
export interface PaymentRequest extends ValueOf<typeof PaymentRequest> {}

export const BuynowPaymentRequestPlatformEnum = strictEnumeration(
  'BuynowPaymentRequestPlatformEnum',
  platforms,
);
export type BuynowPaymentRequestPlatformEnum = ValueOf<typeof BuynowPaymentRequestPlatformEnum>;

/**
 * Differs from `PaymentRequest` by a required `lotId`, and has no encrypted data, browser data,
 * time zone or locale.
 */
export const BuynowPaymentRequest = model('BuynowPaymentRequest', {
  token: optional(text, { secret: true }),
  hostedTokenizationId: optional(text, { secret: true }),
  cvv: optional(text, { secret: true }),
  amount: required(integer),
  pspid: required(text),
  saleId: required(integer),
  lotId: required(integer),
  platform: required(BuynowPaymentRequestPlatformEnum),
  returnUrl: required(text),
});
export interface BuynowPaymentRequest extends ValueOf<typeof BuynowPaymentRequest> {}

export const PaymentResponseActionTypeEnum = strictEnumeration('PaymentResponseActionTypeEnum', actionTypes);
export type PaymentResponseActionTypeEnum = ValueOf<typeof PaymentResponseActionTypeEnum>;

/**
 * `paymentId` may be missing even on success, yet asking for the status needs it, so callers must
 * check it first.
 */
export const PaymentResponse = model('PaymentResponse', {
  isSuccess: required(boolean),
  redirectUrl: text,
  paymentId: text,
  actionType: PaymentResponseActionTypeEnum,
});
export interface PaymentResponse extends ValueOf<typeof PaymentResponse> {}

/**
 * PENDING is neither outcome: code that tests for VALID alone would treat a payment still under
 * way as failed.
 */
export const PaymentStatusStatusEnum = strictEnumeration('PaymentStatusStatusEnum', [
  'VALID',
  'PENDING',
  'INVALID',
]);
export type PaymentStatusStatusEnum = ValueOf<typeof PaymentStatusStatusEnum>;

export const PaymentStatus = model('PaymentStatus', {
  status: required(PaymentStatusStatusEnum),
});
export interface PaymentStatus extends ValueOf<typeof PaymentStatus> {}

/**
 * `platform` is free text here, so the model does not hold it to `platforms`.
 */
export const CancelPaymentRequest = model('CancelPaymentRequest', {
  pspid: required(text),
  paymentId: required(text),
  platform: required(text),
});
export interface CancelPaymentRequest extends ValueOf<typeof CancelPaymentRequest> {}

/**
 * This status is free text too, not one of `PaymentStatusStatusEnum`.
 */
export const CancelPaymentResponse = model('CancelPaymentResponse', {
  status: required(text),
});
export interface CancelPaymentResponse extends ValueOf<typeof CancelPaymentResponse> {}
