/*
 * Draws a tappable icon for the app bar, with an optional text before it and an optional dot on
 * it. It keeps no state and hands taps on to `onTap`.
 */
import { VantorelChipIndicator } from '../basics/chip-indicator';
import { VantorelIcon, type VantorelIconsType } from '../basics/icon';
import { VantorelLabel } from '../basics/label';
import { Tap } from '../basics/tap';
import { colors } from '../colors';
import look from './app-bar.module.css';

export interface VantorelAppBarButtonProps {
  onTap: () => void;
  icon: VantorelIconsType;
  /**
   * An empty text draws no label, just as an absent one.
   */
  label?: string;
  /** A dot on the icon: say in `aria-label` what is new. */
  showIndicator?: boolean;
  'aria-label'?: string;
}

/**
 * `aria-label` is bound to `name`, since a hyphen can't stand in a variable.
 */
export function VantorelAppBarButton({
  onTap,
  icon,
  label,
  showIndicator = false,
  'aria-label': name,
}: VantorelAppBarButtonProps) {
  return (
    <Tap
      aria-label={name}
      onTap={onTap}
      highlightColor={colors.grey200}
      splashColor={colors.grey500}
      className={look.button}
    >
      {label && <VantorelLabel size="paragraph500" text={label} />}
      <VantorelChipIndicator visible={showIndicator}>
        <span className={look.icon}>
          <VantorelIcon icon={icon} />
        </span>
      </VantorelChipIndicator>
    </Tap>
  );
}
