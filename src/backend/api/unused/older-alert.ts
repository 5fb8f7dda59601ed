/*
 * Describes saved lot searches: the stored record, the parameters that define one, and replies
 * that join a search to its matching lots. AlertListResponse nests AlertResponse, which nests Lot,
 * so a list of alerts also has room for the hits of each one.
 */
import { enumeration } from '#values/enumeration';
import { model, type ValueOf } from '#values/model';
import { integer, list, text } from '#values/type';
import { Lot } from '../older-lot';

export const Alert = model('Alert', {
  categIds: text,
  cpId: integer,
  dateCreated: text,
  email: text,
  id: integer,
  maxEstim: integer,
  minEstim: integer,
  passId: integer,
  query: text,
  site: text,
});
export interface Alert extends ValueOf<typeof Alert> {}

export const AlertParamSiteEnum = enumeration('AlertParamSiteEnum', [
  'vovavaderadu',
  'corvalet',
  'pxDen',
  'cp',
  'bruvane',
  'bruvanev2',
  'mobilebrisel',
  'mobilecorvalet',
]);
export type AlertParamSiteEnum = ValueOf<typeof AlertParamSiteEnum>;

/**
 * Repeats the search fields of Alert without id, dateCreated or passId, and narrows site from free
 * text to the listed names, so an Alert's site can't be passed on here without a check.
 */
export const AlertParam = model('AlertParam', {
  categIds: text,
  cpId: integer,
  email: text,
  maxEstim: integer,
  minEstim: integer,
  query: text,
  site: AlertParamSiteEnum,
});
export interface AlertParam extends ValueOf<typeof AlertParam> {}

/**
 * totalHitsCount is separate from hits, so the two can differ, for example 20 lots listed out of
 * 134.
 */
export const AlertResponse = model('AlertResponse', {
  categIds: text,
  dateCreated: text,
  email: text,
  hits: list(Lot),
  id: integer,
  maxEstim: integer,
  minEstim: integer,
  query: text,
  totalHitsCount: integer,
});
export interface AlertResponse extends ValueOf<typeof AlertResponse> {}

export const AlertListResponse = model('AlertListResponse', {
  alerts: list(AlertResponse),
  count: integer,
});
export interface AlertListResponse extends ValueOf<typeof AlertListResponse> {}

export const ListAlertHits = model('ListAlertHits', {
  hits: list(Lot),
});
export interface ListAlertHits extends ValueOf<typeof ListAlertHits> {}
