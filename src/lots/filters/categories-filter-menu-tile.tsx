/*
 * Lets a list be filtered by several categories at once. The tile joins the chosen labels and
 * opens CategoriesPage, which passes each change to onSelected as a whole selection and watches
 * the same provider for the outcome.
 */
import { useTexts } from '#l10n/s';
import { useLayer, useNavigator } from '#navigation/react';
import { useWatch } from '#state/react';
import { VantorelButton } from '#theme/controls/button';
import { ChoiceFilter } from '#theme/filters/choice-filter';
import { FilterCountTile, FilterMenuTile, type FilterOwner } from './filter-menu-tile';
import styles from './filters.module.css';
import { missingFrom } from './missing-from';

export function CategoriesFilterMenuTile(owner: FilterOwner) {
  const s = useTexts();
  // Taken here, in the layer of the filters page, and handed on, because the pushed CategoriesPage
  // sits in a layer of its own.
  const { id } = useLayer();
  const categories = useWatch(owner.filtersProvider, ({ selected }) => selected.categories);
  const hasChoices = useWatch(owner.filtersProvider, ({ available }) => !!available?.categories.length);
  // A selection keeps the tile in place even when no category is offered any more; otherwise it
  // could not be taken back here.
  if (categories.length === 0 && !hasChoices) return null;
  return (
    <FilterMenuTile
      title={s.filtersCategoryTitle}
      value={categories.map(({ label }) => label).join(', ') || s.filtersCategoryDefault}
      page={<CategoriesPage {...owner} filtersPage={id} />}
    />
  );
}

/**
 * Changes are passed on as they are made, so the button has nothing left to apply: it closes the
 * filters page, and is there only while something is selected.
 */
function CategoriesPage({ filtersProvider, onSelected, filtersPage }: FilterOwner & { filtersPage: number }) {
  const s = useTexts();
  const navigator = useNavigator();
  const { selected, available } = useWatch(filtersProvider);
  // Until the available filters are there, the page lists the selected categories alone.
  const offered = available?.categories ?? [];
  // These go before the offered ones and show a count of 0 instead of the one they carry. With A
  // and B offered and C selected, the list reads C, A, B.
  const missing = missingFrom(offered, selected.categories);
  return (
    <div className={styles.categories}>
      <ChoiceFilter
        mode="multiple"
        title={s.filtersCategoryTitle}
        resetLabel={s.filtersReset}
        choices={[...missing, ...offered]}
        labelOf={({ label }) => label}
        tileBuilder={(one) => (
          <FilterCountTile
            label={one.label}
            count={missing.some(({ value }) => value === one) ? 0 : one.count}
          />
        )}
        isSearchable
        searchHintText={s.filtersCategorySearchHint}
        selectedValues={selected.categories}
        onChanged={(categories) => onSelected({ ...selected, categories })}
        autoPop={false}
      />
      {selected.categories.length > 0 && (
        <div className={styles.action}>
          <VantorelButton
            type="primary"
            size="expanded"
            label={s.apply}
            onTap={() => navigator.close(filtersPage)}
          />
        </div>
      )}
    </div>
  );
}
