/*
 * Draws a row of tabs and reports taps on them. The selection goes round through the parent: a tap
 * hands it the tab's index, and the tab is marked only when that index comes back as
 * selectedIndex. The single tab knows neither its index nor the rule on authentication, as the bar
 * binds both into its callback.
 */
import { useTexts } from '#l10n/s';
import { VantorelChipIndicator } from '../basics/chip-indicator';
import { VantorelIcon, type VantorelIconsType } from '../basics/icon';
import { VantorelLabel } from '../basics/label';
import { Tap } from '../basics/tap';
import { colors } from '../colors';
import styles from './tab-bar.module.css';

export interface VantorelTabItem {
  /**
   * Also the React key, so it must differ from tab to tab.
   */
  label: string;
  icon: VantorelIconsType;
  showBadge: boolean;
  /**
   * Not acted on here; it is passed to onTap so that the parent can decide before it changes the
   * selection.
   */
  requiresAuthentication: boolean;
}

interface Props {
  items: readonly VantorelTabItem[];
  /**
   * An index outside the items marks no tab.
   */
  selectedIndex: number;
  onTap: (index: number, requiresAuthentication: boolean) => void;
}

/** The app's bottom bar. It keeps no selection itself. */
export function VantorelTabBar({ items, selectedIndex, onTap }: Props) {
  return (
    <nav className={styles.bar}>
      {items.map((item, index) => (
        <VantorelTab
          key={item.label}
          item={item}
          isSelected={index === selectedIndex}
          showBadge={item.showBadge}
          onTap={() => onTap(index, item.requiresAuthentication)}
        />
      ))}
    </nav>
  );
}

interface TabProps {
  item: VantorelTabItem;
  isSelected: boolean;
  showBadge: boolean;
  onTap: () => void;
}

function VantorelTab({ item, isSelected, showBadge, onTap }: TabProps) {
  const s = useTexts();
  // Icon and label share this colour, so they change together with the selection.
  const color = isSelected ? colors.textPrimary : colors.grey200;
  // An aria-label replaces the visible text as the tab's name, so it repeats the label and adds
  // the word for news. Without a badge it is left out and the label speaks for itself.
  return (
    <div className={styles.slot}>
      <Tap
        onTap={onTap}
        highlightColor={colors.grey900}
        className={styles.tab}
        aria-current={isSelected ? 'page' : undefined}
        aria-label={showBadge ? `${item.label}, ${s.news}` : undefined}
      >
        <VantorelChipIndicator visible={showBadge} size={8}>
          <span className={styles.icon}>
            <VantorelIcon icon={item.icon} size={18} color={color} />
          </span>
        </VantorelChipIndicator>
        <VantorelLabel
          text={item.label}
          size="button500"
          medium
          color={color}
          maxLines={1}
          className={styles.label}
        />
        <span className={styles.underline} />
      </Tap>
    </div>
  );
}
