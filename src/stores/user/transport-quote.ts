/*
 * Gives the price of sending one lot to the signed-in user. The public provider settles who the
 * user is and where they live, then hands over to a cached provider that asks the house and parses
 * its text into a number.
 */
import { GetTransportQuoteRequest } from '#backend/api/transport';
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { isAuthenticatedProvider, userDetailsProvider } from '#backend/session';
import { UserExtension } from '#domain/user';
import { isPassing } from '#platform/http';
import { type AsyncValue, asyncFamily, dataOf } from '#state/async';
import { family } from '#state/provider';

const day = 24 * 3600 * 1000;

/**
 * The key of a cached price. The address is not sent with the request; it is here so that a new
 * address leads to a new quote.
 */
interface Transport {
  lotId: number;
  to: ReturnType<typeof UserExtension.deliveryAddress>;
}

const priceProvider = asyncFamily(
  async (ref, { lotId }: Transport) => {
    const api = await ref.read(authenticatedApisProvider).transporterQuoteApi;
    const body = GetTransportQuoteRequest.build({ lotsIds: [lotId] });
    const { data } = await api.transportQuoteTpkgPost({ body });
    return priceFrom(data?.taxIncludedPrice);
  },
  { cachedFor: day, retryAfter: isPassing },
);

/** What it costs to send a lot to the user, in euros with taxes; nothing for guests. */
export const lotTpkPriceProvider = family((ref, lotId: number): AsyncValue<number | undefined> => {
  if (!ref.watch(isAuthenticatedProvider)) return { kind: 'data', value: undefined, isLoading: false };
  const details = ref.watch(userDetailsProvider);
  // Only loading details are held back above; after a failed read of them the quote is still
  // requested.
  if (details.kind === 'loading') return details;
  // The house goes by the address that it has.
  return ref.watch(priceProvider({ lotId, to: UserExtension.deliveryAddress(dataOf(details)) }));
});

/** The house writes "1 234,50". */
export function priceFrom(text: string | undefined): number {
  // Spaces go and commas become points, so a text with two separators fails the pattern below and
  // throws.
  const digits = text?.replace(/\s/g, '').replaceAll(',', '.');
  if (!digits || !/^-?\d+(\.\d+)?$/.test(digits)) throw new TypeError(`No price: ${text}`);
  return Number(digits);
}
