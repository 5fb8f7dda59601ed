/*
 * Renders a bulleted list whose dots are sized and coloured through CSS variables that the style
 * sheet can read.
 */
import type { CSSProperties, ReactNode } from 'react';
import styles from './bullet-point-list.module.css';

interface Props {
  items: readonly ReactNode[];
  bulletColor?: string;
  bulletSize?: number;
}

export function BulletPointList({ items, bulletColor, bulletSize = 4 }: Props) {
  // The cast is needed because `CSSProperties` does not know custom properties. Without a
  // `bulletColor`, React leaves `--bullet-color` out, so the style sheet's own handling of an
  // unset variable applies.
  const bullet = { '--bullet': `${bulletSize}px`, '--bullet-color': bulletColor } as CSSProperties;
  return (
    <ul className={styles.list} style={bullet}>
      {items.map((item, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: items are known by their place
        <li key={index}>{item}</li>
      ))}
    </ul>
  );
}
