/*
 * Draws a row with an optional icon, the texts and an optional close cross inside one tap area
 * that covers the whole box. The component keeps no state: what can be tapped follows from which
 * callbacks are given. The type only reaches the stylesheet as `data-kind`; icon and texts share
 * one colour for each type.
 */
import { useTexts } from '#l10n/s';
import { VantorelIcon, type VantorelIconsType } from '../basics/icon';
import { VantorelLabel } from '../basics/label';
import { Tap } from '../basics/tap';
import styles from './notification-layout.module.css';

export type NotificationType = 'error' | 'info' | 'success';

interface Props {
  type: NotificationType;
  title: string;
  body?: string;
  leftIcon?: VantorelIconsType;
  /**
   * Drawn only together with `onTap`, and tapping it calls that same callback; a label on its own
   * shows nothing.
   */
  ctaLabel?: string;
  onTap?: () => void;
  onClose?: () => void;
}

/** The framed message box of toasts and notices. */
export function NotificationLayout({ type, title, body, leftIcon, ctaLabel, onTap, onClose }: Props) {
  const s = useTexts();
  const color = 'var(--words)';
  return (
    <Tap onTap={onTap} holdsTaps={!!onTap} aria-label={onTap && title} className={styles.box}>
      <div className={styles.row} data-kind={type}>
        {leftIcon && <VantorelIcon icon={leftIcon} color={color} />}
        <div className={styles.texts}>
          <VantorelLabel as="p" text={title} size="paragraph500" medium color={color} />
          {body && <VantorelLabel as="p" text={body} size="paragraph500" color={color} />}
          {ctaLabel && onTap && (
            <Tap onTap={onTap} padding="8px 0">
              <VantorelLabel text={ctaLabel} size="link" underline color={color} />
            </Tap>
          )}
        </div>
        {onClose && (
          <Tap onTap={onClose} aria-label={s.close} className={styles.close}>
            <VantorelIcon icon="cross" color={color} />
          </Tap>
        )}
      </div>
    </Tap>
  );
}
