/*
 * Lays the titles out as a row of tabs and reports the index of a tapped one. The selection
 * belongs to the owner: a tap changes nothing here until a new `selectedIndex` comes back. The
 * item that then becomes selected scrolls itself into view.
 */
import { useEffect, useRef } from 'react';
import { VantorelLabel } from '../basics/label';
import { Tap } from '../basics/tap';
import { colors } from '../colors';
import styles from './section-picker.module.css';

interface Props {
  selectedIndex: number;
  /**
   * Without an `activeTitle` the selected section keeps its `title`.
   */
  sections: readonly { activeTitle?: string; title: string }[];
  onSelect: (index: number) => void;
}

/** The row of titles that switches between the sections of a page. */
export function ScrollableSectionPicker({ selectedIndex, sections, onSelect }: Props) {
  return (
    <div className={styles.row} role="tablist">
      {sections.map(({ activeTitle, title }, index) => {
        const isSelected = index === selectedIndex;
        return (
          <SectionPickerItem
            // biome-ignore lint/suspicious/noArrayIndexKey: a section is known by its place, its title changes
            key={index}
            label={isSelected ? (activeTitle ?? title) : title}
            isSelected={isSelected}
            onTap={() => onSelect(index)}
          />
        );
      })}
    </div>
  );
}

interface ItemProps {
  label: string;
  isSelected: boolean;
  onTap: () => void;
}

function SectionPickerItem({ label, isSelected, onTap }: ItemProps) {
  const item = useRef<HTMLButtonElement>(null);
  // Runs on mount and when the selection moves, so a new label on the selected item doesn't scroll
  // the row again.
  useEffect(() => {
    if (!isSelected) return;
    const { offsetLeft, offsetWidth, parentElement } = item.current!;
    // The sum holds while `offsetLeft` counts from this row. With a row 300 wide at scroll 0, an
    // item at 400 that is 100 wide gives max(0, 200) = 200, just enough to show its end. An item
    // wider than the row shows its start, because the outer `min` wins.
    const row = parentElement!;
    // Only the row: the page around it stays where it is.
    row.scrollLeft = Math.min(
      Math.max(row.scrollLeft, offsetLeft + offsetWidth - row.clientWidth),
      offsetLeft,
    );
  }, [isSelected]);
  return (
    <Tap
      ref={item}
      onTap={isSelected ? () => {} : onTap}
      role="tab"
      aria-selected={isSelected}
      className={styles.item}
    >
      <VantorelLabel
        text={label}
        size="button500"
        medium
        color={isSelected ? colors.textPrimary : colors.grey200}
        className={styles.label}
      />
    </Tap>
  );
}
