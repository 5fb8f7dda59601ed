/*
 * Lays out a text with an optional icon before and after it in one row that can also be tapped.
 * The row is a `Tap` in either case; the class for a larger touch target is added only when there
 * is an `onTap` and `dense` is not set.
 */
import { classNames } from '../class-names';
import { type Spacing, spacingCss } from '../spacing';
import type { VantorelLabelSize } from '../theme';
import { VantorelIcon, type VantorelIconsType } from './icon';
import look from './icon-label.module.css';
import { VantorelLabel } from './label';
import { Tap } from './tap';

export interface IconLabelProps {
  label: string | undefined;
  leadingIcon?: VantorelIconsType;
  trailingIcon?: VantorelIconsType;
  iconSize: Spacing;
  color?: string;
  /** Otherwise the one of the text. */
  iconColor?: string;
  labelSize: VantorelLabelSize;
  medium?: boolean;
  /** Longer texts end in an ellipsis. */
  maxLines?: number;
  spacing?: Spacing;
  /** Without the height of a touch target. */
  dense?: boolean;
  onTap?: () => void;
}

/** An icon and what it stands for; nothing without a text. */
export function IconLabel(props: IconLabelProps) {
  // Without an `iconColor` the icons take the colour of the text; if that is absent too, both are
  // left to their own defaults.
  const { label, leadingIcon, trailingIcon, color, iconColor = color, labelSize, medium, maxLines } = props;
  const { spacing = 2, dense = false, onTap } = props;
  // An empty string counts as no text as well, so the icons are not shown alone.
  if (!label) return null;
  // Shared by both icons, so the leading and the trailing one cannot differ in size or colour.
  const icon = { size: spacingCss(props.iconSize), color: iconColor };
  return (
    <Tap
      onTap={onTap}
      className={classNames(look.row, onTap && !dense && look.tappable)}
      style={{ gap: spacingCss(spacing) }}
    >
      {leadingIcon && <VantorelIcon {...icon} icon={leadingIcon} />}
      <VantorelLabel
        text={label}
        size={labelSize}
        color={color}
        medium={medium}
        maxLines={maxLines}
        overflow={maxLines ? 'ellipsis' : undefined}
      />
      {trailingIcon && <VantorelIcon {...icon} icon={trailingIcon} />}
    </Tap>
  );
}
