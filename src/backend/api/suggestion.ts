/*
 * Describes search suggestions grouped by categories, sale titles and other fields, in two shapes.
 * SuggestionResponse and SuggestionsResponse have the same keys and differ in the record behind
 * them: SuggestionField maps straight to text, SuggestionEntity to a further map. Suggested sales
 * come back separately, as a list of DozSaleCard.
 */
import { model, type ValueOf } from '#values/model';
import { integer, list, map, text } from '#values/type';
import { DozSaleCard } from './sale';

/**
 * Order comes from orderedId, because a JavaScript object lists integer keys in ascending order.
 * With orderedId [12, 5], read valueById for 12 first and then for 5.
 */
export const SuggestionField = model('SuggestionField', {
  orderedId: list(integer),
  slugById: map(text),
  valueById: map(text),
});
export interface SuggestionField extends ValueOf<typeof SuggestionField> {}

export const SuggestionResponse = model('SuggestionResponse', {
  categories: SuggestionField,
  collectivity: SuggestionField,
  cp: SuggestionField,
  query: list(text),
  saleTitle: SuggestionField,
  stocker: SuggestionField,
});
export interface SuggestionResponse extends ValueOf<typeof SuggestionResponse> {}

/**
 * valueById needs two lookups to reach a text, and there is no slugById.
 */
export const SuggestionEntity = model('SuggestionEntity', {
  orderedId: list(integer),
  valueById: map(map(text)),
});
export interface SuggestionEntity extends ValueOf<typeof SuggestionEntity> {}

export const SuggestionsResponse = model('SuggestionsResponse', {
  categories: SuggestionEntity,
  collectivity: SuggestionEntity,
  cp: SuggestionEntity,
  query: list(text),
  saleTitle: SuggestionEntity,
  stocker: SuggestionEntity,
});
export interface SuggestionsResponse extends ValueOf<typeof SuggestionsResponse> {}

export const ResultSalesSuggestionsResponse = model('ResultSalesSuggestionsResponse', {
  sales: list(DozSaleCard),
});
export interface ResultSalesSuggestionsResponse extends ValueOf<typeof ResultSalesSuggestionsResponse> {}
