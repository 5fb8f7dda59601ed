/*
 * Turns the breakdowns that come with a list into labelled choices, and puts the user's selection
 * into the same words. Each kind of breakdown has a function of its own that drops what can't be
 * named or numbered and counts missing hits as zero. labelledFilters joins them: it watches the
 * language, the category table and the country names, so a change in one of these labels
 * everything again without a new request for the list.
 */
import type { Auctioneer, DateInterval, HeadCategory, LabelledProps } from '#backend/api/facet';
import { shortApiLangProvider } from '#configuration/configuration';
import type { Ref } from '#state/provider';
import { Choice } from '#theme/filters/choice';
import { equals } from '#values/equality';
import { categoriesMapProvider } from './categories';
import type { Category } from './category-tables';
import { countryMapProvider } from './countries';
import {
  type AvailableFiltersState,
  CategoryFilter,
  DateRangeFilter,
  type FiltersState,
  type ListFilters,
  LocationFilter,
  OperatorFilter,
  PropsFilter,
  type SelectedFiltersState,
} from './lot-filters';

/**
 * The whole breakdown may be absent and a single entry may be null, so readers have to allow for
 * both.
 */
type Breakdown<T> = ReadonlyMap<string, T | null> | undefined;

/**
 * The whole key has to be digits with an optional sign: "-1" gives -1, while "12a" and "" give
 * undefined. Number alone would turn "" into 0.
 */
const toId = (key: string): number | undefined => (/^[+-]?\d+$/.test(key) ? Number(key) : undefined);

/** By code unit: capitals first, accented letters last. */
const byText = (a: string, b: string) => (a < b ? -1 : a > b ? 1 : 0);

/**
 * Sorts a copy, as sort works in place and the choices passed in are readonly.
 */
export const sortedByLabel = (choices: readonly Choice<CategoryFilter>[]) =>
  [...choices].sort((a, b) => byText(a.value.label, b.value.label));

export function fromCategories(
  breakdown: Breakdown<HeadCategory>,
  language: string,
  categories: ReadonlyMap<number, Category>,
): Choice<CategoryFilter>[] {
  return [...(breakdown ?? [])].flatMap(([key, entry]) => {
    const id = toId(key);
    if (id === undefined) return [];
    // A category that the table lacks, or lacks in this language, is named by its key, such as
    // category.99999. An empty name in the table is not replaced, and the next check drops that
    // category with its children.
    const name = categories.get(id)?.names[language] ?? `category.${key}`;
    if (!name) return [];
    // Every inner level is sorted here; the outermost keeps the house's order until the caller
    // sorts it.
    const children = sortedByLabel(fromCategories(entry?.categories, language, categories));
    return [new Choice(new CategoryFilter(id, name, entry?.hits ?? 0), children)];
  });
}

export function fromDates(intervals: readonly DateInterval[] | undefined): Choice<DateRangeFilter>[] {
  // Compared with undefined, not by truthiness, so that an end at second 0 still counts.
  return (intervals ?? []).flatMap(({ interval, hits }) =>
    interval?.from === undefined || interval.to === undefined
      ? []
      : [new Choice(new DateRangeFilter(interval.from, interval.to, hits ?? 0))],
  );
}

/** The house's own places go by these numbers where others have their country's. */
const specialLocations: ReadonlyMap<string, number> = new Map([
  ['HOTEL-BRISEL', -1],
  ['CITY-CENTRE', -2],
  ['ANNEX-EAST', -3],
  ['EXPO-CENTRE-SOUTH', 4],
]);

export function fromSpecialLocation(breakdown: Breakdown<number>): Choice<LocationFilter>[] {
  return [...(breakdown ?? [])].flatMap(([key, count]) => {
    const id = specialLocations.get(key.toUpperCase());
    const label = key.replaceAll('HOTEL-BRISEL', 'HÔTEL BRISEL');
    return id === undefined ? [] : [new Choice(new LocationFilter(id, label, count ?? 0))];
  });
}

export function fromCountry(
  breakdown: Breakdown<number>,
  names: ReadonlyMap<number, string>,
): Choice<LocationFilter>[] {
  return [...(breakdown ?? [])].flatMap(([key, count]) => {
    // A key that is no number becomes 0, and so is shown only if the names have an entry for 0.
    const id = toId(key) ?? 0;
    const name = names.get(id);
    return name ? [new Choice(new LocationFilter(id, name, count ?? 0))] : [];
  });
}

/** The house's own places, then the countries with most hits first. */
export function locationsFrom(
  special: Breakdown<number>,
  countries: Breakdown<number>,
  names: ReadonlyMap<number, string> | undefined,
): Choice<LocationFilter>[] {
  // Until the country names have arrived only the house's own places are offered.
  const named = names ? fromCountry(countries, names) : [];
  return [...fromSpecialLocation(special), ...named.sort((a, b) => b.value.count - a.value.count)];
}

export function fromOperators(breakdown: Breakdown<Auctioneer>): Choice<OperatorFilter>[] {
  // An entry without a name sorts as an empty text and is dropped in the step after.
  return [...(breakdown ?? [])]
    .sort(([, a], [, b]) => byText(a?.name ?? '', b?.name ?? ''))
    .flatMap(([key, entry]) =>
      entry?.name ? [new Choice(new OperatorFilter(toId(key) ?? 0, entry.name, entry.hits ?? 0))] : [],
    );
}

export function fromProps(
  breakdown: readonly LabelledProps[] | undefined,
): ReadonlyMap<number, Choice<PropsFilter>[]> {
  const choices = new Map<number, Choice<PropsFilter>[]>();
  for (const { id, label, values } of breakdown ?? []) {
    if (!id || label === undefined || !values?.length) continue;
    const added = values.map((value) => new Choice(new PropsFilter(id, label, value)));
    // A property can come in several entries. Their values are appended: 2 with value 1 and later
    // 2 with value 2 give one list of both.
    choices.set(id, [...(choices.get(id) ?? []), ...added]);
  }
  return choices;
}

/** What a list is and can be filtered by, in the user's language. */
export function labelledFilters(ref: Ref, { selected, offer }: ListFilters): FiltersState {
  // Before the first answer there is nothing to label, so neither language nor names are watched
  // yet.
  if (!offer) return { selected };
  const { breakdowns, totalResults } = offer;
  const language = ref.watch(shortApiLangProvider);
  const available = {
    totalResults,
    minMaxEstimation: false,
    orderBy: [],
    dates: fromDates(breakdowns?.dates),
    locations: locationsFrom(breakdowns?.specialLocation, breakdowns?.country, ref.watch(countryMapProvider)),
    categories: sortedByLabel(fromCategories(breakdowns?.cat, language, ref.watch(categoriesMapProvider))),
    operators: fromOperators(breakdowns?.auctioneer),
    props: fromProps(breakdowns?.props),
  };
  return { selected: inWordsOf(available, selected), available };
}

/** What is no longer offered keeps the words that it was chosen by. */
function inWordsOf(available: AvailableFiltersState, selected: SelectedFiltersState): SelectedFiltersState {
  // The filters' own equality ignores label and count, so the match can bring a new name and new
  // hits for the same thing.
  const find = <T>(choices: readonly Choice<T>[], chosen: T): T =>
    choices.flatMap(({ descendents }) => descendents).find(({ value }) => equals(value, chosen))?.value ??
    chosen;
  const { categories, location, operator, props } = selected;
  // The date has no label to renew and passes through as it is.
  return {
    ...selected,
    categories: categories.map((one) => find(available.categories, one)),
    location: location && find(available.locations, location),
    operator: operator && find(available.operators, operator),
    props: props && new Map([...props].map(([id, one]) => [id, find(available.props.get(id) ?? [], one)])),
  };
}
