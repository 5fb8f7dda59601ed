/*
 * Describes alerts, their hits and the requests that change them. An alert is a query with
 * category numbers; the mobile shape adds a hit count and a few lots reduced to a photo, while the
 * answers about hits carry whole lot cards.
 */
import { model, required, type ValueOf } from '#values/model';
import { integer, list, map, text } from '#values/type';
import { DozLotCard } from './lot';
import { DozPhoto } from './photo';

export const MobileAlertLotData = model('MobileAlertLotData', {
  id: integer,
  photo: DozPhoto,
});
export interface MobileAlertLotData extends ValueOf<typeof MobileAlertLotData> {}

/**
 * Repeats the three fields of DozAlert instead of building on it, so a change to one has to be
 * made in the other by hand.
 */
export const MobileAlert = model('MobileAlert', {
  categs: list(integer),
  firstLotsData: list(MobileAlertLotData),
  hitCount: integer,
  id: required(integer),
  query: required(text),
});
export interface MobileAlert extends ValueOf<typeof MobileAlert> {}

export const DozAlert = model('DozAlert', {
  categs: list(integer),
  id: required(integer),
  query: required(text),
});
export interface DozAlert extends ValueOf<typeof DozAlert> {}

/**
 * Has no id yet; that comes back as alertId in the answer. The list is called categories here but
 * categs in the alert itself, so neither can be passed for the other unchanged.
 */
export const RegisterAlertRequest = model('RegisterAlertRequest', {
  categories: list(integer),
  query: text,
});
export interface RegisterAlertRequest extends ValueOf<typeof RegisterAlertRequest> {}

export const RegisterAlertResponse = model('RegisterAlertResponse', {
  alertId: integer,
});
export interface RegisterAlertResponse extends ValueOf<typeof RegisterAlertResponse> {}

/**
 * Wraps a whole alert, so its required id travels in the body as well as in the path of
 * modifyAlert.
 */
export const ModifyAlertRequest = model('ModifyAlertRequest', {
  alert: DozAlert,
});
export interface ModifyAlertRequest extends ValueOf<typeof ModifyAlertRequest> {}

export const ModifyAlertResponse = model('ModifyAlertResponse', {
  alert: DozAlert,
});
export interface ModifyAlertResponse extends ValueOf<typeof ModifyAlertResponse> {}

/**
 * The call takes an offset, so the length of the list must not be mistaken for count.
 */
export const GetMobileAlertsResponse = model('GetMobileAlertsResponse', {
  alerts: list(MobileAlert),
  count: integer,
});
export interface GetMobileAlertsResponse extends ValueOf<typeof GetMobileAlertsResponse> {}

export const GetAlertPaginatedHitsResponse = model('GetAlertPaginatedHitsResponse', {
  lots: list(DozLotCard),
});
export interface GetAlertPaginatedHitsResponse extends ValueOf<typeof GetAlertPaginatedHitsResponse> {}

/**
 * Names the alert too, since the lot id alone would leave open from which alert the lot is to go.
 */
export const Hit = model('Hit', {
  alertId: integer,
  lotId: integer,
});
export interface Hit extends ValueOf<typeof Hit> {}

/**
 * One request may span several alerts, as each hit brings its own alertId.
 */
export const RemoveFromHitsRequest = model('RemoveFromHitsRequest', {
  hits: list(Hit),
});
export interface RemoveFromHitsRequest extends ValueOf<typeof RemoveFromHitsRequest> {}

/**
 * The categories are one text here, not a list of integers as in DozAlert.
 */
export const AlertUpdateRequest = model('AlertUpdateRequest', {
  categIds: text,
  query: text,
});
export interface AlertUpdateRequest extends ValueOf<typeof AlertUpdateRequest> {}

export const GetAlertsResponse = model('GetAlertsResponse', {
  alerts: list(DozAlert),
});
export interface GetAlertsResponse extends ValueOf<typeof GetAlertsResponse> {}

/**
 * Both are maps, and lots holds a whole list of cards under each key.
 */
export const GetAlertsLotsResponse = model('GetAlertsLotsResponse', {
  alerts: map(DozAlert),
  lots: map(list(DozLotCard)),
});
export interface GetAlertsLotsResponse extends ValueOf<typeof GetAlertsLotsResponse> {}
