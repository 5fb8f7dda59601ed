import { useEffect, useState } from 'react';
import { useTexts } from '#l10n/s';
import { VantorelIcon } from '../basics/icon';
import { Tap } from '../basics/tap';
import { Floating } from './floating';
import type { ScrollController } from './scroll-controller';
import styles from './scroll-to-top-button.module.css';

interface Props {
  controller: ScrollController;
  /** In the middle without it. */
  side?: 'start';
  /** How long the way back takes, in milliseconds. */
  duration?: number;
}

/** The last element of a list brings it back to its start. Shown while that is a screen or more away. */
export function ScrollToTopButton({ controller, side, duration }: Props) {
  const s = useTexts();
  const [isShown, setIsShown] = useState(false);
  useEffect(() => {
    const follow = () => setIsShown(controller.viewport > 0 && controller.offset >= controller.viewport);
    follow();
    return controller.addListener(follow);
  }, [controller]);
  const goUp = () => void controller.animateTo(0, duration);
  return (
    <Floating side={side}>
      <span className={styles.button} data-shown={isShown || undefined}>
        <Tap
          onTap={goUp}
          // A tap that first stops a list which still runs on brings no click. A swipe that scrolls nothing ends here too.
          onPointerUp={({ pointerType, currentTarget, clientX, clientY }) => {
            const isTap = currentTarget.contains(document.elementFromPoint(clientX, clientY));
            if (pointerType === 'touch' && isTap) goUp();
          }}
          aria-label={s.toTop}
          className={styles.circle}
        >
          <VantorelIcon icon="arrowUp" size={20} />
        </Tap>
      </span>
    </Floating>
  );
}
