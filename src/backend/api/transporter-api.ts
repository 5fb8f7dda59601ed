/*
 * Binds the transporter lookup to the main backend; saleId and cpId both stand in the path and
 * must match its placeholders.
 */
import { integer } from '#values/type';
import { mainApi } from '../backends';
import { call } from '../operations';
import { GetSaleTransportersInfoResponse } from './transport';

export const TransporterApi = mainApi({
  getSaleTransportersInfoSaleIdCpIdGet: call(
    'GET /get-sale-transporters-info/{saleId}/{cpId}',
    { saleId: integer, cpId: integer },
    GetSaleTransportersInfoResponse,
  ),
});
export type TransporterApi = InstanceType<typeof TransporterApi>;
