/*
 * Pairs the registry of each back end with a setting for empty answers and gives the functions
 * that build its API classes. The imports are renamed because all four modules export the same
 * name.
 */
import { standardSerializers as main } from './api/serializers';
import { standardSerializers as payment } from './api_payment/serializers';
import { standardSerializers as auth } from './auth_api/serializers';
import { standardSerializers as online } from './online_api/serializers';
import { apisOf } from './operations';

export const mainApi = apisOf({ registry: main, allowsEmptyAnswers: true });
export const authApi = apisOf({ registry: auth, allowsEmptyAnswers: true });
export const onlineApi = apisOf({ registry: online, allowsEmptyAnswers: false });
export const paymentApi = apisOf({ registry: payment, allowsEmptyAnswers: false });
