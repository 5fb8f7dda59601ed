/*
 * Draws an icon centred in a thin round outline, with both measures taken from the spacing scale.
 */
import type { CSSProperties } from 'react';
import { type Spacing, spacingCss } from '../spacing';
import { VantorelIcon, type VantorelIconsType } from './icon';

/**
 * With `content-box` the border lies outside the given width, so the whole is 2px wider than twice
 * the radius. The corner radius of 80px gives a true circle up to an outer width of 160px.
 */
const ring: CSSProperties = {
  display: 'grid',
  placeItems: 'center',
  flex: 'none',
  boxSizing: 'content-box',
  border: '1px solid var(--color-icon-primary)',
  borderRadius: 80,
};

export interface VantorelCircleIconProps {
  radius: Spacing;
  icon: VantorelIconsType;
  iconSize: Spacing;
}

export function VantorelCircleIcon({ radius, icon, iconSize }: VantorelCircleIconProps) {
  const side = `calc(2 * ${spacingCss(radius)})`;
  return (
    <span style={{ ...ring, width: side, height: side }}>
      <VantorelIcon icon={icon} size={spacingCss(iconSize)} />
    </span>
  );
}
