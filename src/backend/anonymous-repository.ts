/*
 * Builds the HTTP clients from the configuration and the user agent, gives them the error
 * monitoring interceptor and shares them as one repository. The API providers wait for that
 * repository and wrap its main client, each in its own API class.
 */
import { configurationProvider, userAgentProvider } from '#configuration/configuration';
import type { HttpClient } from '#platform/http';
import { asyncProvider } from '#state/async';
import { HotelApi } from './api/hotel-api';
import { LiveAppApi } from './api/live-app-api';
import { LotAppApi } from './api/lot-app-api';
import { MiscApi } from './api/misc-api';
import { SaleAppApi } from './api/sale-app-api';
import { SearchApi } from './api/search-api';
import { StatsAppApi } from './api/stats-app-api';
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
    // Walking the values reaches main, online and payment alike, and would reach a client added
    // later. It happens before the return, so nobody gets a client from here without the
    // interceptor.
    for (const client of Object.values(clients)) client.interceptors.push(interceptor);
    return { apiClient: clients.main, apiOnlineCLient: clients.online, apiPaymentClient: clients.payment };
  },
  { keepAlive: true },
);

/**
 * Takes the class, not an instance: it is constructed only once the repository is there. If
 * building the clients fails, the awaiting API provider fails with it.
 */
const apiProvider = <Api>(Api: new (client: HttpClient) => Api) =>
  asyncProvider(async (ref) => new Api((await ref.watch(apiRepositoryProvider.future)).apiClient), {
    keepAlive: true,
  });

export const unauthenticatedLotApiProvider = apiProvider(LotAppApi);
export const unauthenticatedSaleApiProvider = apiProvider(SaleAppApi);
export const unauthenticatedLiveApiProvider = apiProvider(LiveAppApi);
export const unauthenticatedHotelApiProvider = apiProvider(HotelApi);
export const searchApiProvider = apiProvider(SearchApi);
export const unauthenticatedMiscApiProvider = apiProvider(MiscApi);
export const unauthenticatedStatApiProvider = apiProvider(StatsAppApi);
