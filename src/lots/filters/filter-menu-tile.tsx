import type { ReactNode } from 'react';
import { useNavigator } from '#navigation/react';
import type { Provider } from '#state/provider';
import type { FiltersState, SelectedFiltersState } from '#stores/catalogue/lot-filters';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { Tap } from '#theme/basics/tap';
import { colors } from '#theme/colors';
import styles from './filters.module.css';

/** Where the filters of a list are, and who applies a new selection. */
export interface FilterOwner {
  filtersProvider: Provider<FiltersState>;
  onSelected: (selection: SelectedFiltersState) => void;
}

interface Props {
  title: string;
  value: string;
  /** The page that changes the value. It has to watch the selection by itself. */
  page: ReactNode;
}

/** One kind of filter with what is selected of it. */
export function FilterMenuTile({ title, value, page }: Props) {
  const navigator = useNavigator();
  return (
    <Tap className={styles.tile} borderRadius="0" onTap={() => void navigator.push(page)}>
      <VantorelLabel text={title} size="paragraph500" medium className={styles.title} />
      <VantorelLabel
        text={value}
        size="paragraph500"
        color={colors.grey200}
        maxLines={1}
        overflow="ellipsis"
        textAlign="end"
        className={styles.value}
      />
      <VantorelIcon icon="arrowForward" size={16} />
    </Tap>
  );
}

/** One choice with its number of hits. */
export function FilterCountTile({ label, count }: { label: string; count?: number }) {
  return (
    <span className={styles.choice}>
      <VantorelLabel text={label} size="paragraph500" className={styles.label} />
      {count !== undefined && (
        <VantorelLabel text={String(count)} size="paragraph500" color={colors.grey200} />
      )}
    </span>
  );
}
