import type { RefObject } from 'react';
import { useTexts } from '#l10n/s';
import { VantorelFilterButton } from '#lots/filters/filter-button';
import { SalesFiltersLayout } from '#lots/filters/sales-filters-layout';
import { useNavigator } from '#navigation/react';
import { useContainer, useWatch } from '#state/react';
import { categoryNameProvider } from '#stores/catalogue/categories';
import { emptySelection } from '#stores/catalogue/lot-filters';
import { searchLotsProviderFilterProvider } from '#stores/catalogue/search-lots';
import { VantorelAppBar } from '#theme/pages/app-bar';
import { equals } from '#values/equality';
import type { Search } from './search';
import styles from './search-app-bar.module.css';
import { SearchAppBarTextField } from './search-field';

interface Props {
  search: Search;
  categoryId: number | undefined;
  field: RefObject<HTMLInputElement | null>;
}

/** The search field, or the name of the category; beside it the way to the filters. */
export function SearchAppBar({ search, categoryId, field }: Props) {
  const s = useTexts();
  const name = useWatch(categoryNameProvider(categoryId));
  const action = <FilterButton search={search} categoryId={categoryId} />;
  if (name) return <VantorelAppBar title={name} action={action} />;
  return (
    <div className={styles.bar}>
      <VantorelAppBar
        titleWidget={
          <SearchAppBarTextField
            search={search}
            ref={field}
            height={44}
            recordsSearches
            hintText={s.searchPrompt}
            initiallyExpanded
            keepFocusOnTapOutside
          />
        }
        action={action}
      />
    </div>
  );
}

function FilterButton({ search, categoryId }: Omit<Props, 'field'>) {
  const container = useContainer();
  const navigator = useNavigator();
  const filtersProvider = searchLotsProviderFilterProvider(categoryId);
  const { selected, available } = useWatch(filtersProvider);
  if (!available) return null;
  const open = () =>
    void navigator.push(
      <SalesFiltersLayout
        filtersProvider={filtersProvider}
        onSelected={(selection) => container.read(search.notifier).selectFilters(selection)}
        showCategories={categoryId === undefined}
        showDates
      />,
    );
  const { textQuery } = selected;
  return (
    <VantorelFilterButton
      showLabel={false}
      isActive={!equals(selected, { ...emptySelection, textQuery })}
      onPressed={open}
    />
  );
}
