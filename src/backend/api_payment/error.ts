/*
 * Models the error bodies of the payment back end: a bare message, or a message with a code from a
 * closed list.
 */
import { strictEnumeration } from '#values/enumeration';
import { model, required, type ValueOf } from '#values/model';
import { text } from '#values/type';

// biome-ignore lint/suspicious/noShadowRestrictedNames: the body is called so
export const Error = model('Error', {
  message: required(text),
});
/**
 * A module that imports this name loses the global `Error` under it.
 */
export interface Error extends ValueOf<typeof Error> {}

/**
 * The strings are matched letter for letter, so their spelling is part of the contract.
 */
export const BadRequestErrorEnum = strictEnumeration('BadRequestErrorEnum', [
  'missingCoverageError',
  'wrongDepositAmountError',
  'getOperationNotAllowed',
  'missingOgoneError',
  'missingRegistrationError',
  'blacklistedAcountError',
  'missingRegistrationMaxAmountError',
  'deniedRegistrationError',
  'wrongPspidError',
]);
export type BadRequestErrorEnum = ValueOf<typeof BadRequestErrorEnum>;

export const BadRequest = model('BadRequest', {
  message: required(text),
  error: required(BadRequestErrorEnum),
});
export interface BadRequest extends ValueOf<typeof BadRequest> {}
