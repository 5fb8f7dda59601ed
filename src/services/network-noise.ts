import { HttpFailure } from '#platform/http';

const phoneNumberFaults = ['NOT_A_NUMBER', 'INVALID_COUNTRY', 'TOO_SHORT', 'TOO_LONG'];
const refusedFetch = /^(Failed to fetch|NetworkError when attempting|Load failed)/;

/** What is bound to happen on a phone: no network, a lost socket, a half-typed phone number. */
export function isNetworkNoise(error: unknown): boolean {
  if (typeof Event !== 'undefined' && error instanceof Event) return error.target instanceof WebSocket;
  if (!(error instanceof Error)) return false;
  if (error instanceof HttpFailure) return error.kind !== 'unknown';
  if (error instanceof TypeError) return refusedFetch.test(error.message);
  return phoneNumberFaults.includes(error.message);
}
