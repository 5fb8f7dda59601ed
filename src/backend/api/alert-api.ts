/*
 * Declares one call, which posts the hits to be removed and reads the answer without a model.
 */
import { json } from '#values/type';
import { mainApi } from '../backends';
import { call } from '../operations';
import { RemoveFromHitsRequest } from './alert';

export const AlertApi = mainApi({
  alertRemoveHitsPost: call('POST /alert/remove-hits', { body: RemoveFromHitsRequest }, json),
});
export type AlertApi = InstanceType<typeof AlertApi>;
