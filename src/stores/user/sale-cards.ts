import { unauthenticatedSaleApiProvider } from '#backend/anonymous-repository';
import type { DozLotCard } from '#backend/api/lot';
import type { DozSaleCard } from '#backend/api/sale';
import { shortApiLangProvider } from '#configuration/configuration';
import type { Ref } from '#state/provider';

/** Many hundred ids make an address that servers refuse. */
const mostIds = 400;

/** The cards of the sales that are meant, as one answer of the house orders them; several are joined by date. */
export async function loadSaleCards(
  ref: Ref,
  lang: string,
  meant: readonly { readonly saleId?: number }[],
): Promise<readonly DozSaleCard[]> {
  const api = await ref.read(unauthenticatedSaleApiProvider.future);
  const ids = [...new Set(meant.flatMap(({ saleId }) => saleId ?? []))];
  const requests = [];
  do requests.push(api.getSaleCards({ lang, saleIds: ids.splice(0, mostIds) }));
  while (ids.length > 0);
  const answers = (await Promise.all(requests)).map(({ data }) => data?.sales ?? []);
  if (answers.length === 1) return answers[0]!;
  return answers.flat().sort((a, b) => (a.date ?? 0) - (b.date ?? 0));
}

/** Those of the lots' sales, again whenever the language changes. */
export async function saleCardsFor(ref: Ref, lots: readonly DozLotCard[]): Promise<readonly DozSaleCard[]> {
  const lang = ref.watch(shortApiLangProvider);
  return lots.length === 0 ? [] : loadSaleCards(ref, lang, lots);
}
