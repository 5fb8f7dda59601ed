import { configurationProvider, userAgentProvider } from '#configuration/configuration';
import type { HttpClient } from '#platform/http';
import { asyncProvider } from '#state/async';
import { LotAppApi } from './api/lot-app-api';
import { clientsOf, errorMonitoringInterceptorProvider } from './http-client';

/** The clients that read for anybody, signed in or not. */
export interface ApiRepository {
  readonly apiClient: HttpClient;
  readonly apiOnlineCLient: HttpClient;
  readonly apiPaymentClient: HttpClient;
}

const apiRepositoryProvider = asyncProvider<ApiRepository>(
  async (ref) => {
    const configuration = ref.watch(configurationProvider);
    const interceptor = ref.watch(errorMonitoringInterceptorProvider);
    const clients = clientsOf(configuration, await ref.watch(userAgentProvider.future));
    for (const client of Object.values(clients)) client.interceptors.push(interceptor);
    return { apiClient: clients.main, apiOnlineCLient: clients.online, apiPaymentClient: clients.payment };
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
