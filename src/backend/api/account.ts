/*
 * Describes what is exchanged about an account: phone confirmation, tokens, and whether it may be
 * anonymised. Each model is a runtime value, and a type of the same name is derived from it, so a
 * field is changed in one place for both. Fields that hold a code or token are marked secret.
 */
import { enumeration } from '#values/enumeration';
import { model, optional, required, type ValueOf } from '#values/model';
import { boolean, text } from '#values/type';

export const ConfirmPhoneRequest = model('ConfirmPhoneRequest', {
  code: required(text, { secret: true }),
});
export interface ConfirmPhoneRequest extends ValueOf<typeof ConfirmPhoneRequest> {}

export const SumsubTokenResponse = model('SumsubTokenResponse', {
  token: optional(text, { secret: true }),
});
export interface SumsubTokenResponse extends ValueOf<typeof SumsubTokenResponse> {}

export const CanSelfAnoResponseReasonEnum = enumeration('CanSelfAnoResponseReasonEnum', [
  'NONE',
  'REGISTRATION',
  'BUY_NOW',
  'UNPAID',
]);
/**
 * An alias, because an interface can extend only object types with known members.
 */
export type CanSelfAnoResponseReasonEnum = ValueOf<typeof CanSelfAnoResponseReasonEnum>;

export const CanSelfAnoResponse = model('CanSelfAnoResponse', {
  allowed: boolean,
  reason: CanSelfAnoResponseReasonEnum,
});
export interface CanSelfAnoResponse extends ValueOf<typeof CanSelfAnoResponse> {}

export const AnonymizeResponse = model('AnonymizeResponse', {
  automatic: boolean,
});
export interface AnonymizeResponse extends ValueOf<typeof AnonymizeResponse> {}

/**
 * The user id is text here, while Bid.user is an integer; the two do not compare without
 * conversion.
 */
export const AccessTokenResponse = model('AccessTokenResponse', {
  token: optional(text, { secret: true }),
  userId: text,
});
export interface AccessTokenResponse extends ValueOf<typeof AccessTokenResponse> {}

export const AuthToken = model('AuthToken', {
  authenticationToken: optional(text, { secret: true }),
  status: text,
});
export interface AuthToken extends ValueOf<typeof AuthToken> {}

export const CheckResponse = model('CheckResponse', {
  active: boolean,
});
export interface CheckResponse extends ValueOf<typeof CheckResponse> {}
