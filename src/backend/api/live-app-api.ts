/*
 * Binds the route that reads the lots of one live sale, together with the sale itself, into
 * LiveLotsResponse.
 */
import { integer, text } from '#values/type';
import { mainApi } from '../backends';
import { call } from '../operations';
import { LiveLotsResponse } from './live-lot';

export const LiveAppApi = mainApi({
  dozVeskoLiveIdLotsGet: call('GET /dozVesko/live/{id}/lots', { id: integer, lang: text }, LiveLotsResponse),
});
export type LiveAppApi = InstanceType<typeof LiveAppApi>;
