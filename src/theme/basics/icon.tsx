import type { CSSProperties } from 'react';
import { classNames } from '../class-names';
import look from './icon.module.css';
import type { VantorelIconsType } from './icon-types';
import { IconsCache } from './icons-cache';

export type { VantorelIconsType } from './icon-types';

export interface VantorelIconProps {
  icon: VantorelIconsType;
  /** The height, in px or any CSS length; 16 when absent. */
  size?: number | string;
  color?: string;
  /** `dstIn` leaves a logo its own colours. */
  blendMode?: 'srcIn' | 'dstIn';
  /** Icons are silent to a screen reader unless they say something that no text says. */
  label?: string;
  className?: string;
}

const widths: Partial<Record<VantorelIconsType, number>> = { brisel: 75 / 24, corvalet: 130 / 24 };

export function VantorelIcon({
  icon,
  size = 16,
  color,
  blendMode = 'srcIn',
  label,
  className,
}: VantorelIconProps) {
  IconsCache.load();
  const style: CSSProperties = { height: size, color };
  if (widths[icon]) style.aspectRatio = widths[icon];
  return (
    <svg
      className={classNames(look.icon, blendMode === 'dstIn' && look.ownColours, className)}
      style={style}
      role={label ? 'img' : undefined}
      aria-label={label}
      aria-hidden={label ? undefined : true}
    >
      <use href={`#icon-${icon}`} width="100%" height="100%" />
    </svg>
  );
}
