/*
 * Describes requests that take a list of sale ids and replies that group adjudications or
 * estimations in maps, plus artist and tag suggestions. The two request and reply pairs share one
 * layout, but their entry models differ, so the replies aren't interchangeable.
 */
import { model, required, type ValueOf } from '#values/model';
import { integer, list, map, text } from '#values/type';
import { SuggestionField } from '../suggestion';

export const JvqBestAdjudicationsRequest = model('JvqBestAdjudicationsRequest', {
  saleIds: required(list(integer)),
});
export interface JvqBestAdjudicationsRequest extends ValueOf<typeof JvqBestAdjudicationsRequest> {}

export const Adjudication = model('Adjudication', {
  c: text,
  i: integer,
  p: text,
  r: integer,
});
export interface Adjudication extends ValueOf<typeof Adjudication> {}

/**
 * Each map entry is itself a list, so one key can lead to several adjudications or to an empty
 * list, and readers need a loop within a loop.
 */
export const JvqBestAdjudicationsResponse = model('JvqBestAdjudicationsResponse', {
  adjudications: map(list(Adjudication)),
});
export interface JvqBestAdjudicationsResponse extends ValueOf<typeof JvqBestAdjudicationsResponse> {}

export const JvqBestEstimationsRequest = model('JvqBestEstimationsRequest', {
  saleIds: required(list(integer)),
});
export interface JvqBestEstimationsRequest extends ValueOf<typeof JvqBestEstimationsRequest> {}

export const Estimation = model('Estimation', {
  c: text,
  h: integer,
  i: integer,
  l: integer,
  p: text,
});
export interface Estimation extends ValueOf<typeof Estimation> {}

export const JvqBestEstimationsResponse = model('JvqBestEstimationsResponse', {
  estimations: map(list(Estimation)),
});
export interface JvqBestEstimationsResponse extends ValueOf<typeof JvqBestEstimationsResponse> {}

/**
 * orderedId carries the sequence: walk it and use each id to look up the value and the URL, since
 * the maps alone don't promise that order. In a plain object, for instance, keys added as 7 then 3
 * are enumerated as 3 then 7.
 */
export const JvqSuggestionArtistField = model('JvqSuggestionArtistField', {
  orderedId: list(integer),
  urlById: map(text),
  valueById: map(text),
});
export interface JvqSuggestionArtistField extends ValueOf<typeof JvqSuggestionArtistField> {}

export const JvqSuggestionResponse = model('JvqSuggestionResponse', {
  artists: JvqSuggestionArtistField,
  tags: SuggestionField,
});
export interface JvqSuggestionResponse extends ValueOf<typeof JvqSuggestionResponse> {}
