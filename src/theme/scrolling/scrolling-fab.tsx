import { type ReactNode, useEffect, useState } from 'react';
import { Tap } from '../basics/tap';
import { colors } from '../colors';
import { VantorelAnimatedSize } from '../motion/animated-size';
import type { ScrollController } from './scroll-controller';
import styles from './scrolling-fab.module.css';

interface Props {
  onTap: () => void;
  icon: ReactNode;
  label: ReactNode;
  scrollController: ScrollController;
  height?: number;
  backgroundColor?: string;
  /** In milliseconds. */
  animationDuration?: number;
  /** Up to here the list counts as at its top. */
  scrollThreshold?: number;
  /** Says what the icon does when the label is folded away. */
  'aria-label'?: string;
}

/** A floating action that folds to its icon while the user reads on, and unfolds at the top of the list. */
export function ScrollingFabAnimated(props: Props) {
  const { onTap, icon, label, scrollController, height = 44, backgroundColor = colors.accent } = props;
  const { animationDuration = 250, scrollThreshold = 10 } = props;
  const [extended, setExtended] = useState(true);
  useEffect(
    () =>
      scrollController.addListener(() => {
        const { offset, direction } = scrollController;
        if (offset > scrollThreshold && direction === 'end') setExtended(false);
        else if (offset <= scrollThreshold && direction === 'start') setExtended(true);
      }),
    [scrollController, scrollThreshold],
  );
  return (
    <Tap
      onTap={onTap}
      aria-label={props['aria-label']}
      className={styles.fab}
      style={{ height, backgroundColor, borderRadius: `${height}px` }}
    >
      <VantorelAnimatedSize axis="width" duration={animationDuration}>
        <span className={styles.content}>
          {extended && label}
          {icon}
        </span>
      </VantorelAnimatedSize>
    </Tap>
  );
}
