import { configurationProvider } from '#configuration/configuration';
import { asyncProvider, dataOf } from '#state/async';
import { family, provider } from '#state/provider';

export const countryListFutureProvider = asyncProvider(
  async () => (await import('./countries.json')).default,
  {
    keepAlive: true,
  },
);

/** The countries' names by the numbers that the house has for them; absent until the list is there. */
export const countryMapProvider = provider<ReadonlyMap<number, string> | undefined>(
  (ref) => {
    const list = dataOf(ref.watch(countryListFutureProvider));
    const isFrench = ref.watch(configurationProvider).apiLang === 'fr_FR';
    return list && new Map(list.countries.map(({ id, nom, nom_en }) => [id, isFrench ? nom : nom_en]));
  },
  { keepAlive: true },
);

/** The name for a country's number as records of people hold it. */
export const countryLabelProvider = family((ref, id: string) =>
  /^\d+$/.test(id) ? ref.watch(countryMapProvider)?.get(Number(id)) : undefined,
);
