import type { ReactNode } from 'react';
import { type Spacing, spacingCss } from '../spacing';
import { VantorelIcon, type VantorelIconsType } from './icon';
import look from './tag.module.css';

export interface VantorelTagProps {
  color: string;
  icon?: VantorelIconsType;
  iconSize?: Spacing;
  children: ReactNode;
}

/** A pill around a label. It takes the width it is given. */
export function VantorelTag({ color, icon, iconSize = 3, children }: VantorelTagProps) {
  return (
    <div className={look.tag} style={{ background: color }}>
      {icon && <VantorelIcon icon={icon} size={spacingCss(iconSize)} />}
      {children}
    </div>
  );
}

/** What a tag adds to the height of its label. */
VantorelTag.getAddedHeight = () => 8;
