/*
 * Binds POST /transport/quote/tpkg on the main backend, sending GetTransportQuoteRequest as the
 * body and reading the price from MainGetTransportQuoteTpkgResponse.
 */
import { mainApi } from '../backends';
import { call } from '../operations';
import { GetTransportQuoteRequest, MainGetTransportQuoteTpkgResponse } from './transport';

export const TransportQuoteApi = mainApi({
  transportQuoteTpkgPost: call(
    'POST /transport/quote/tpkg',
    { body: GetTransportQuoteRequest },
    MainGetTransportQuoteTpkgResponse,
  ),
});
export type TransportQuoteApi = InstanceType<typeof TransportQuoteApi>;
