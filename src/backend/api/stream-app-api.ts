/*
 * Binds the stream details call to the main backend; id and passId both fill places in the path,
 * so both are needed.
 */
import { integer } from '#values/type';
import { mainApi } from '../backends';
import { call } from '../operations';
import { StreamSubscriberDetailsResponse } from './stream';

export const StreamAppApi = mainApi({
  dozVeskoStreamDetailsIdPassIdGet: call(
    'GET /dozVesko/stream-details/{id}/{passId}',
    { id: integer, passId: integer },
    StreamSubscriberDetailsResponse,
  ),
});
export type StreamAppApi = InstanceType<typeof StreamAppApi>;
