/*
 * Defines two shapes for favourite lots, full DozLotCard values or bare integers. Both use the key
 * lots, so the key alone doesn't tell which one was read.
 */
import { model, type ValueOf } from '#values/model';
import { integer, list } from '#values/type';
import { DozLotCard } from './lot';

export const UserFavoriteLotsResponse = model('UserFavoriteLotsResponse', {
  lots: list(DozLotCard),
});
export interface UserFavoriteLotsResponse extends ValueOf<typeof UserFavoriteLotsResponse> {}

export const PassFavoritesIdsResponse = model('PassFavoritesIdsResponse', {
  lots: list(integer),
});
export interface PassFavoritesIdsResponse extends ValueOf<typeof PassFavoritesIdsResponse> {}
