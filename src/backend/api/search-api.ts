/*
 * Binds GET /suggestion on the main backend to a query text and a language, with
 * SuggestionResponse as the reply.
 */
import { text } from '#values/type';
import { mainApi } from '../backends';
import { call } from '../operations';
import { SuggestionResponse } from './suggestion';

export const SearchApi = mainApi({
  suggestionGet: call('GET /suggestion', { query: text, lang: text }, SuggestionResponse),
});
export type SearchApi = InstanceType<typeof SearchApi>;
