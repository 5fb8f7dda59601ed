/*
 * Puts a cross icon on a Tap and takes its spoken name from useTexts, as the button shows no
 * words.
 */
import { useTexts } from '#l10n/s';
import { VantorelIcon } from '../basics/icon';
import { Tap } from '../basics/tap';
import styles from './close-button.module.css';

export function CloseButton({ onTap }: { onTap: () => void }) {
  const s = useTexts();
  return (
    <Tap onTap={onTap} aria-label={s.close}>
      <span className={styles.box}>
        <VantorelIcon icon="cross" />
      </span>
    </Tap>
  );
}
