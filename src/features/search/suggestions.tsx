import type { ReactNode } from 'react';
import type { SuggestionField, SuggestionResponse } from '#backend/api/suggestion';
import { useTexts } from '#l10n/s';
import { useNavigator } from '#navigation/react';
import { useContainer, useWatch } from '#state/react';
import { OperatorFilter } from '#stores/catalogue/lot-filters';
import { salesPlanningProvider } from '#stores/catalogue/sales-planning';
import { shortestSuggested } from '#stores/catalogue/search-lots';
import { cleanHtmlTags } from '#theme/basics/clean-html';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { Tap } from '#theme/basics/tap';
import { colors } from '#theme/colors';
import { VantorelButton } from '#theme/controls/button';
import { CategoriesSection } from './category-strip';
import { recentSearchNotifierProvider } from './recent-searches';
import type { Search } from './search';
import { keepFocus } from './search-field';
import styles from './suggestions.module.css';

interface Props {
  search: Search;
  /** Closes the on-screen keyboard. */
  closeKeyboard: () => void;
  openCategory: (categoryId: number) => void;
}

/** What the free search offers before there are results, and while the user types. */
export function Suggestions(props: Props) {
  const { search, closeKeyboard, openCategory } = props;
  const s = useTexts();
  const container = useContainer();
  const typed = useWatch(search, ({ currentTyping }) => currentTyping);
  const textQuery = useWatch(search, ({ filters }) => filters.selected.textQuery);
  const found = useWatch(search, ({ searchSuggestions }) => searchSuggestions);
  const isShort = typed === undefined ? textQuery === '' : typed.length < shortestSuggested;

  const submit = () => {
    closeKeyboard();
    if (typed) void container.read(recentSearchNotifierProvider.notifier).addRecentSearch(typed);
    container.read(search.notifier).updateQueryWithCurrentTyping();
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: only holds the focus where it is
    <div className={styles.page} onMouseDown={keepFocus}>
      {isShort && (
        <>
          <RecentSearchesWidget {...props} />
          <Title text={s.categoriesSectionTitle} />
          <CategoriesSection onChosen={openCategory} />
        </>
      )}
      {typed !== undefined && !isShort && found && <SuggestionWidget {...props} suggestions={found} />}
      <div className={styles.submit}>
        <VantorelButton type="primary" size="expanded" label={s.search} onTap={submit} />
      </div>
    </div>
  );
}

const cut = (text: string, length: number) => (text.length > length ? `${text.slice(0, length)}...` : text);

const Title = ({ text }: { text: string }) => (
  <VantorelLabel as="h2" size="paragraph500" medium text={text} className={styles.title} />
);

/** Searches for a text that was picked from a list. */
function useTextSearch({ search, closeKeyboard }: Props) {
  const container = useContainer();
  return (text: string) => {
    closeKeyboard();
    void container.read(recentSearchNotifierProvider.notifier).addRecentSearch(text);
    const notifier = container.read(search.notifier);
    notifier.updateQuery(text);
    notifier.typeQuery(text);
  };
}

function RecentSearchesWidget(props: Props) {
  const s = useTexts();
  const container = useContainer();
  const texts = useWatch(recentSearchNotifierProvider);
  const searchFor = useTextSearch(props);
  const remove = (text: string) =>
    void container.read(recentSearchNotifierProvider.notifier).removeFromRecentSearches(text);
  if (texts.length === 0) return null;
  return (
    <ul>
      {texts.slice(0, 4).map((text) => (
        <SuggestionRow
          key={text}
          text={cut(text, 25)}
          onTap={() => searchFor(text)}
          remove={
            <Tap className={styles.remove} aria-label={`${s.delete} ${text}`} onTap={() => remove(text)}>
              <VantorelIcon icon="cross" size={16} color={colors.grey200} />
            </Tap>
          }
        />
      ))}
    </ul>
  );
}

function SuggestionWidget(props: Props & { suggestions: SuggestionResponse }) {
  const { suggestions, closeKeyboard, openCategory } = props;
  const s = useTexts();
  const container = useContainer();
  const navigator = useNavigator();
  const searchFor = useTextSearch(props);

  const openOperator = (key: string, name: string) => {
    const calendar = container.read(salesPlanningProvider.notifier);
    const { selected } = calendar.state.filters;
    calendar.selectFilters({ ...selected, operator: new OperatorFilter(toId(key), name, 0) });
    void calendar.selectTab('all');
    void navigator.goTo('SalesPlanningLayout');
  };
  const group = (
    title: string,
    field: SuggestionField | undefined,
    open: (key: string, name: string) => void,
  ) => (
    <Group
      title={title}
      field={field}
      onTap={(key, name) => {
        closeKeyboard();
        open(key, name);
      }}
    />
  );
  return (
    <>
      <ul>
        {[...new Set(suggestions.query)].map((text) => (
          <SuggestionRow key={text} text={text} onTap={() => searchFor(text)} />
        ))}
      </ul>
      {group(s.suggestedOperator, suggestions.cp, openOperator)}
      {group(s.categoriesSectionTitle, suggestions.categories, (key) => openCategory(toId(key)))}
      {group(s.sales, suggestions.saleTitle, (key) => {
        void navigator.goTo('SaleDetailsPage', { saleId: toId(key) });
      })}
    </>
  );
}

const toId = (key: string) => (/^\d+$/.test(key) ? Number(key) : 0);

interface GroupProps {
  title: string;
  field: SuggestionField | undefined;
  onTap: (key: string, name: string) => void;
}

function Group({ title, field, onTap }: GroupProps) {
  const rows = [...(field?.valueById ?? [])];
  if (rows.length === 0) return null;
  return (
    <section>
      <Title text={title} />
      <ul>
        {rows.map(([key, name]) => (
          <SuggestionRow
            key={key}
            text={cut(cleanHtmlTags(name ?? ''), 35)}
            onTap={() => onTap(key, name ?? '')}
          />
        ))}
      </ul>
    </section>
  );
}

function SuggestionRow({ text, onTap, remove }: { text: string; onTap: () => void; remove?: ReactNode }) {
  return (
    <li className={styles.row}>
      <Tap className={styles.suggestion} onTap={onTap}>
        <VantorelIcon icon="magnifyingGlass" size={16} color={colors.grey200} />
        <VantorelLabel text={text} size="paragraph500" />
      </Tap>
      {remove}
    </li>
  );
}
