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

/** Brings a list back to its start. Shown while that is a screen or more away. */
export function ScrollToTopButton({ controller, duration }: Props) {
  const s = useTexts();
  const [isShown, setIsShown] = useState(false);
  useEffect(() => {
    if (!controller) return;
    const follow = () => setIsShown(controller.viewport > 0 && controller.offset >= controller.viewport);
    follow();
    const stop = controller.addListener(follow);
    return () => {
      stop();
      setIsShown(false);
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
