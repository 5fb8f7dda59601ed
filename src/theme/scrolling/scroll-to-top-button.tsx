import { useCallback, useSyncExternalStore } from 'react';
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

/** Shown once a list has been scrolled by its own height; brings it back to its start. */
export function ScrollToTopButton({ controller, duration }: Props) {
  const s = useTexts();
  const subscribe = useCallback(
    (changed: () => void) => controller?.addListener(changed) ?? (() => {}),
    [controller],
  );
  const canScrollToTop = useSyncExternalStore(
    subscribe,
    () => !!controller && controller.viewport > 0 && controller.offset >= controller.viewport,
  );
  if (!controller) return null;
  return (
    <span className={styles.button} data-shown={canScrollToTop || undefined}>
      <Tap onTap={() => controller.animateTo(0, duration)} aria-label={s.toTop} className={styles.circle}>
        <VantorelIcon icon="arrowUp" size={20} />
      </Tap>
    </span>
  );
}
