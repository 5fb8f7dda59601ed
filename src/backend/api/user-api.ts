/*
 * Binds user endpoints of the main back end to typed methods, pairing a verb and path with
 * parameters and the model of the answer.
 */
import { json } from '#values/type';
import { mainApi } from '../backends';
import { call } from '../operations';
import {
  GetNotificationPreferencesResponse,
  UpdateNotificationPreferencesRequest,
  UpdateNotificationPreferencesResponse,
  UpdatePinpointRequest,
} from './notification';

/**
 * The endpoint update declares plain `json`, so no model describes its answer.
 */
export const UserApi = mainApi({
  endpointUpdatePost: call('POST /endpoint/update', { body: UpdatePinpointRequest }, json),
  notificationPreferencesUpdatePost: call(
    'POST /notification-preferences/update',
    { body: UpdateNotificationPreferencesRequest },
    UpdateNotificationPreferencesResponse,
  ),
  notificationPreferencesGet: call('GET /notification-preferences', {}, GetNotificationPreferencesResponse),
});
/**
 * Class and instance type share one name, so one import serves both.
 */
export type UserApi = InstanceType<typeof UserApi>;
