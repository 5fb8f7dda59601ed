import { json } from '#values/type';
import { mainApi } from '../backends';
import { call } from '../operations';
import { AggregateBatchViewsRequest } from './statistics';

export const StatsAppApi = mainApi({
  addBatchStats: call('POST /dozVesko/stats/add', { body: AggregateBatchViewsRequest }, json),
});
export type StatsAppApi = InstanceType<typeof StatsAppApi>;
