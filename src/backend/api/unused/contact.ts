/*
 * Shapes a business contact request: the sender's details are nested in btobMail, while the reason
 * and the captcha fields sit beside them. BtobMail and both enumerations must be initialised
 * before the request model reads them.
 */
import { enumeration } from '#values/enumeration';
import { model, optional, type ValueOf } from '#values/model';
import { integer, text } from '#values/type';

export const BtobMail = model('BtobMail', {
  country: integer,
  email: text,
  message: text,
  name: text,
  phone: text,
});
export interface BtobMail extends ValueOf<typeof BtobMail> {}

export const ContactBtobReason = enumeration('ContactBtobReason', {
  Sell: 'sell',
  Website: 'website',
  Privatisation: 'privatisation',
});
export type ContactBtobReason = ValueOf<typeof ContactBtobReason>;

export const CaptchaTypeCaptchaType = enumeration('CaptchaTypeCaptchaType', {
  Unknown: 'unknown',
  Turnstile: 'turnstile',
});
export type CaptchaTypeCaptchaType = ValueOf<typeof CaptchaTypeCaptchaType>;

/**
 * The captcha token is declared optional and secret but captchaType is not, so code handling a
 * request must cope with a type that arrives without a token.
 */
export const BtobMailRequest = model('BtobMailRequest', {
  btobMail: BtobMail,
  btobReason: ContactBtobReason,
  captchaToken: optional(text, { secret: true }),
  captchaType: CaptchaTypeCaptchaType,
});
export interface BtobMailRequest extends ValueOf<typeof BtobMailRequest> {}
