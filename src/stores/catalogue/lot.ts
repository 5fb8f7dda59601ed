import { unauthenticatedLotApiProvider } from '#backend/anonymous-repository';
import { shortApiLangProvider } from '#configuration/configuration';
import { asyncFamily } from '#state/async';

/** A lot with everything that its page shows; remembered for five minutes. */
export const getLotProvider = asyncFamily(
  async (ref, id: number) => {
    const lang = ref.watch(shortApiLangProvider);
    const api = await ref.read(unauthenticatedLotApiProvider.future);
    return (await api.dozVeskoLotIdGet({ id, lang })).data?.lot;
  },
  { cachedFor: 300_000 },
);
