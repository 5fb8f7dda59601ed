import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { authUserIdProvider } from '#backend/session';
import { shortApiLangProvider } from '#configuration/configuration';
import { asyncProvider } from '#state/async';

/** The open lots that the user has bid on or left an order for. */
export const getBiddedLotsProvider = asyncProvider(
  async (ref) => {
    const lang = ref.watch(shortApiLangProvider);
    const api = await ref.watch(authenticatedApisProvider).bidsApi;
    return (await api.getBiddedLots({ lang })).data?.lots ?? [];
  },
  { keepAlive: true, owner: authUserIdProvider },
);
