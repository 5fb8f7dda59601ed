import { integer, text } from '#values/type';
import { mainApi } from '../backends';
import { call, fixed, optional } from '../operations';
import { GetLotResponse } from './lot';
import { RecommendedLotsResponse, SimilarLotsResponse, UserLotsForSaleResponse } from './lot-list';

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
});
export type LotAppApi = InstanceType<typeof LotAppApi>;
