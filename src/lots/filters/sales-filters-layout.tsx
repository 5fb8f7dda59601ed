/*
 * Lays out the filters page as a column of tiles, with a reset in the bar and a closing button
 * that tells the number of results. The tiles defined here are settings for SingleChoiceTile:
 * where the choices are, which value is selected and how a pick becomes a new selection. That
 * selection goes as a whole to onSelected, and the page is drawn again from filtersProvider, which
 * it only reads.
 */
import { Flavor, flavorProvider } from '#configuration/configuration';
import { toLabel } from '#l10n/dates';
import { type S, useTexts } from '#l10n/s';
import { useLayer, useNavigator } from '#navigation/react';
import { useWatch } from '#state/react';
import { type DateRangeFilter, emptySelection, type OrderByFilter } from '#stores/catalogue/lot-filters';
import { VantorelDivider } from '#theme/basics/divider';
import { VantorelButton } from '#theme/controls/button';
import { Choice } from '#theme/filters/choice';
import { FilterResetButton } from '#theme/filters/filter-reset-button';
import { VantorelAppBar } from '#theme/pages/app-bar';
import { PageFrame } from '#theme/pages/page-frame';
import { CategoriesFilterMenuTile } from './categories-filter-menu-tile';
import { MinMaxEstimationFilterMenuTile } from './estimation-filter-menu-tile';
import type { FilterOwner } from './filter-menu-tile';
import styles from './filters.module.css';
import { SingleChoiceTile } from './single-choice-tile';

interface Props extends FilterOwner {
  /**
   * Allows the tile, but doesn't force it: CategoriesFilterMenuTile still hides itself with
   * nothing offered and nothing selected.
   */
  showCategories: boolean;
  showDates: boolean;
}

/** The page that filters a list. Each pick holds at once; the list behind follows while the page is open. */
export function SalesFiltersLayout({ showCategories, showDates, ...owner }: Props) {
  const s = useTexts();
  const navigator = useNavigator();
  // The layer of this page, which the button at the bottom closes. It applies nothing, as the
  // picks have been passed on before.
  const { id } = useLayer();
  const available = useWatch(owner.filtersProvider, (filters) => filters.available);
  const selectedProps = useWatch(owner.filtersProvider, ({ selected }) => selected.props);
  // Without the available filters not even the app bar is drawn. The hooks have to stay above this
  // line.
  if (!available) return null;
  // Joins offered and selected properties, so that a selected one keeps its tile when it is no
  // longer offered. A Map keeps the first position of a key and its last label: 7 and 9 offered
  // with 9 and 12 selected gives tiles 7, 9, 12, where 9 has the label from the selection. An
  // offered property needs at least one choice, since its label is read from the first.
  const properties = new Map([
    ...[...available.props].map(([property, [first]]) => [property, first!.value.label] as const),
    ...[...(selectedProps ?? [])].map(([property, { label }]) => [property, label] as const),
  ]);
  return (
    <PageFrame
      bar={
        <VantorelAppBar
          title={s.filtersTitle}
          action={<FilterResetButton label={s.filtersReset} onTap={() => owner.onSelected(emptySelection)} />}
        />
      }
    >
      <div className={styles.tiles}>
        {available.orderBy.length > 0 && (
          <>
            <OrderByFilterMenuTile {...owner} />
            <VantorelDivider />
          </>
        )}
        {showDates && <DatesFilterMenuTile {...owner} />}
        {available.minMaxEstimation && <MinMaxEstimationFilterMenuTile {...owner} />}
        <LocationFilterMenuTile {...owner} />
        {showCategories && <CategoriesFilterMenuTile {...owner} />}
        <OperatorsFilterMenuTile {...owner} />
        {[...properties].map(([property, label]) => (
          <PropsFilterMenuTile key={property} {...owner} property={property} label={label} />
        ))}
      </div>
      <div className={styles.action}>
        <VantorelButton
          type="primary"
          size="expanded"
          label={s.filtersShowResults(available.totalResults)}
          onTap={() => navigator.close(id)}
        />
      </div>
    </PageFrame>
  );
}

/**
 * There is no default case, so under strict null checks an ordering added to OrderByFilter does
 * not compile until it has a text here.
 */
function formatOrdering(order: OrderByFilter, s: S): string {
  switch (order) {
    case 'score':
      return s.filtersOrderByScore;
    case 'dateIncreasing':
      return s.filtersOrderByDateIncreasing;
    case 'dateDecreasing':
      return s.filtersOrderByDateDecreasing;
    case 'estimationIncreasing':
      return s.filtersOrderByEstimationIncreasing;
    case 'estimationDecreasing':
      return s.filtersOrderByEstimationDecreasing;
    case 'lotNumberIncreasing':
      return s.filtersOrderByLotNumber;
  }
}

/**
 * Unlike the tiles below, this one never stores undefined: when the choice is taken back, the
 * selection is returned as it was, with the ordering it had.
 */
function OrderByFilterMenuTile(owner: FilterOwner) {
  const s = useTexts();
  return (
    <SingleChoiceTile
      {...owner}
      title={s.filtersOrderByTitle}
      none={s.filtersOrderByScore}
      choices={({ orderBy }) => orderBy.map((order) => new Choice(order))}
      selected={({ orderBy }) => orderBy}
      select={(selection, orderBy) => (orderBy ? { ...selection, orderBy } : selection)}
      labelOf={(order) => formatOrdering(order, s)}
    />
  );
}

function DatesFilterMenuTile(owner: FilterOwner) {
  const s = useTexts();
  // The label is made from the day alone, while the whole DateRangeFilter goes into the selection.
  const labelOf = ({ day }: DateRangeFilter) =>
    toLabel(day, s, { relative: true, withDayName: true, withYear: true });
  return (
    <SingleChoiceTile
      {...owner}
      title={s.filtersDatesTitle}
      none={s.filtersDatesDefault}
      choices={({ dates }) => dates}
      selected={({ date }) => date}
      select={(selection, date) => ({ ...selection, date })}
      labelOf={labelOf}
      countOf={({ count }) => count}
      searchHintText={s.filtersDatesHintSearch}
    />
  );
}

/**
 * Taking the choice back stores undefined as the location, which SingleChoiceTile reads as nothing
 * selected. Dates and operators work the same way.
 */
function LocationFilterMenuTile(owner: FilterOwner) {
  const s = useTexts();
  return (
    <SingleChoiceTile
      {...owner}
      title={s.filtersLocationTitle}
      none={s.filtersLocationDefault}
      choices={({ locations }) => locations}
      selected={({ location }) => location}
      select={(selection, location) => ({ ...selection, location })}
      labelOf={({ label }) => label}
      countOf={({ count }) => count}
      searchHintText={s.filtersLocationSearchHint}
    />
  );
}

function OperatorsFilterMenuTile(owner: FilterOwner) {
  const s = useTexts();
  // Changes just the title and the search hint; the choices and the selected field are the same in
  // each flavor.
  const hasSellers = useWatch(flavorProvider) === Flavor.corvaletLive;
  return (
    <SingleChoiceTile
      {...owner}
      title={hasSellers ? s.filtersOperatorAndSellerTitle : s.filtersOperatorTitle}
      none={s.filtersOperatorDefault}
      choices={({ operators }) => operators}
      selected={({ operator }) => operator}
      select={(selection, operator) => ({ ...selection, operator })}
      labelOf={({ label }) => label}
      countOf={({ count }) => count}
      isSearchable
      searchHintText={hasSellers ? s.filtersCategoryOperatorSellerHint : s.filtersCategoryOperatorHint}
    />
  );
}

interface Property {
  /**
   * The key of the property in both maps, the one of offered choices and the one of selected
   * values.
   */
  property: number;
  label: string;
}

/**
 * Serves one property. The values of all properties share the props field of the selection, so a
 * pick here has to leave the other entries in place.
 */
function PropsFilterMenuTile({ property, label, ...owner }: Property & FilterOwner) {
  const s = useTexts();
  return (
    <SingleChoiceTile
      {...owner}
      title={label}
      none={s.filterPropsDefault}
      choices={({ props }) => props.get(property)}
      selected={({ props }) => props?.get(property)}
      select={(selection, value) => {
        // A copy, because the map belongs to the current selection and would otherwise change
        // before onSelected is called. Without selected properties it starts empty, as new
        // Map(undefined) does.
        const props = new Map(selection.props);
        if (value) props.set(property, value);
        else props.delete(property);
        // An empty map is stored as undefined. With values for 7 and 9, taking back 7 leaves a map
        // with 9; taking back 9 as well leaves no map.
        return { ...selection, props: props.size > 0 ? props : undefined };
      }}
      labelOf={({ value }) => value.label ?? ''}
      countOf={({ value }) => value.hits ?? 0}
      isSearchable={false}
    />
  );
}
