import { useEffect, useState } from 'react';
import { useTexts } from '#l10n/s';
import { VantorelIcon } from '../basics/icon';
import { Tap } from '../basics/tap';
import type { ScrollController } from './scroll-controller';
import styles from './scroll-to-top-button.module.css';

interface Props {
  controller?: ScrollController;
  /** How long the way back takes, in milliseconds. */
  duration?: number;
}

/** How long it stays after the last scroll, in milliseconds. */
const patience = 3000;

/**
 * Brings a list back to its start. Shown only to who scrolls up, more than a screen away from there: it lies over
 * what else can be tapped.
 */
export function ScrollToTopButton({ controller, duration }: Props) {
  const s = useTexts();
  const [isShown, setIsShown] = useState(false);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    const hide = () => setIsShown(false);
    const follow = ({ offset, viewport, direction }: ScrollController) => {
      const isFar = viewport > 0 && offset >= viewport;
      if (isFar && direction === 'idle') return;
      clearTimeout(timer);
      setIsShown(isFar && direction === 'start');
      timer = setTimeout(hide, patience);
    };
    const stop = controller?.addListener(() => follow(controller));
    return () => {
      clearTimeout(timer);
      stop?.();
      hide();
    };
  }, [controller]);
  if (!controller) return null;
  return (
    <span className={styles.button} data-shown={isShown || undefined}>
      <Tap onTap={() => controller.animateTo(0, duration)} aria-label={s.toTop} className={styles.circle}>
        <VantorelIcon icon="arrowUp" size={20} />
      </Tap>
    </span>
  );
}
