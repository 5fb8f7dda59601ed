import { unauthenticatedLotApiProvider } from '#backend/anonymous-repository';
import { shortApiLangProvider } from '#configuration/configuration';
import { datedBy } from '#domain/lot';
import { asyncFamily } from '#state/async';

/** A lot with everything that its page shows; remembered for five minutes. */
export const getLotProvider = asyncFamily(
  async (ref, id: number) => {
    const lang = ref.watch(shortApiLangProvider);
    const api = await ref.read(unauthenticatedLotApiProvider.future);
    const lot = (await api.dozVeskoLotIdGet({ id, lang })).data?.lot;
    return lot && datedBy(lot, lot.saleInfo);
  },
  { cachedFor: 300_000 },
);
