import { configurationProvider, userAgentProvider } from '#configuration/configuration';
import type { HttpClient, Interceptor } from '#platform/http';
import { asyncProvider } from '#state/async';
import { LotAppApi } from './api/lot-app-api';
import { createHttpClientCustomTimeout, errorMonitoringInterceptorProvider } from './http-client';

/** The clients that read for anybody, signed in or not. */
export interface ApiRepository {
  readonly apiClient: HttpClient;
  readonly apiOnlineCLient: HttpClient;
  readonly apiPaymentClient: HttpClient;
}

const apiRepositoryProvider = asyncProvider<ApiRepository>(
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

/** An API comes with its models. Only that of the first screen is there from the start. */
const apiProvider = <Api>(load: () => Promise<new (client: HttpClient) => Api>) =>
  asyncProvider(
    async (ref) => {
      const [{ apiClient }, Api] = await Promise.all([ref.watch(apiRepositoryProvider.future), load()]);
      return new Api(apiClient);
    },
    { keepAlive: true },
  );

export const unauthenticatedLotApiProvider = apiProvider(async () => LotAppApi);
export const unauthenticatedSaleApiProvider = apiProvider(
  async () => (await import('./api/sale-app-api')).SaleAppApi,
);
export const unauthenticatedLiveApiProvider = apiProvider(
  async () => (await import('./api/live-app-api')).LiveAppApi,
);
export const unauthenticatedHotelApiProvider = apiProvider(
  async () => (await import('./api/hotel-api')).HotelApi,
);
export const searchApiProvider = apiProvider(async () => (await import('./api/search-api')).SearchApi);
export const unauthenticatedMiscApiProvider = apiProvider(
  async () => (await import('./api/misc-api')).MiscApi,
);
export const unauthenticatedStatApiProvider = apiProvider(
  async () => (await import('./api/stats-app-api')).StatsAppApi,
);
