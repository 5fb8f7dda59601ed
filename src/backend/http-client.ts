/*
 * Builds the HTTP clients of the three back ends, keeps their Authorization header up to date and
 * reports their traffic to the error monitor. clientsOf makes the set that
 * AuthenticatedApisRepository uses, which later changes the token through
 * updateAuthorizationHeaderForClient. The interceptor is not attached here: whoever wants a client
 * monitored adds it to that client's interceptors.
 */
import type { Configuration } from '#configuration/configuration';
import { HttpClient, type HttpFailure, type HttpResponse, type Interceptor } from '#platform/http';
import { type ErrorMonitoringService, errorMonitoringServiceProvider } from '#services/monitoring';
import { provider } from '#state/provider';

interface ClientOptions {
  baseUrl: string;
  /**
   * Left out, the client starts without an Authorization header.
   */
  accessToken?: string | undefined;
  userAgent: string;
  apiKey?: string | undefined;
}

/** The client of one back end. */
export function createHttpClientCustomTimeout(options: ClientOptions): HttpClient {
  const client = new HttpClient({
    baseUrl: options.baseUrl,
    headers: { 'User-Agent': options.userAgent },
    connectTimeout: 10_000,
    receiveTimeout: 5_000,
  });
  updateAuthorizationHeaderForClient(client, options.accessToken);
  // The key has a header of its own, so it can travel beside the user's token and stays when the
  // token changes.
  if (options.apiKey !== undefined) client.headers.set('Authorization-Api', options.apiKey);
  return client;
}

/** One client for each back end. Only the main one gets the app's key. */
export function clientsOf(configuration: Configuration, userAgent: string) {
  const { apiBaseUrl, apiOnlineBaseUrl, apiPaymentBaseUrl, authorizationApiKey } = configuration;
  // AuthenticatedApisRepository picks its clients by these property names.
  return {
    main: createHttpClientCustomTimeout({ baseUrl: apiBaseUrl, userAgent, apiKey: authorizationApiKey }),
    online: createHttpClientCustomTimeout({ baseUrl: apiOnlineBaseUrl, userAgent }),
    payment: createHttpClientCustomTimeout({ baseUrl: apiPaymentBaseUrl, userAgent }),
  };
}

/**
 * A token "abc" gives "Bearer abc", replacing the value before; undefined removes the header
 * altogether. The renewal in AuthenticatedApisRepository strips the same prefix to get the token
 * back, so both must change together.
 */
export function updateAuthorizationHeaderForClient(client: HttpClient, accessToken: string | undefined) {
  if (accessToken === undefined) client.headers.delete('Authorization');
  else client.headers.set('Authorization', `Bearer ${accessToken}`);
}

/** Leaves a trace of every exchange in the error monitor, and reports what failed unexpectedly. */
export class ErrorMonitoringInterceptor implements Interceptor {
  constructor(private readonly monitoring: ErrorMonitoringService) {}

  onResponse(response: HttpResponse): HttpResponse {
    const { url, method } = response.request;
    this.monitoring.addBreadcrumb({
      category: 'http',
      type: 'http',
      data: { url, method, status_code: response.statusCode ?? null },
    });
    return response;
  }

  /**
   * Reports each failure it is given, whatever its status, and returns it so that the caller still
   * sees it. The trace is left first, so the failed exchange is already recorded when the report
   * is made. "NA" marks a failure without a response, and an empty message is left out.
   */
  onError(failure: HttpFailure): HttpFailure {
    const { url, method } = failure.request;
    this.monitoring.addBreadcrumb({
      category: 'http',
      type: 'http',
      data: { url, method, status_code: failure.response?.statusCode ?? 'NA' },
      message: failure.message || undefined,
    });
    this.monitoring.captureException(failure, { stackTrace: failure.stack });
    return failure;
  }
}

export const errorMonitoringInterceptorProvider = provider(
  (ref) => new ErrorMonitoringInterceptor(ref.watch(errorMonitoringServiceProvider)),
  { keepAlive: true },
);
