import { unauthenticatedLotApiProvider } from '#backend/anonymous-repository';
import { shortApiLangProvider } from '#configuration/configuration';
import { asyncFamily } from '#state/async';

/** What the house finds similar to a lot; remembered for ten minutes. */
export const similarLotsProvider = asyncFamily(
  async (ref, id: number) => {
    const lang = ref.watch(shortApiLangProvider);
    const api = await ref.read(unauthenticatedLotApiProvider.future);
    return (await api.similarLots({ id, lang })).data?.lots ?? [];
  },
  { cachedFor: 600_000 },
);
