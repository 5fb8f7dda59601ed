import { GetTransportQuoteRequest } from '#backend/api/transport';
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { authUserIdProvider, isAuthenticatedProvider } from '#backend/session';
import { asyncFamily } from '#state/async';

/** What it costs to send a lot to the user, in euros with taxes. Whoever changes their address invalidates it. */
export const lotTpkPriceProvider = asyncFamily(
  async (ref, lotId: number) => {
    ref.watch(authUserIdProvider);
    if (!ref.watch(isAuthenticatedProvider)) return undefined;
    const api = await ref.read(authenticatedApisProvider).transporterQuoteApi;
    const body = GetTransportQuoteRequest.build({ lotsIds: [lotId] });
    const { data } = await api.transportQuoteTpkgPost({ body });
    return priceFrom(data?.taxIncludedPrice);
  },
  { keepAlive: true },
);

/** The house writes "1 234,50". */
export function priceFrom(text: string | undefined): number {
  const digits = text?.replace(/\s/g, '').replaceAll(',', '.');
  if (!digits || !/^-?\d+(\.\d+)?$/.test(digits)) throw new TypeError(`No price: ${text}`);
  return Number(digits);
}
