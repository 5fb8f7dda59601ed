/*
 * Describes two error bodies: one with a message, a code and a map of text parameters, the other
 * with a single error string.
 */
import { model, type ValueOf } from '#values/model';
import { map, text } from '#values/type';

export const ErrorResponse = model('ErrorResponse', {
  message: text,
  messageCode: text,
  params: map(text),
});
export interface ErrorResponse extends ValueOf<typeof ErrorResponse> {}

export const BasicError = model('BasicError', {
  error: text,
});
export interface BasicError extends ValueOf<typeof BasicError> {}
