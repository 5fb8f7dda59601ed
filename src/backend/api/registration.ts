/*
 * Describes registrations for sales: what is still required, the status and limits, and the
 * campaign data sent when one is created. Requirements and the status enumeration feed
 * RegistrationInfo, which is listed in the reply, while Utm feeds the creation request. The models
 * are built as the module loads, so each part stands above its user.
 */
import { enumeration } from '#values/enumeration';
import { model, required, type ValueOf } from '#values/model';
import { boolean, integer, list, number, text } from '#values/type';

export const Requirements = model('Requirements', {
  kycPerso: boolean,
  paymentCard: boolean,
  phone: boolean,
});
export interface Requirements extends ValueOf<typeof Requirements> {}

/**
 * REFUSED is paired with 0, which is falsy in JavaScript, so a truthiness test on that number
 * would confuse a refusal with a missing status.
 */
export const RegistrationInfoStatusEnum = enumeration('RegistrationInfoStatusEnum', {
  REFUSED: 0,
  VALID: 1,
  PENDING: 2,
  INCOMPLETE: 3,
  WAITING_PAYMENT: 4,
  PRE_REGISTERED: 5,
});
export type RegistrationInfoStatusEnum = ValueOf<typeof RegistrationInfoStatusEnum>;

/**
 * coverage, currency, id and saleId are marked required; status and the rest are not, so a reader
 * can't count on them.
 */
export const RegistrationInfo = model('RegistrationInfo', {
  coverage: required(number),
  currency: required(text),
  deposit: integer,
  depositStartDate: integer,
  id: required(integer),
  isFiltered: boolean,
  paddle: integer,
  remainingLimit: integer,
  remainingRequirements: Requirements,
  saleId: required(integer),
  status: RegistrationInfoStatusEnum,
});
export interface RegistrationInfo extends ValueOf<typeof RegistrationInfo> {}

export const ListRegistrationsInfosResponse = model('ListRegistrationsInfosResponse', {
  registrationsInfos: list(RegistrationInfo),
});
export interface ListRegistrationsInfosResponse extends ValueOf<typeof ListRegistrationsInfosResponse> {}

/**
 * Zero here is REGISTRATION_VALIDATED and not the empty case; NONE is 2.
 */
export const UtmActionAction = enumeration('UtmActionAction', {
  REGISTRATION_VALIDATED: 0,
  SIGN_UP: 1,
  NONE: 2,
});
export type UtmActionAction = ValueOf<typeof UtmActionAction>;

export const Utm = model('Utm', {
  action: UtmActionAction,
  device: text,
  passId: integer,
  saleId: integer,
  utmId: text,
  utmSource: text,
});
export interface Utm extends ValueOf<typeof Utm> {}

export const CreateRegistrationRequest = model('CreateRegistrationRequest', {
  lang: text,
  utm: Utm,
});
export interface CreateRegistrationRequest extends ValueOf<typeof CreateRegistrationRequest> {}
