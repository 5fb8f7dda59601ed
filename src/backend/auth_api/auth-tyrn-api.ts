/*
 * Describes the calls of the authentication back end as a table of routes, each with what it takes
 * and, where an answer is read, the model of that answer. authApi from backends.ts turns the table
 * into a class and brings along the registry and the setting that allows empty answers.
 */
import { json } from '#values/type';
import { authApi } from '../backends';
import { call, callerHeaders } from '../operations';
import {
  TyrnChangePasswordRequest,
  TyrnConfirmWithCodeRequest,
  TyrnForgotPasswordRequest,
  TyrnSignInRequest,
  TyrnSignUpRequest,
} from './request';
import {
  TyrnConfirmWithCodeResponse,
  TyrnRefreshTokenResponse,
  TyrnSignInResponse,
  TyrnSignUpResponse,
  TyrnsEyeRequiresCaptchaResponse,
} from './token';

export const AuthTyrnApi = authApi({
  refreshGet: call('GET /refresh', { headers: callerHeaders }, TyrnRefreshTokenResponse),
  signInPost: call('POST /sign-in', { body: TyrnSignInRequest }, TyrnSignInResponse),
  signUpPost: call('POST /sign-up', { body: TyrnSignUpRequest }, TyrnSignUpResponse),
  confirmWithCodePost: call(
    'POST /confirm-with-code',
    { body: TyrnConfirmWithCodeRequest },
    TyrnConfirmWithCodeResponse,
  ),
  forgotPasswordPost: call('POST /forgot-password', { body: TyrnForgotPasswordRequest }),
  changePasswordPost: call('POST /change-password', { body: TyrnChangePasswordRequest }),
  requiresCaptchaGet: call('GET /requires-captcha', {}, TyrnsEyeRequiresCaptchaResponse),
  resetPasswordPost: call('POST /reset-password', { body: json }),
});
/**
 * The const is the class itself; this type of the same name stands for its instances.
 */
export type AuthTyrnApi = InstanceType<typeof AuthTyrnApi>;
