/*
 * Lets the user set the calendar's filters and see which are set. A button opens the full choice
 * in a layer of its own, and a row of tiles names the current selection. Both watch the same
 * filter provider and show nothing until it has something available. Changes go to selectFilters
 * of the planning notifier as a whole selection, not as a difference.
 */
import { toLabel } from '#l10n/dates';
import { useTexts } from '#l10n/s';
import { VantorelFilterButton } from '#lots/filters/filter-button';
import { SalesFiltersLayout } from '#lots/filters/sales-filters-layout';
import { useNavigator } from '#navigation/react';
import { useContainer, useWatch } from '#state/react';
import { hasSelectedFilters } from '#stores/catalogue/lot-filters';
import { salesPlanningFilterProvider, salesPlanningProvider } from '#stores/catalogue/sales-planning';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { Tap } from '#theme/basics/tap';
import styles from './filters.module.css';

const { notifier } = salesPlanningProvider;

/** Opens the filters, as soon as the house has said what can be filtered. */
export function FiltersButton() {
  const container = useContainer();
  const navigator = useNavigator();
  const filters = useWatch(salesPlanningFilterProvider);
  if (!filters.available) return null;
  // The notifier is read when a selection is made, not when the layer opens, so the choice goes to
  // the one in use at that time.
  const open = () =>
    void navigator.push(
      <SalesFiltersLayout
        filtersProvider={salesPlanningFilterProvider}
        onSelected={(selection) => container.read(notifier).selectFilters(selection)}
        showCategories
        showDates
      />,
    );
  return <VantorelFilterButton onPressed={open} isActive={hasSelectedFilters(filters)} showLabel={false} />;
}

/** What the calendar is filtered by; each can be taken away by itself. */
export function FiltersList() {
  const s = useTexts();
  const planning = useContainer().read(notifier);
  const filters = useWatch(salesPlanningFilterProvider);
  if (!filters.available || !hasSelectedFilters(filters)) return null;
  const { selected } = filters;
  const { categories, date, location, operator } = selected;
  // Stays undefined without a date, and the tile is then skipped like the others that have no
  // label.
  const day = date && toLabel(date.day, s, { withDayName: true, withYear: true });
  // Each tile carries the selection that is left once it is taken away. With a location and the
  // categories A and B, the cross of A selects the location and B, and the cross of the location
  // selects A and B. Categories are compared with equals, so a category is also recognised in
  // another object.
  const tiles = [
    { label: operator?.label, rest: { ...selected, operator: undefined } },
    { label: day, rest: { ...selected, date: undefined } },
    { label: location?.label, rest: { ...selected, location: undefined } },
    ...categories.map((category) => ({
      label: category.label,
      rest: { ...selected, categories: categories.filter((other) => !other.equals(category)) },
    })),
  ];
  return (
    <ul className={styles.row}>
      {tiles.map(
        ({ label, rest }) =>
          label !== undefined && (
            <li key={label} className={styles.tile}>
              <VantorelLabel text={label} size="paragraph500" overflow="ellipsis" />
              <Tap
                aria-label={`${s.filtersReset}: ${label}`}
                className={styles.cross}
                onTap={() => planning.selectFilters(rest)}
              >
                <VantorelIcon icon="cross" size={12} />
              </Tap>
            </li>
          ),
      )}
    </ul>
  );
}
