/*
 * Describes a bidder's registration for a sale, with its paddle, limits and verification details.
 * One plain field object feeds both the base registration model and the creation reply, so the two
 * stay in step when a field changes. The exported Registration object wraps the base model and
 * replaces its label and the way it writes.
 */
import { enumeration } from '#values/enumeration';
import { model, type ValueOf } from '#values/model';
import { boolean, integer, text } from '#values/type';
import { Sale } from '../older-sale';

export const Paddle = model('Paddle', {
  number: integer,
  start: integer,
});
export interface Paddle extends ValueOf<typeof Paddle> {}

/**
 * Some keys differ from their strings: nonFourni stands for 'non fourni', with a space, so compare
 * against the value and not the key.
 */
export const RegistrationStatusDetailIdProStatusEnum = enumeration(
  'RegistrationStatusDetailIdProStatusEnum',
  {
    NA: 'NA',
    nonFourni: 'non fourni',
    enAttente: 'en attente',
    refusee: 'refusee',
    verifiee: 'verifiee',
    nonVerifiee: 'non verifiee',
  },
);
export type RegistrationStatusDetailIdProStatusEnum = ValueOf<typeof RegistrationStatusDetailIdProStatusEnum>;

export const RegistrationStatusDetailIdStatusEnum = enumeration('RegistrationStatusDetailIdStatusEnum', [
  'VALID',
  'INVALID',
  'PENDING',
  'REFUSED',
]);
export type RegistrationStatusDetailIdStatusEnum = ValueOf<typeof RegistrationStatusDetailIdStatusEnum>;

export const RegistrationStatusDetail = model('RegistrationStatusDetail', {
  blacklisted: boolean,
  countryLock: boolean,
  idProStatus: RegistrationStatusDetailIdProStatusEnum,
  idStatus: RegistrationStatusDetailIdStatusEnum,
  needsVerification: boolean,
  valid3DSCard: boolean,
  validIdDocument: boolean,
  validPaymentCard: boolean,
  validPhone: boolean,
  validSecurityDeposit: boolean,
});
export interface RegistrationStatusDetail extends ValueOf<typeof RegistrationStatusDetail> {}

export const BidderStatusBidderStatus = enumeration('BidderStatusBidderStatus', [
  'NORMAL',
  'VIB',
  'NON_GRATA',
]);
export type BidderStatusBidderStatus = ValueOf<typeof BidderStatusBidderStatus>;

export const RegistrationFilteredEnum = enumeration('RegistrationFilteredEnum', [
  'UNFILTERED',
  'COUNTRY',
  'RECENT',
  'TENDERING',
  'PAYMENT',
  'RESTRICTED',
]);
export type RegistrationFilteredEnum = ValueOf<typeof RegistrationFilteredEnum>;

/**
 * Adding a field here changes $Registration and the creation reply alike, and the reply's list of
 * names must gain it too if that list is to stay complete.
 */
const registration = {
  bidderStatus: BidderStatusBidderStatus,
  cardId: integer,
  depositAuthorized: boolean,
  depositIn3ds: boolean,
  filtered: RegistrationFilteredEnum,
  hasRemainingLimit: boolean,
  id: integer,
  maxAmount: integer,
  paddle: Paddle,
  remainingLimit: integer,
  sale: Sale,
  status: integer,
  statusProperties: RegistrationStatusDetail,
  validationDate: integer,
};

export const $Registration = model('$Registration', registration);
export interface $Registration extends ValueOf<typeof $Registration> {}

/** What every record of a registration holds; it writes these fields of any of them. */
export const Registration = {
  ...$Registration,
  label: 'Registration',
  // Builds a $Registration from the value first, then hands the result to the base model's write.
  // It calls $Registration.write by name because this property replaces the spread one; going
  // through Registration.write would recurse without end.
  write: (value: $Registration) => $Registration.write($Registration.build(value)),
};
export type Registration = $Registration;

/**
 * The third argument names each of the 15 fields once, the 14 shared ones plus error, in an order
 * of its own that differs from the object's.
 */
export const RegistrationsIdCreatePost200Response = model(
  'RegistrationsIdCreatePost200Response',
  { error: text, ...registration },
  [
    'statusProperties',
    'validationDate',
    'error',
    'hasRemainingLimit',
    'paddle',
    'bidderStatus',
    'depositAuthorized',
    'sale',
    'depositIn3ds',
    'filtered',
    'remainingLimit',
    'cardId',
    'id',
    'maxAmount',
    'status',
  ],
);
export interface RegistrationsIdCreatePost200Response
  extends ValueOf<typeof RegistrationsIdCreatePost200Response> {}
