import { useCallback, useEffect, useRef, useState } from 'react';
import type { DozLotCard } from '#backend/api/lot';
import { useTexts } from '#l10n/s';
import { PaginatedSearchLayout } from '#lots/lists/paginated-search-layout';
import { useLayer, useNavigator, useParams } from '#navigation/react';
import { straightQuotes } from '#platform/signs';
import { useContainer, useListen, useWatch } from '#state/react';
import { categoryChosen } from '#stores/catalogue/categories';
import { searchLotsProvider } from '#stores/catalogue/search-lots';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { colors } from '#theme/colors';
import { PageFrame } from '#theme/pages/page-frame';
import { ScrollController } from '#theme/scrolling/scroll-controller';
import { ScrollToTopButton } from '#theme/scrolling/scroll-to-top-button';
import { equals } from '#values/equality';
import { ChildrenCategoriesLayout } from './category-strip';
import styles from './sale-search-layout.module.css';
import type { Search } from './search';
import { SearchAppBar } from './search-app-bar';
import { SearchFab } from './search-fab';
import { SearchAppBarTextField } from './search-field';
import { Suggestions } from './suggestions';

/** The free search, with the text that a link may bring. */
export function SearchPage() {
  return <SaleSearchLayout query={useParams('SaleSearchLayout').search?.trim()} />;
}

export function CategoryPage() {
  return <SaleSearchLayout categoryId={useParams('CategoryLayout').categoryId} />;
}

interface Props {
  /** Shows the lots of this category instead of searching all. */
  categoryId?: number;
  query?: string;
}

/** Finds lots by text, or lists those of a category. */
export function SaleSearchLayout({ categoryId, query }: Props) {
  const container = useContainer();
  const navigator = useNavigator();
  const search = searchLotsProvider(categoryId);
  const isTyping = useWatch(search, (state) => state.isTyping);
  const isIdle = useWatch(search, ({ lots }) => lots.kind === 'notLoaded');
  const textQuery = useWatch(search, ({ filters }) => filters.selected.textQuery);
  const [scroll] = useState(() => new ScrollController());
  const field = useRef<HTMLInputElement>(null);
  const isFree = categoryId === undefined;

  useEffect(() => {
    const notifier = container.read(searchLotsProvider(categoryId).notifier);
    const isThere = notifier.state.filters.selected.textQuery;
    if (categoryId !== undefined) notifier.lockSubcategory(categoryId);
    if (query) {
      if (query !== isThere) notifier.updateQuery(query);
    } else if (categoryId !== undefined) void notifier.loadMore(true);
    else if (!isThere) field.current?.focus({ preventScroll: true });
  }, [container, categoryId, query]);

  // After a reload the text is there again.
  const { id: layer } = useLayer();
  useEffect(() => {
    navigator.update(layer, 'SaleSearchLayout', { search: textQuery || undefined });
  }, [navigator, layer, textQuery]);

  // Another selection is another list.
  useListen(search, (state, previous) => {
    if (previous && !equals(state.filters.selected, previous.filters.selected)) scroll.jumpTo(0);
  });

  const openLot = useCallback(
    ({ id }: DozLotCard) => {
      const origin = categoryId === undefined ? 'search' : 'category';
      void navigator.goTo('LotDetailsLayout', { lotId: id, origin, selected: id, categoryId });
    },
    [navigator, categoryId],
  );
  const openCategory = (id: number) => {
    field.current?.blur();
    void navigator.push(<SaleSearchLayout categoryId={id} />);
  };
  const showsSuggestions = isFree && (isTyping || isIdle);
  return (
    <PageFrame bar={<SearchAppBar search={search} categoryId={categoryId} field={field} />}>
      <div className={styles.body}>
        {/* Stays as it is below the suggestions, so that the user finds back to it. */}
        <div ref={scroll.attach} className={styles.results} inert={showsSuggestions}>
          {categoryId !== undefined && (
            <ChildrenCategoriesLayout categoryId={categoryId} onChosen={openCategory} />
          )}
          <Results search={search} scroll={scroll} categoryId={categoryId} onLotTap={openLot} />
          {!isTyping &&
            (textQuery ? (
              <SearchFab query={straightQuotes(textQuery)} scroll={scroll} />
            ) : (
              <ScrollToTopButton controller={scroll} side="start" duration={500} />
            ))}
        </div>
        {showsSuggestions && (
          <div className={styles.suggestions}>
            <Suggestions
              search={search}
              closeKeyboard={() => field.current?.blur()}
              openCategory={openCategory}
            />
          </div>
        )}
      </div>
    </PageFrame>
  );
}

interface ResultsProps {
  search: Search;
  scroll: ScrollController;
  categoryId: number | undefined;
  onLotTap: (lot: DozLotCard) => void;
}

function Results({ search, scroll, categoryId, onLotTap }: ResultsProps) {
  const s = useTexts();
  const category = useWatch(categoryChosen(categoryId ?? -1));
  const isSubcategory = category?.parentId !== undefined;
  return (
    <PaginatedSearchLayout
      provider={search}
      scroll={scroll}
      onLotTap={onLotTap}
      tileOrigin="search"
      keepsHeader={isSubcategory}
      header={(count) => (
        <div className={styles.header}>
          <VantorelIcon icon="magnifyingGlass" size={16} color={colors.grey200} />
          <VantorelLabel
            text={`${count} ${s.results}`}
            size="paragraph500"
            color={colors.grey200}
            className={styles.count}
          />
          {isSubcategory && <SearchAppBarTextField search={search} height={32} />}
        </div>
      )}
    />
  );
}
