/*
 * Models the answers that open a hosted card form or a client session, and a version answer.
 */
import { model, required, type ValueOf } from '#values/model';
import { text } from '#values/type';

/**
 * The URL is marked secret along with the id, so it should be kept out of logs just the same.
 */
export const TokenizationResponse = model('TokenizationResponse', {
  hostedTokenizationId: required(text, { secret: true }),
  hostedTokenizationUrl: required(text, { secret: true }),
});
export interface TokenizationResponse extends ValueOf<typeof TokenizationResponse> {}

/**
 * Here the session id alone carries the secret mark; the URLs do not.
 */
export const Session = model('Session', {
  clientSessionId: required(text, { secret: true }),
  customerId: required(text),
  clientApiUrl: required(text),
  assetUrl: required(text),
});
export interface Session extends ValueOf<typeof Session> {}

export const HealthResponse = model('HealthResponse', {
  version: required(text),
});
export interface HealthResponse extends ValueOf<typeof HealthResponse> {}
