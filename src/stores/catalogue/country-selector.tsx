import { useTexts } from '#l10n/s';
import { spokenLanguage } from '#platform/languages';
import { dataOf } from '#state/async';
import { useWatch } from '#state/react';
import { VantorelSelectorInput } from '#theme/controls/selector-input';
import { countryListFutureProvider } from './countries';

interface Props {
  /** The house's number of the country, as records of people hold it. */
  value: string | undefined;
  onChanged: (value: string) => void;
}

/** The country of an address; nothing until the list is there. */
export function CountrySelector({ value, onChanged }: Props) {
  const s = useTexts();
  const list = dataOf(useWatch(countryListFutureProvider));
  if (!list) return null;
  const isFrench = spokenLanguage() === 'fr';
  const names = list.countries.map(({ id, nom, nom_en }) => [isFrench ? nom : nom_en, String(id)] as const);
  const items = new Map(names.sort(([one], [other]) => (one < other ? -1 : 1)));
  return <VantorelSelectorInput hint={s.country} items={items} initialValue={value} onChanged={onChanged} />;
}
