import { model, type ValueOf } from '#values/model';
import { boolean, integer, list } from '#values/type';
import { DozLotCard } from './lot';

export const RecommendedLotsResponse = model('RecommendedLotsResponse', {
  canLoadMore: boolean,
  lots: list(DozLotCard),
  policyId: integer,
});
export type RecommendedLotsResponse = ValueOf<typeof RecommendedLotsResponse>;

export const SimilarLotsResponse = model('SimilarLotsResponse', { lots: list(DozLotCard) });
export type SimilarLotsResponse = ValueOf<typeof SimilarLotsResponse>;

export const UserLotsForSaleResponse = model('UserLotsForSaleResponse', { lots: list(DozLotCard) });
export type UserLotsForSaleResponse = ValueOf<typeof UserLotsForSaleResponse>;
