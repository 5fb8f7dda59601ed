/*
 * Binds the favourites routes to their parameter types and response models. The {lotId} in a path
 * repeats a key of the parameter table, so the two must be renamed together; adding and removing
 * return plain json rather than a model.
 */
import { integer, json, text } from '#values/type';
import { mainApi } from '../backends';
import { call } from '../operations';
import { PassFavoritesIdsResponse, UserFavoriteLotsResponse } from './favorite';

export const FavoritesAppApi = mainApi({
  dozVeskoFavoritesLotIdPost: call('POST /dozVesko/favorites/{lotId}', { lotId: integer }, json),
  dozVeskoFavoritesIdsGet: call('GET /dozVesko/favorites-ids', {}, PassFavoritesIdsResponse),
  getUserFavoriteLots: call('GET /dozVesko/favorites', { type: text }, UserFavoriteLotsResponse),
  dozVeskoFavoritesLotIdDelete: call('DELETE /dozVesko/favorites/{lotId}', { lotId: integer }, json),
});
export type FavoritesAppApi = InstanceType<typeof FavoritesAppApi>;
