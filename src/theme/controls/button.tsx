/*
 * Builds the labelled button out of a Tap, with optional icons on both sides and a loader. Type
 * and size pick classes and tap colours, while the owner's own colours and height go in as custom
 * properties. The loader is in the tree all the time, and only a class tells the style sheet that
 * loading is on. A loading button stays a focusable button whose taps do nothing; a disabled one
 * is disabled natively.
 */
import type { CSSProperties } from 'react';
import { VantorelIcon, type VantorelIconsType } from '../basics/icon';
import { VantorelLabel } from '../basics/label';
import { VantorelLoader } from '../basics/loader';
import { Tap } from '../basics/tap';
import { classNames } from '../class-names';
import { colors } from '../colors';
import type { VantorelLabelSize } from '../theme';
import look from './button.module.css';

export type VantorelButtonType = 'primary' | 'outlined' | 'secondary';
/** `expanded` takes the width there is, `scaledDown` what its label needs. */
export type VantorelButtonSize = 'expanded' | 'scaledDown';

export interface VantorelButtonProps {
  type: VantorelButtonType;
  size: VantorelButtonSize;
  /** May be empty beside an icon: then give an `aria-label`. */
  label: string;
  /**
   * Not called while the button is loading or disabled.
   */
  onTap?: () => void;
  labelSize?: VantorelLabelSize;
  medium?: boolean;
  enabled?: boolean;
  loading?: boolean;
  leadingIcon?: VantorelIconsType;
  trailingIcon?: VantorelIconsType;
  backgroundColor?: string;
  textColor?: string;
  borderColor?: string;
  padding?: string;
  /**
   * In pixels: 48 becomes '48px'. Left out, the property is not set.
   */
  height?: number;
  rounded?: boolean;
  'aria-label'?: string;
  className?: string;
}

/**
 * Highlight and ripple colours by type. They are spread into Tap, so the keys must be names of its
 * props, and a new type needs an entry.
 */
const ink = {
  primary: { highlightColor: colors.brand, splashColor: colors.brand },
  outlined: { highlightColor: colors.grey500, splashColor: colors.grey500 },
  secondary: { highlightColor: colors.grey200, splashColor: colors.brand },
};

/**
 * Stands in for a missing or blocked handler. With undefined instead, Tap would render a plain
 * div, and the button would lose its role and its focus.
 */
const nothing = () => {};

export function VantorelButton({
  type,
  size,
  label,
  onTap = nothing,
  labelSize = 'button500',
  medium = false,
  enabled = true,
  loading = false,
  leadingIcon,
  trailingIcon,
  backgroundColor,
  textColor,
  borderColor,
  padding,
  height,
  rounded = false,
  className,
  ...attributes
}: VantorelButtonProps) {
  // An undefined value sets no property, so the style sheet's own fallback stays in force.
  const style = {
    '--button-fill': backgroundColor,
    '--button-border': borderColor,
    '--button-height': height === undefined ? undefined : `${height}px`,
    ...(textColor && { '--button-label': textColor }),
  } as CSSProperties;
  return (
    <Tap
      {...attributes}
      {...ink[type]}
      onTap={loading ? nothing : onTap}
      disabled={!enabled}
      aria-disabled={loading || undefined}
      aria-busy={loading || undefined}
      padding={padding}
      style={style}
      className={classNames(
        look.button,
        look[type],
        look[size],
        rounded && look.rounded,
        loading && look.loading,
        className,
      )}
    >
      <span className={look.content}>
        {leadingIcon && <VantorelIcon icon={leadingIcon} />}
        {label && (
          <VantorelLabel
            text={label}
            size={labelSize}
            medium={medium}
            maxLines={1}
            overflow="ellipsis"
            autoSize
            className={look.label}
          />
        )}
        {trailingIcon && <VantorelIcon icon={trailingIcon} />}
      </span>
      <span className={look.loader}>
        <VantorelLoader size="small" color="currentColor" />
      </span>
    </Tap>
  );
}
