import { useTexts } from '#l10n/s';
import { spokenLanguage } from '#platform/languages';
import { CodeNotLoaded } from '#platform/on-demand';
import { dataOf } from '#state/async';
import { useContainer, useWatch } from '#state/react';
import { MissingCode } from '#theme/basics/missing-code';
import { VantorelSelectorInput } from '#theme/controls/selector-input';
import { countryListFutureProvider } from './countries';

interface Props {
  /** The house's number of the country, as records of people hold it. */
  value: string | undefined;
  onChanged: (value: string) => void;
}

/** The country of an address, which can't do without it: a list that did not arrive can be asked for again. */
export function CountrySelector({ value, onChanged }: Props) {
  const s = useTexts();
  const container = useContainer();
  const countries = useWatch(countryListFutureProvider);
  const list = dataOf(countries);
  if (!list) {
    const error = countries.kind === 'error' && countries.error;
    if (!(error instanceof CodeNotLoaded)) return null;
    return <MissingCode code={error} onFetched={() => container.invalidate(countryListFutureProvider)} />;
  }
  const isFrench = spokenLanguage() === 'fr';
  const names = list.countries.map(({ id, nom, nom_en }) => [isFrench ? nom : nom_en, String(id)] as const);
  const items = new Map(names.sort(([one], [other]) => (one < other ? -1 : 1)));
  return <VantorelSelectorInput hint={s.country} items={items} initialValue={value} onChanged={onChanged} />;
}
