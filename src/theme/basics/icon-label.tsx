import { classNames } from '../class-names';
import { type Spacing, spacingCss } from '../spacing';
import type { VantorelLabelSize } from '../theme';
import { VantorelIcon, type VantorelIconsType } from './icon';
import look from './icon-label.module.css';
import { VantorelLabel } from './label';
import { Tap } from './tap';

export interface IconLabelProps {
  label: string;
  leadingIcon?: VantorelIconsType;
  trailingIcon?: VantorelIconsType;
  iconSize: Spacing;
  color?: string;
  labelSize: VantorelLabelSize;
  medium?: boolean;
  /** Without the height of a touch target. */
  dense?: boolean;
  onTap?: () => void;
}

export function IconLabel({
  label,
  leadingIcon,
  trailingIcon,
  iconSize,
  color,
  labelSize,
  medium,
  dense = false,
  onTap,
}: IconLabelProps) {
  const size = spacingCss(iconSize);
  return (
    <Tap onTap={onTap} className={classNames(look.row, onTap && !dense && look.tappable)}>
      {leadingIcon && <VantorelIcon icon={leadingIcon} size={size} color={color} />}
      <VantorelLabel text={label} size={labelSize} color={color} medium={medium} />
      {trailingIcon && <VantorelIcon icon={trailingIcon} size={size} color={color} />}
    </Tap>
  );
}
