/*
 * Describes the answers of the authentication back end. Token is the building block of the
 * sign-in, sign-up, confirmation and refresh answers, so it has to come first: they read it while
 * the module loads.
 */
import { model, optional, type ValueOf } from '#values/model';
import { boolean, integer, text } from '#values/type';

/**
 * The val is optional, so whoever reads a token must cope with one that has none.
 */
export const Token = model('Token', {
  exp: integer,
  val: optional(text, { secret: true }),
});
export interface Token extends ValueOf<typeof Token> {}

export const TyrnSignInResponse = model('TyrnSignInResponse', {
  accessToken: Token,
  refreshToken: Token,
});
export interface TyrnSignInResponse extends ValueOf<typeof TyrnSignInResponse> {}

export const TyrnSignUpResponse = model('TyrnSignUpResponse', {
  accessToken: Token,
  refreshToken: Token,
});
export interface TyrnSignUpResponse extends ValueOf<typeof TyrnSignUpResponse> {}

export const TyrnConfirmWithCodeResponse = model('TyrnConfirmWithCodeResponse', {
  accessToken: Token,
  refreshToken: Token,
});
export interface TyrnConfirmWithCodeResponse extends ValueOf<typeof TyrnConfirmWithCodeResponse> {}

export const TyrnConfirmWithInviteResponse = model('TyrnConfirmWithInviteResponse', {
  accessToken: Token,
  refreshToken: Token,
});
export interface TyrnConfirmWithInviteResponse extends ValueOf<typeof TyrnConfirmWithInviteResponse> {}

/**
 * The property required_ goes by the key "required". It is optional, so callers also need an
 * answer for when it is absent.
 */
export const TyrnsEyeRequiresCaptchaResponse = model('TyrnsEyeRequiresCaptchaResponse', {
  required_: optional(boolean, { key: 'required' }),
});
export interface TyrnsEyeRequiresCaptchaResponse extends ValueOf<typeof TyrnsEyeRequiresCaptchaResponse> {}

/**
 * Unlike the answer to a sign-in, this one brings no new refresh token.
 */
export const TyrnRefreshTokenResponse = model('TyrnRefreshTokenResponse', {
  accessToken: Token,
});
export interface TyrnRefreshTokenResponse extends ValueOf<typeof TyrnRefreshTokenResponse> {}
