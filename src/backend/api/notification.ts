/*
 * Models notification preferences and the request that sends a push token with its channel. One
 * table, channels, feeds the NotificationTypeEnum type, the notificationTypes list and the models
 * for both stored and updated preferences, so a kind added or removed there changes them together.
 */
import { enumeration } from '#values/enumeration';
import { model, optional, type ValueOf } from '#values/model';
import { text } from '#values/type';

/** The channel for each kind of notice. */
const channels = {
  biddingLimitReminder: text,
  favoriteRemind: text,
  incompleteRegistration: text,
  lotWithOrderModified: text,
  newAlert: text,
  onlineClosing: text,
  onlineOutbid: text,
  registeredSaleStarting: text,
  validatedRegistration: text,
  wonLot: text,
};
export type NotificationTypeEnum = keyof typeof channels;
/**
 * Object.keys is typed as string[], hence the cast, which holds because the keys come from
 * channels itself. The order is that of the table, from biddingLimitReminder to wonLot.
 */
export const notificationTypes = Object.keys(channels) as NotificationTypeEnum[];

export const NotificationPreferenceList = model('NotificationPreferenceList', channels);
export interface NotificationPreferenceList extends ValueOf<typeof NotificationPreferenceList> {}

export const GetNotificationPreferencesResponse = model('GetNotificationPreferencesResponse', {
  preferences: NotificationPreferenceList,
});
export interface GetNotificationPreferencesResponse
  extends ValueOf<typeof GetNotificationPreferencesResponse> {}

export const UpdateNotificationPreferencesResponse = model('UpdateNotificationPreferencesResponse', {
  preferences: NotificationPreferenceList,
});
export interface UpdateNotificationPreferencesResponse
  extends ValueOf<typeof UpdateNotificationPreferencesResponse> {}

/**
 * Takes the table directly, so the kinds sit at the top level of the request, while the responses
 * nest them under preferences.
 */
export const UpdateNotificationPreferencesRequest = model('UpdateNotificationPreferencesRequest', channels);
export interface UpdateNotificationPreferencesRequest
  extends ValueOf<typeof UpdateNotificationPreferencesRequest> {}

export const UpdatePinpointRequestChannelEnum = enumeration('UpdatePinpointRequestChannelEnum', [
  'APNS',
  'GCM',
]);
export type UpdatePinpointRequestChannelEnum = ValueOf<typeof UpdatePinpointRequestChannelEnum>;

/**
 * Neither field is marked required, so a request that lacks its token or channel still builds.
 */
export const UpdatePinpointRequest = model('UpdatePinpointRequest', {
  channel: UpdatePinpointRequestChannelEnum,
  token: optional(text, { secret: true }),
});
export interface UpdatePinpointRequest extends ValueOf<typeof UpdatePinpointRequest> {}
