import { S } from '#l10n/s';
import { useWatch } from '#state/react';
import type { AvailableFiltersState, SelectedFiltersState } from '#stores/lot-filters';
import type { Choice } from '#theme/choice';
import { ChoiceFilter } from '#theme/choice-filter';
import { FilterCountTile, FilterMenuTile, type FilterOwner } from './filter-menu-tile';

export interface SingleChoice<T> {
  title: string;
  /** What the tile says while nothing is selected. */
  none: string;
  choices: (available: AvailableFiltersState) => readonly Choice<T>[] | undefined;
  selected: (selection: SelectedFiltersState) => T | undefined;
  select: (selection: SelectedFiltersState, value: T | undefined) => SelectedFiltersState;
  labelOf: (value: T) => string;
  countOf?: (value: T) => number;
  isSearchable?: boolean;
  searchHintText?: string;
}

/** A kind of filter of which one value at most can be selected. */
export function SingleChoiceTile<T>(props: SingleChoice<T> & FilterOwner) {
  const selection = useWatch(props.filtersProvider, ({ selected }) => selected);
  const value = props.selected(selection);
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
  const s = S.of();
  const { selected, available } = useWatch(props.filtersProvider);
  return (
    <ChoiceFilter.single
      title={title}
      resetLabel={s.filtersReset}
      choices={(available && props.choices(available)) ?? []}
      labelOf={labelOf}
      tileBuilder={(value) => <FilterCountTile label={labelOf(value)} count={countOf?.(value)} />}
      isSearchable={isSearchable}
      searchHintText={searchHintText}
      selectedValue={props.selected(selected)}
      onChanged={(value) => props.onSelected(props.select(selected, value))}
    />
  );
}
