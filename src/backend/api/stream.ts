/*
 * Describes how a viewer reaches a video stream: the provider, where its stream is found and the
 * token to subscribe. StreamSubscriberDetailsResponse keeps this flat, while StreamInfo nests one
 * record per provider. Each token field is optional and marked secret, and a new one should carry
 * the same mark.
 */
import { enumeration } from '#values/enumeration';
import { model, optional, type ValueOf } from '#values/model';
import { text } from '#values/type';

/**
 * The member rED5 stands for 'RED5', so the name differs from the value in case; the other two
 * match.
 */
export const StreamSubscriberDetailsResponseProviderEnum = enumeration(
  'StreamSubscriberDetailsResponseProviderEnum',
  { rED5: 'RED5', PHENIX: 'PHENIX', DOLBY: 'DOLBY' },
);
export type StreamSubscriberDetailsResponseProviderEnum = ValueOf<
  typeof StreamSubscriberDetailsResponseProviderEnum
>;

export const StreamSubscriberDetailsResponse = model('StreamSubscriberDetailsResponse', {
  provider: StreamSubscriberDetailsResponseProviderEnum,
  serverIp: text,
  streamId: text,
  subscriberToken: optional(text, { secret: true }),
});
export interface StreamSubscriberDetailsResponse extends ValueOf<typeof StreamSubscriberDetailsResponse> {}

export const Phenix = model('Phenix', {
  subscriberToken: optional(text, { secret: true }),
});
export interface Phenix extends ValueOf<typeof Phenix> {}

/**
 * Lower case here, unlike the enumeration above, and without DOLBY: 'RED5' from one is not equal
 * to 'red5' from the other.
 */
export const StreamInfoProviderEnum = enumeration('StreamInfoProviderEnum', ['red5', 'phenix']);
export type StreamInfoProviderEnum = ValueOf<typeof StreamInfoProviderEnum>;

export const Red5 = model('Red5', {
  ipVideo: text,
  streamName: text,
});
export interface Red5 extends ValueOf<typeof Red5> {}

export const StreamInfo = model('StreamInfo', {
  phenix: Phenix,
  provider: StreamInfoProviderEnum,
  red5: Red5,
});
export interface StreamInfo extends ValueOf<typeof StreamInfo> {}

export const StreamToken = model('StreamToken', {
  status: text,
  streamToken: optional(text, { secret: true }),
});
export interface StreamToken extends ValueOf<typeof StreamToken> {}
