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
    if (!lot) return undefined;
    // Without its sale a lot can't be bid on. The date of a timed one that is over says nothing about the sale.
    const saleInfo = datedBy(lot.saleInfo, { date: lot.date || undefined });
    return datedBy(lot, saleInfo).rebuild({ saleInfo });
  },
  { cachedFor: 300_000 },
);
