/*
 * Describes view events, sent singly or in a batch, and visits with their campaign source. A
 * ViewStat is one entry of the batch's stats list, while AggregateViewsRequest holds nearly the
 * same fields at its top level. Both take the allowed values of t from viewEvents, so a new event
 * is added there once.
 */
import { enumeration } from '#values/enumeration';
import { model, type ValueOf } from '#values/model';
import { integer, list, text } from '#values/type';
import { viewEvents } from './constants';

export const ViewStatTEnum = enumeration('ViewStatTEnum', viewEvents);
export type ViewStatTEnum = ValueOf<typeof ViewStatTEnum>;

export const ViewStat = model('ViewStat', {
  l: integer,
  p: integer,
  pol: integer,
  pos: integer,
  s: integer,
  si: text,
  t: ViewStatTEnum,
});
export interface ViewStat extends ValueOf<typeof ViewStat> {}

export const AggregateBatchViewsRequest = model('AggregateBatchViewsRequest', {
  stats: list(ViewStat),
});
export interface AggregateBatchViewsRequest extends ValueOf<typeof AggregateBatchViewsRequest> {}

export const AggregateViewsRequestTEnum = enumeration('AggregateViewsRequestTEnum', viewEvents);
export type AggregateViewsRequestTEnum = ValueOf<typeof AggregateViewsRequestTEnum>;

/**
 * Has the fields of ViewStat except si, and t uses an enumeration of its own. A field added to one
 * isn't added to the other.
 */
export const AggregateViewsRequest = model('AggregateViewsRequest', {
  l: integer,
  p: integer,
  pol: integer,
  pos: integer,
  s: integer,
  t: AggregateViewsRequestTEnum,
});
export interface AggregateViewsRequest extends ValueOf<typeof AggregateViewsRequest> {}

export const Visit = model('Visit', {
  fingerprint: text,
  fromId: text,
  utmId: text,
  utmSource: text,
});
export interface Visit extends ValueOf<typeof Visit> {}

export const AddVisitRequest = model('AddVisitRequest', {
  utmId: text,
  utmSource: text,
});
export interface AddVisitRequest extends ValueOf<typeof AddVisitRequest> {}
