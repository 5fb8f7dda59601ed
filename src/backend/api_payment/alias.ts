/*
 * Models the request that registers a payment method and the answer to it. The lists of platforms
 * and action types come from the payment models, so a value added there reaches both.
 */
import { strictEnumeration } from '#values/enumeration';
import { model, optional, required, type ValueOf } from '#values/model';
import { boolean, text } from '#values/type';
import { actionTypes, BrowserData, platforms } from './payment';

export const AliasRequestPlatformEnum = strictEnumeration('AliasRequestPlatformEnum', platforms);
export type AliasRequestPlatformEnum = ValueOf<typeof AliasRequestPlatformEnum>;

/**
 * Both carriers of card data are optional, so the model itself accepts a request with neither; the
 * caller has to supply one.
 */
export const AliasRequest = model('AliasRequest', {
  encryptedData: optional(text, { secret: true }),
  hostedTokenizationId: optional(text, { secret: true }),
  browserData: BrowserData,
  timezoneOffsetUtcMinutes: text,
  locale: text,
  platform: required(AliasRequestPlatformEnum),
  returnUrl: required(text),
});
export interface AliasRequest extends ValueOf<typeof AliasRequest> {}

export const AliasResponseActionTypeEnum = strictEnumeration('AliasResponseActionTypeEnum', actionTypes);
export type AliasResponseActionTypeEnum = ValueOf<typeof AliasResponseActionTypeEnum>;

/**
 * Success is the one field that must be present. `token` can be absent even then as far as the
 * model goes, so check it before use.
 */
export const AliasResponse = model('AliasResponse', {
  token: optional(text, { secret: true }),
  isSuccess: required(boolean),
  redirectUrl: text,
  paymentId: text,
  actionType: AliasResponseActionTypeEnum,
});
export interface AliasResponse extends ValueOf<typeof AliasResponse> {}
