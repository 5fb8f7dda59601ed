/*
 * Binds the payment back end's endpoints to typed methods. The posts send the caller's headers and
 * get the long timeout, while the two reads go without either.
 */
import { text } from '#values/type';
import { paymentApi } from '../backends';
import { call, callerHeaders } from '../operations';
import { AliasRequest, AliasResponse } from './alias';
import { PaymentRequest, PaymentResponse, PaymentStatus } from './payment';
import { TokenizationResponse } from './session';

/** A charge can take long; one that is shown as failed would be paid again. */
const charging = 60_000;

/**
 * A new call that moves money needs `receiveTimeout` as well, or it falls back to the client's own
 * limit. The reads take `platform` as free text; the bodies restrict it to the listed platforms.
 */
export const PaymentApi = paymentApi({
  coveragePost: call('POST /coverage', { body: PaymentRequest, headers: callerHeaders }, PaymentResponse, {
    receiveTimeout: charging,
  }),
  aliasPost: call('POST /alias', { body: AliasRequest, headers: callerHeaders }, AliasResponse, {
    receiveTimeout: charging,
  }),
  tokenizeGet: call('GET /tokenize', { pspid: text, platform: text, locale: text }, TokenizationResponse),
  depositPost: call('POST /deposit', { body: PaymentRequest, headers: callerHeaders }, PaymentResponse, {
    receiveTimeout: charging,
  }),
  statusGet: call('GET /status', { paymentId: text, platform: text }, PaymentStatus),
});
export type PaymentApi = InstanceType<typeof PaymentApi>;
