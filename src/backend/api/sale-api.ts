/*
 * Binds GET /sale/{id} on the main backend to saleIdGet, with SaleSheetResponse as the reply.
 */
import { integer } from '#values/type';
import { mainApi } from '../backends';
import { call } from '../operations';
import { SaleSheetResponse } from './older-sale';

export const SaleApi = mainApi({
  saleIdGet: call('GET /sale/{id}', { id: integer }, SaleSheetResponse),
});
export type SaleApi = InstanceType<typeof SaleApi>;
