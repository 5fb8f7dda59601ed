/*
 * Declares how alerts are created, changed, deleted and listed, and how their hits are paged
 * through. An argument named in braces fills its place in the path; on a GET the others form the
 * query, so id 7 with offset 0 gives "/dozVesko/mobile/alert/7?offset=0".
 */
import { boolean, integer, json, text } from '#values/type';
import { mainApi } from '../backends';
import { call } from '../operations';
import {
  GetAlertPaginatedHitsResponse,
  GetMobileAlertsResponse,
  ModifyAlertRequest,
  ModifyAlertResponse,
  RegisterAlertRequest,
  RegisterAlertResponse,
} from './alert';

/**
 * deleteAlert has no model for its answer and takes it as plain json.
 */
export const AlertAppApi = mainApi({
  modifyAlert: call(
    'PATCH /dozVesko/alert/{id}',
    { id: integer, body: ModifyAlertRequest },
    ModifyAlertResponse,
  ),
  getAlertPaginatedHits: call(
    'GET /dozVesko/alert/{id}/hits',
    { id: integer, offset: integer, lang: text },
    GetAlertPaginatedHitsResponse,
  ),
  getMobileAlerts: call(
    'GET /dozVesko/mobile/alert/{id}',
    { id: integer, offset: integer, requestCount: boolean },
    GetMobileAlertsResponse,
  ),
  createAlert: call('POST /dozVesko/alert', { body: RegisterAlertRequest }, RegisterAlertResponse),
  deleteAlert: call('DELETE /dozVesko/alert/{id}', { id: integer }, json),
});
export type AlertAppApi = InstanceType<typeof AlertAppApi>;
