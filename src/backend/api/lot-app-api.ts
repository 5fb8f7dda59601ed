/*
 * Binds the lot routes to parameter tables and response models, from recommendations and search to
 * the lots of one sale. Here optional comes from operations and marks a parameter that may be left
 * out; it isn't the optional of the model module, which takes field options such as the JSON key.
 */
import { boolean, integer, text } from '#values/type';
import { mainApi } from '../backends';
import { call, fixed, integers, optional, texts } from '../operations';
import { GetLotResponse } from './lot';
import {
  RecommendedLotsResponse,
  SaleLotsResponse,
  SimilarLotsResponse,
  UserLotsForSaleResponse,
} from './lot-list';
import { SearchLotsResponse } from './lot-search';

/**
 * Search and the sale listing overlap in their filters, but search insists on saleType and q,
 * while the listing has neither. The limit of 50 for similar lots is set in this table, so a
 * different page size means a change here.
 */
export const LotAppApi = mainApi({
  dozVeskoRecommendedGet: call(
    'GET /dozVesko/recommended',
    { lang: text, userId: optional(integer), page: integer, policyId: integer },
    RecommendedLotsResponse,
  ),
  dozVeskoLotIdGet: call('GET /dozVesko/lot/{id}', { id: integer, lang: text }, GetLotResponse),
  getUserLotsForSale: call(
    'GET /dozVesko/sale/{id}/my-lots',
    { id: integer, lang: text },
    UserLotsForSaleResponse,
  ),
  similarLots: call(
    'GET /dozVesko/lot/{id}/similar',
    { id: integer, lang: text, limit: fixed(50) },
    SimilarLotsResponse,
  ),
  dozVeskoLotSearchGet: call(
    'GET /dozVesko/lot/search',
    {
      saleType: texts,
      triSearch: optional(text),
      dateRange: optional(texts),
      auctioneer: optional(integers),
      minEstim: optional(integer),
      maxEstim: optional(integer),
      props: optional(texts),
      country: optional(integers),
      lang: text,
      q: text,
      cat: optional(integers),
      page: integer,
      facet: boolean,
    },
    SearchLotsResponse,
  ),
  dozVeskoSaleIdLotsGet: call(
    'GET /dozVesko/sale/{id}/lots',
    {
      id: integer,
      triSearch: optional(text),
      maxEstim: optional(integer),
      minEstim: optional(integer),
      lang: text,
      cat: optional(integers),
      facet: boolean,
      page: integer,
      props: optional(texts),
    },
    SaleLotsResponse,
  ),
});
export type LotAppApi = InstanceType<typeof LotAppApi>;
