import { unauthenticatedLotApiProvider } from '#backend/anonymous-repository';
import { shortApiLangProvider } from '#configuration/configuration';
import { asyncFamily, cacheFor } from '#state/async';

/** What the house finds similar to a lot; remembered for ten minutes. */
export const similarLotsProvider = asyncFamily(async (ref, id: number) => {
  cacheFor(ref, 600_000);
  const lang = ref.watch(shortApiLangProvider);
  const api = await ref.read(unauthenticatedLotApiProvider.future);
  return (await api.similarLots({ id, lang })).data?.lots ?? [];
});
