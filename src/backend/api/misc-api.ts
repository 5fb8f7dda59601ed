/*
 * Binds the upgrade check, which takes no parameters, and the posting of an AggregateViewsRequest,
 * whose answer is left as plain json.
 */
import { json } from '#values/type';
import { mainApi } from '../backends';
import { call } from '../operations';
import { AggregateViewsRequest } from './statistics';
import { CheckForAppUpgradeResponse } from './upgrade';

export const MiscApi = mainApi({
  vantorelCheckUpgradeGet: call('GET /vantorel/check-upgrade', {}, CheckForAppUpgradeResponse),
  addView: call('POST /api/qvz/aggregator/views', { body: AggregateViewsRequest }, json),
});
export type MiscApi = InstanceType<typeof MiscApi>;
