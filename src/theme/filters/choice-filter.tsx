/*
 * Flattens a tree of choices into indented rows and turns each tap into a new selection for the
 * owner, who has to pass it back before a row looks different. With `autoPop` a new pick also
 * closes the page after a short delay; the reset action reports directly and never does. The
 * search works on the drawn elements alone, hiding rows by their index, so the order of rows,
 * tiles and DOM children must stay the same.
 */
import {
  memo,
  type ReactNode,
  useCallback,
  useDeferredValue,
  useEffect,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { useLayer, useNavigator } from '#navigation/react';
import { equals, keyOf } from '#values/equality';
import { VantorelIcon } from '../basics/icon';
import { VantorelLabel } from '../basics/label';
import { Tap } from '../basics/tap';
import { colors } from '../colors';
import { VantorelCheckbox } from '../controls/checkbox';
import { ImmutableFormTextField } from '../controls/immutable-form-text-field';
import { VantorelRadio } from '../controls/radio';
import { VantorelAppBar } from '../pages/app-bar';
import { PageFrame } from '../pages/page-frame';
import type { Choice } from './choice';
import styles from './choice-filter.module.css';
import { FilterResetButton } from './filter-reset-button';
import { searchText } from './text-search';

export type ChoiceMode = 'single' | 'multiple';

const searchableFrom = 10;

interface Common<T> {
  title: string;
  resetLabel: string;
  choices: readonly Choice<T>[];
  /** What a row says; the search looks through it. */
  labelOf: (value: T) => string;
  /** Draws a row whose text alone isn't enough. */
  tileBuilder?: (value: T) => ReactNode;
  /** From ten choices on, unless said otherwise. */
  isSearchable?: boolean;
  searchHintText?: string;
}

interface Props<T> extends Common<T> {
  mode: ChoiceMode;
  /**
   * Compared by `equals`, not by identity; the order is kept in what `onChanged` gets.
   */
  selectedValues: readonly T[];
  onChanged: (values: T[]) => void;
  /** What the reset action selects. */
  resetValues?: readonly T[];
  /** Closes the page after a new pick. */
  autoPop: boolean;
  /** In milliseconds. */
  autoPopDelay?: number;
}

/**
 * A page that picks from a tree of choices. It holds no selection: push a page that watches the selection and
 * draws this with it.
 */
export function ChoiceFilter<T>(props: Props<T>) {
  const { title, resetLabel, mode, choices, selectedValues, labelOf, tileBuilder, onChanged } = props;
  const { resetValues = [], searchHintText, autoPop, autoPopDelay = 250 } = props;
  const navigator = useNavigator();
  const { id } = useLayer();
  const [query, setQuery] = useState('');
  const closing = useRef<ReturnType<typeof setTimeout>>(undefined);
  // A page that is gone must not close anything later.
  useEffect(() => () => clearTimeout(closing.current), []);

  // Only the roots are added up, so `choicesCount` has to cover the whole tree below each.
  const count = choices.reduce((sum, choice) => sum + choice.choicesCount, 0);
  const isSearchable = props.isSearchable ?? count >= searchableFrom;
  const rows = useMemo(() => choices.flatMap((choice) => rowsOf(choice)), [choices]);

  const select = (value: T) => {
    const others = selectedValues.filter((selected) => !equals(selected, value));
    // Nothing was filtered out, so the value wasn't selected. With Wien and Tokyo selected, Asia
    // leaves two of two and is new; Tokyo leaves one of two and is being removed.
    const isNew = others.length === selectedValues.length;
    if (mode === 'single') onChanged(isNew ? [value] : []);
    else onChanged(isNew ? [...others, value] : others);
    // Taking a choice back leaves the page open for another.
    if (!autoPop || !isNew) return;
    // A second pick within the delay starts it afresh, so the page closes once, after the last
    // pick.
    clearTimeout(closing.current);
    closing.current = setTimeout(() => {
      // If another layer has opened on top by now, or the page has been left, nothing is closed.
      if (navigator.top?.id === id) navigator.close(id);
    }, autoPopDelay);
  };
  // `select` is new with each drawing and sees the current selection. The tiles get `onSelect`
  // instead, which never changes and calls the newest `select` through this ref; passing `select`
  // itself would redraw every memoized tile each time.
  const latest = useRef(select);
  useLayoutEffect(() => {
    latest.current = select;
  });
  const onSelect = useCallback((value: unknown) => latest.current(value as T), []);

  const tiles = useMemo(
    () =>
      rows.map(({ choice: { value }, depth }) => (
        <ChoiceTile
          key={keyOf(value)}
          value={value}
          label={labelOf(value)}
          depth={depth}
          mode={mode}
          selected={selectedValues.some((selected) => equals(selected, value))}
          tileBuilder={tileBuilder as TileProps['tileBuilder']}
          onSelect={onSelect}
        />
      )),
    [rows, mode, selectedValues, labelOf, tileBuilder, onSelect],
  );

  // The page opens with what fits on a screen; the rest follows while it slides in.
  const drawn = useDeferredValue(tiles, tiles.slice(0, 30));

  // Searching hides rows without drawing any: a keystroke has no time for hundreds of them.
  const list = useRef<HTMLDivElement>(null);
  // A layout effect runs before the browser paints, so rows that are drawn late don't flash up
  // during a search.
  useLayoutEffect(() => {
    const matches = ({ value }: Choice<T>) => searchText(labelOf(value), query);
    for (const [index] of drawn.entries()) {
      // Tile and child share an index only while the list holds nothing but tiles, each with a
      // single root element.
      const tile = list.current!.children[index] as HTMLElement;
      // `descendents` has to contain the choice itself, or a leaf could never match. `drawn` can
      // lag behind a shorter `rows`; a tile without a row is then hidden.
      tile.hidden = !rows[index]?.choice.descendents.some(matches);
    }
  }, [drawn, rows, labelOf, query]);

  const group = { role: mode === 'single' ? 'radiogroup' : 'group', 'aria-label': title };
  return (
    <PageFrame
      bar={
        <VantorelAppBar
          title={title}
          showBackButton
          action={<FilterResetButton label={resetLabel} onTap={() => onChanged([...resetValues])} />}
        />
      }
    >
      <div className={styles.body}>
        {isSearchable && (
          <div className={styles.search}>
            <ImmutableFormTextField
              value={query}
              hint={searchHintText}
              prefixIcon={<VantorelIcon icon="magnifyingGlass" color={colors.grey200} />}
              onChanged={setQuery}
            />
          </div>
        )}
        <div ref={list} {...group}>
          {drawn}
        </div>
      </div>
    </PageFrame>
  );
}

interface SingleProps<T> extends Common<T> {
  selectedValue: T | undefined;
  onChanged: (value: T | undefined) => void;
}

/** One value or none; the page closes after a new pick. */
ChoiceFilter.single = function SingleChoiceFilter<T>({
  selectedValue,
  onChanged,
  ...common
}: SingleProps<T>) {
  // Translates between one value and a list: an empty list arrives as `undefined`, which is why
  // `undefined` can't be a choice of its own here. The list is new each time, so the tiles are
  // built again, but only those whose props differ are drawn.
  return (
    <ChoiceFilter
      {...common}
      mode="single"
      selectedValues={selectedValue === undefined ? [] : [selectedValue]}
      onChanged={([value]) => onChanged(value)}
      autoPop
    />
  );
};

interface Row<T> {
  choice: Choice<T>;
  depth: number;
}

/** The tree as a list, parents before their children. */
function rowsOf<T>(choice: Choice<T>, depth = 0): Row<T>[] {
  // Europe with Paris and Wien becomes Europe at depth 0, then both cities at depth 1, before the
  // next root.
  return [{ choice, depth }, ...choice.children.flatMap((child) => rowsOf(child, depth + 1))];
}

interface TileProps {
  value: unknown;
  label: string;
  depth: number;
  mode: ChoiceMode;
  selected: boolean;
  tileBuilder?: (value: unknown) => ReactNode;
  onSelect: (value: unknown) => void;
}

/**
 * Compares props one by one: moving a single choice from Wien to Tokyo draws two rows again. A
 * `tileBuilder` made anew on each drawing would undo this for all rows.
 */
const ChoiceTile = memo(function ChoiceTile(props: TileProps) {
  const { value, label, depth, mode, selected, tileBuilder, onSelect } = props;
  // The search sets `hidden` on this outer element from outside; setting it here too would make
  // the two overwrite each other.
  return (
    <div className={styles.row} style={{ paddingLeft: `calc(${depth} * var(--space700))` }}>
      <Tap
        onTap={() => onSelect(value)}
        role={mode === 'single' ? 'radio' : 'checkbox'}
        aria-checked={selected}
        borderRadius="0"
        className={styles.tile}
      >
        {mode === 'multiple' ? <VantorelCheckbox value={selected} /> : <VantorelRadio selected={selected} />}
        <span className={styles.content}>
          {tileBuilder ? tileBuilder(value) : <VantorelLabel text={label} size="paragraph500" />}
        </span>
      </Tap>
    </div>
  );
});
