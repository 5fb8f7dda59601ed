import { shortApiLangProvider } from '#configuration/configuration';
import { onDemand } from '#platform/on-demand';
import { asyncProvider, dataOf } from '#state/async';
import { family, provider } from '#state/provider';

export const countryListFutureProvider = asyncProvider(
  onDemand(async () => (await import('./countries.json')).default),
  { keepAlive: true, retryAfter: () => true },
);

/** The countries' names by the numbers that the house has for them; absent until the list is there. */
export const countryMapProvider = provider<ReadonlyMap<number, string> | undefined>(
  (ref) => {
    const list = dataOf(ref.watch(countryListFutureProvider));
    const isFrench = ref.watch(shortApiLangProvider) === 'fr';
    return list && new Map(list.countries.map(({ id, nom, nom_en }) => [id, isFrench ? nom : nom_en]));
  },
  { keepAlive: true },
);

/** The name for a country's number as records of people hold it. */
export const countryLabelProvider = family((ref, id: string) =>
  /^\d+$/.test(id) ? ref.watch(countryMapProvider)?.get(Number(id)) : undefined,
);
