/*
 * Puts a cross icon on a Tap and names it through extraText, since the button shows no words.
 */
import { extraText } from '#l10n/extra-texts';
import styles from './close-button.module.css';
import { VantorelIcon } from './icon';
import { Tap } from './tap';

export function CloseButton({ onTap }: { onTap: () => void }) {
  return (
    <Tap onTap={onTap} aria-label={extraText('close')}>
      <span className={styles.box}>
        <VantorelIcon icon="cross" />
      </span>
    </Tap>
  );
}
