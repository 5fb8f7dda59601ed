import { json } from '#values/type';
import { mainApi } from '../backends';
import { call } from '../operations';
import { AggregateBatchViewsRequest } from './statistics';

export const StatsAppApi = mainApi({
  // The last batch leaves as the app does.
  addBatchStats: call('POST /dozVesko/stats/add', { body: AggregateBatchViewsRequest }, json, {
    keepalive: true,
  }),
});
export type StatsAppApi = InstanceType<typeof StatsAppApi>;
