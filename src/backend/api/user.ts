/*
 * Models the user record and what hangs off it: cards, documents, preferences and the state of the
 * identity check. The smaller models are passed as values while `DozUser` is being built, so they
 * must stand above it. The same user model describes what is read, what is sent for an edit and
 * what comes back.
 */
import { enumeration } from '#values/enumeration';
import { model, optional, required, type ValueOf } from '#values/model';
import { boolean, integer, list, text } from '#values/type';
import { NotificationPreferenceList } from './notification';

export const CreditCard = model('CreditCard', {
  alias: required(text),
  date: required(text),
  description: text,
  id: required(integer),
});
export interface CreditCard extends ValueOf<typeof CreditCard> {}

/**
 * Importing this name hides the browser's global `Document` in that module. The encryption key and
 * the three `mrz` lines are marked secret; a new field of that kind needs the mark too, as plain
 * `text` carries none.
 */
export const Document = model('Document', {
  active: boolean,
  contentType: text,
  country: integer,
  dateCreated: text,
  dirFirstName: text,
  dirGender: text,
  dirName: text,
  encryptKey: optional(text, { secret: true }),
  expirationDate: text,
  expire: text,
  fileSize: integer,
  gpCertificate: text,
  gpControl: text,
  id: integer,
  ip: text,
  mrz1: optional(text, { secret: true }),
  mrz2: optional(text, { secret: true }),
  mrz3: optional(text, { secret: true }),
  name: text,
  passportId: integer,
  path: text,
  saleId: integer,
  status: text,
  type: text,
});
export interface Document extends ValueOf<typeof Document> {}

/**
 * Built with `enumeration`, whereas the payment models use `strictEnumeration`.
 */
export const DozUserIdCheckStatusEnum = enumeration('DozUserIdCheckStatusEnum', [
  'INVALID',
  'PENDING',
  'VALID',
  'REFUSED',
]);
export type DozUserIdCheckStatusEnum = ValueOf<typeof DozUserIdCheckStatusEnum>;

/**
 * No field is marked required, so code that reads a user must allow for gaps. Dates come in two
 * forms: `birthDate` and `createdAt` are text, the newsletter opt-in and opt-out dates are
 * integers.
 */
export const DozUser = model('DozUser', {
  activityCode: text,
  additionalAddress: text,
  additionalAddressDeliv: text,
  address: text,
  addressDeliv: text,
  applicantId: text,
  birthDate: text,
  blacklisted: boolean,
  city: text,
  cityDeliv: text,
  cognitoUUID: text,
  cognitoUsername: text,
  company: text,
  country: text,
  countryDeliv: text,
  createdAt: text,
  creditCards: list(CreditCard),
  documents: list(Document),
  duns: text,
  favoritesReminder: text,
  fingerprint: text,
  firstName: text,
  idCheckStatus: DozUserIdCheckStatusEnum,
  interVAT: text,
  isAddressDelivSameAsAddress: boolean,
  lang: text,
  lastName: text,
  liveAdj: text,
  liveSalesStarting: text,
  livenessCheck: boolean,
  mail: text,
  nationality: text,
  newsletterKvp: boolean,
  newsletterKvpOptinDate: integer,
  newsletterKvpOptoutDate: integer,
  newsletterPartner: boolean,
  newsletterPartnerOptinDate: integer,
  newsletterPartnerOptoutDate: integer,
  onlineOverBid: text,
  phone: text,
  phoneConfirmed: boolean,
  preferences: NotificationPreferenceList,
  professional: boolean,
  siret: text,
  state: text,
  stateDeliv: text,
  userId: integer,
  utmId: text,
  utmSource: text,
  vibStatuses: list(integer),
  zipCode: text,
  zipCodeDeliv: text,
});
export interface DozUser extends ValueOf<typeof DozUser> {}

/**
 * The user is nested under `newUser`, not spread over the body.
 */
export const DozEditUserInfosRequest = model('DozEditUserInfosRequest', {
  newUser: DozUser,
});
export interface DozEditUserInfosRequest extends ValueOf<typeof DozEditUserInfosRequest> {}
