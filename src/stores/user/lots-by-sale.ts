import { unauthenticatedSaleApiProvider } from '#backend/anonymous-repository';
import type { DozLotCard } from '#backend/api/lot';
import type { DozSaleCard } from '#backend/api/sale';
import { shortApiLangProvider } from '#configuration/configuration';
import type { Ref } from '#state/provider';

/** One section of the user's lots. */
export interface LotsBySale {
  readonly saleId: number;
  readonly sale?: DozSaleCard;
  readonly lots: readonly DozLotCard[];
}

/** The cards of these sales, in the house's order. */
export async function saleCardsFor(ref: Ref, saleIds: readonly number[]): Promise<readonly DozSaleCard[]> {
  const lang = ref.watch(shortApiLangProvider);
  if (saleIds.length === 0) return [];
  const api = await ref.read(unauthenticatedSaleApiProvider.future);
  return (await api.getSaleCards({ lang, saleIds })).data?.sales ?? [];
}
