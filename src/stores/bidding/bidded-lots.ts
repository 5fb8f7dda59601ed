import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { authUserIdProvider } from '#backend/session';
import { shortApiLangProvider } from '#configuration/configuration';
import { asyncProvider, dataOf } from '#state/async';
import { provider } from '#state/provider';
import { loadOnceSettled } from '#state/recent-changes';
import { userBidsNotifierProvider } from './user-bids';

/** Changes with the first bid or order on a lot, but not with each. */
const lotIdsProvider = provider((ref) => {
  const data = dataOf(ref.watch(userBidsNotifierProvider));
  if (!data) return undefined;
  const { live, online } = data.autobids;
  return new Set([...data.bids.keys(), ...live.keys(), ...online.keys()]);
});

/** The open lots that the user has bid on or left an order for. */
export const getBiddedLotsProvider = asyncProvider(
  async (ref) => {
    const lang = ref.watch(shortApiLangProvider);
    const apis = ref.watch(authenticatedApisProvider);
    ref.listen(lotIdsProvider, (_, former) => former && ref.invalidateSelf());
    const askedAt = Date.now();
    const { data } = await (await apis.bidsApi).getBiddedLots({ lang });
    loadOnceSettled(ref, askedAt, ref.read(userBidsNotifierProvider.notifier).settledAt);
    // The house can list one twice.
    return [...new Map(data?.lots?.map((lot) => [lot.id, lot])).values()];
  },
  { keepAlive: true, owner: authUserIdProvider },
);
