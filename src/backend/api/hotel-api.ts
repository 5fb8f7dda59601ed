/*
 * Binds the expo routes to their parameters and response models. A single expo has its lang fixed
 * in the declaration, with the double quotes inside the string, while the list takes lang from its
 * caller and may omit operatorId and date.
 */
import { integer, text } from '#values/type';
import { mainApi } from '../backends';
import { call, fixed, optional } from '../operations';
import { GetMobileExposResponse, GetMobileExposRoomsResponse, GetMobileExpoV360Response } from './exhibition';

export const HotelApi = mainApi({
  expoIdGet: call('GET /expo/{id}', { id: integer, lang: fixed('"en"') }, GetMobileExpoV360Response),
  exposRoomsGet: call('GET /expos/rooms', {}, GetMobileExposRoomsResponse),
  exposGet: call(
    'GET /expos',
    { lang: text, operatorId: optional(text), page: integer, date: optional(integer) },
    GetMobileExposResponse,
  ),
});
export type HotelApi = InstanceType<typeof HotelApi>;
