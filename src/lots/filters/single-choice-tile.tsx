/*
 * Turns the description of one filter into a tile and the page behind it. SingleChoiceTile shows
 * the selected value or the text for none; SingleChoicePage lists the choices and passes a pick
 * through select to onSelected. Both watch the provider, since the page has to follow the
 * selection by itself once it is pushed.
 */
import { useTexts } from '#l10n/s';
import { useWatch } from '#state/react';
import type { AvailableFiltersState, SelectedFiltersState } from '#stores/catalogue/lot-filters';
import type { Choice } from '#theme/filters/choice';
import { ChoiceFilter } from '#theme/filters/choice-filter';
import { FilterCountTile, FilterMenuTile, type FilterOwner } from './filter-menu-tile';
import { missingFrom } from './missing-from';

export interface SingleChoice<T> {
  title: string;
  /** What the tile says while nothing is selected. */
  none: string;
  choices: (available: AvailableFiltersState) => readonly Choice<T>[] | undefined;
  selected: (selection: SelectedFiltersState) => T | undefined;
  /**
   * Returns the selection with the value put in, or taken out for undefined. The result is passed
   * on as the whole selection, so the other filters have to be carried over.
   */
  select: (selection: SelectedFiltersState, value: T | undefined) => SelectedFiltersState;
  labelOf: (value: T) => string;
  /**
   * Without it the offered choices show no count, though a selected value that is no longer
   * offered still shows 0.
   */
  countOf?: (value: T) => number;
  isSearchable?: boolean;
  searchHintText?: string;
}

/** A kind of filter of which one value at most can be selected. Not there when there is nothing to select. */
export function SingleChoiceTile<T>(props: SingleChoice<T> & FilterOwner) {
  const { selected, available } = useWatch(props.filtersProvider);
  const value = props.selected(selected);
  // A selected value keeps the tile even with nothing offered. The test is against undefined, so 0
  // or an empty string would count as selected.
  if (value === undefined && !(available && props.choices(available)?.length)) return null;
  return (
    <FilterMenuTile
      title={props.title}
      value={value === undefined ? props.none : props.labelOf(value)}
      page={<SingleChoicePage {...props} />}
    />
  );
}

function SingleChoicePage<T>(props: SingleChoice<T> & FilterOwner) {
  const { title, labelOf, countOf, isSearchable, searchHintText } = props;
  const s = useTexts();
  const { selected, available } = useWatch(props.filtersProvider);
  const value = props.selected(selected);
  const offered = (available && props.choices(available)) ?? [];
  // Holds one entry at most, so looking at missing[0] is enough for the count: a value that is no
  // longer offered shows 0 whatever countOf would say.
  const missing = missingFrom(offered, value === undefined ? [] : [value]);
  return (
    <ChoiceFilter.single
      title={title}
      resetLabel={s.filtersReset}
      choices={[...missing, ...offered]}
      labelOf={labelOf}
      tileBuilder={(one) => (
        <FilterCountTile label={labelOf(one)} count={missing[0]?.value === one ? 0 : countOf?.(one)} />
      )}
      isSearchable={isSearchable}
      searchHintText={searchHintText}
      selectedValue={value}
      onChanged={(picked) => props.onSelected(props.select(selected, picked))}
    />
  );
}
