import { configurationProvider, userAgentProvider } from '#configuration/configuration';
import type { HttpClient, Interceptor } from '#platform/http';
import { asyncProvider } from '#state/async';
import { createHttpClientCustomTimeout, errorMonitoringInterceptorProvider } from './http-client';

/** The clients that read for anybody, signed in or not. */
export interface ApiRepository {
  readonly apiClient: HttpClient;
  readonly apiOnlineCLient: HttpClient;
  readonly apiPaymentClient: HttpClient;
}

export const apiRepositoryProvider = asyncProvider<ApiRepository>(
  async (ref) => {
    const configuration = ref.watch(configurationProvider);
    const interceptor: Interceptor = ref.watch(errorMonitoringInterceptorProvider);
    const userAgent = await ref.watch(userAgentProvider.future);
    const client = (baseUrl: string, apiKey?: string) => {
      const created = createHttpClientCustomTimeout({ baseUrl, userAgent, apiKey });
      created.interceptors.push(interceptor);
      return created;
    };
    return {
      apiClient: client(configuration.apiBaseUrl, configuration.authorizationApiKey),
      apiOnlineCLient: client(configuration.apiOnlineBaseUrl),
      apiPaymentClient: client(configuration.apiPaymentBaseUrl),
    };
  },
  { keepAlive: true },
);

/** An API comes with its models, so it loads when it is first needed. */
const apiProvider = <Api>(load: () => Promise<new (client: HttpClient) => Api>) =>
  asyncProvider(
    async (ref) => {
      const [{ apiClient }, Api] = await Promise.all([ref.watch(apiRepositoryProvider.future), load()]);
      return new Api(apiClient);
    },
    { keepAlive: true },
  );

export const unauthenticatedLotApiProvider = apiProvider(
  async () => (await import('./api/lot-app-api')).LotAppApi,
);
