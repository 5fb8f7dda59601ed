/*
 * Binds the lot report route, which sends a ReportRequest as its body and names no response model.
 */
import { mainApi } from '../backends';
import { call } from '../operations';
import { ReportRequest } from './report';

export const LotApi = mainApi({
  lotReportPost: call('POST /lot/report', { body: ReportRequest }),
});
export type LotApi = InstanceType<typeof LotApi>;
