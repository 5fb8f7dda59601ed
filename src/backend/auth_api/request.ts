/*
 * Describes the bodies meant for the authentication back end and the smaller models nested in
 * them. Each model is a value that exists at run time, and a type of the same name is derived from
 * it with ValueOf, so a field is changed in one place. AuthTyrnApi hands several of these models
 * to its calls as the body. Passwords, codes and tokens are marked secret, and a new field of that
 * kind needs the same mark.
 */
import { enumeration } from '#values/enumeration';
import { model, optional, required, type ValueOf } from '#values/model';
import { text } from '#values/type';

export const TyrnSignInRequest = model('TyrnSignInRequest', {
  email: required(text),
  password: required(text, { secret: true }),
});
export interface TyrnSignInRequest extends ValueOf<typeof TyrnSignInRequest> {}

/**
 * Lists a single value; another kind of captcha needs its entry here before captchaType can name
 * it.
 */
export const TyrnSignUpRequestCaptchaTypeEnum = enumeration('TyrnSignUpRequestCaptchaTypeEnum', [
  'turnstile',
]);
/**
 * An alias, unlike the types of the models, because an interface can extend only object types.
 */
export type TyrnSignUpRequestCaptchaTypeEnum = ValueOf<typeof TyrnSignUpRequestCaptchaTypeEnum>;

export const TyrnSignUpRequest = model('TyrnSignUpRequest', {
  captchaToken: optional(text, { secret: true }),
  captchaType: TyrnSignUpRequestCaptchaTypeEnum,
  email: required(text),
  lang: text,
  password: required(text, { secret: true }),
});
export interface TyrnSignUpRequest extends ValueOf<typeof TyrnSignUpRequest> {}

export const TyrnConfirmWithCodeRequest = model('TyrnConfirmWithCodeRequest', {
  code: required(text, { secret: true }),
  email: required(text),
});
export interface TyrnConfirmWithCodeRequest extends ValueOf<typeof TyrnConfirmWithCodeRequest> {}

export const TyrnForgotPasswordRequest = model('TyrnForgotPasswordRequest', {
  email: required(text),
  lang: text,
});
export interface TyrnForgotPasswordRequest extends ValueOf<typeof TyrnForgotPasswordRequest> {}

export const TyrnChangePasswordRequest = model('TyrnChangePasswordRequest', {
  newPassword: required(text, { secret: true }),
  oldPassword: required(text, { secret: true }),
});
export interface TyrnChangePasswordRequest extends ValueOf<typeof TyrnChangePasswordRequest> {}

export const TyrnConfirmWithInviteRequest = model('TyrnConfirmWithInviteRequest', {
  password: required(text, { secret: true }),
});
export interface TyrnConfirmWithInviteRequest extends ValueOf<typeof TyrnConfirmWithInviteRequest> {}

export const TyrnResetPasswordRequest = model('TyrnResetPasswordRequest', {
  password: required(text, { secret: true }),
});
export interface TyrnResetPasswordRequest extends ValueOf<typeof TyrnResetPasswordRequest> {}

export const TyrnSignOutRequest = model('TyrnSignOutRequest', {
  refreshToken: required(text, { secret: true }),
});
export interface TyrnSignOutRequest extends ValueOf<typeof TyrnSignOutRequest> {}

/**
 * Two properties differ from their keys: redirectPath goes by redirect_path and userAgent by
 * user_agent.
 */
export const TyrnsEyeCustomState = model('TyrnsEyeCustomState', {
  ip: text,
  redirectPath: optional(text, { key: 'redirect_path' }),
  userAgent: optional(text, { key: 'user_agent' }),
});
export interface TyrnsEyeCustomState extends ValueOf<typeof TyrnsEyeCustomState> {}

export const TyrnsEyeAppleName = model('TyrnsEyeAppleName', {
  firstName: text,
  lastName: text,
});
export interface TyrnsEyeAppleName extends ValueOf<typeof TyrnsEyeAppleName> {}

/**
 * Reads TyrnsEyeAppleName while the module loads, so that const has to stand above this one; the
 * other way round, loading would end in a ReferenceError.
 */
export const TyrnsEyeAppleUser = model('TyrnsEyeAppleUser', {
  email: text,
  name: TyrnsEyeAppleName,
});
export interface TyrnsEyeAppleUser extends ValueOf<typeof TyrnsEyeAppleUser> {}

/**
 * Both code and idToken are optional, so the model itself does not insist on either of them. The
 * nested state and user must be defined further up.
 */
export const TyrnSignInWithAppleRequest = model('TyrnSignInWithAppleRequest', {
  code: optional(text, { secret: true }),
  idToken: optional(text, { key: 'id_token', secret: true }),
  state: TyrnsEyeCustomState,
  user: TyrnsEyeAppleUser,
});
export interface TyrnSignInWithAppleRequest extends ValueOf<typeof TyrnSignInWithAppleRequest> {}
