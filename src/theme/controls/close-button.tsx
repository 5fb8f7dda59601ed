import { extraText } from '#l10n/extra-texts';
import { VantorelIcon } from '../basics/icon';
import { Tap } from '../basics/tap';
import styles from './close-button.module.css';

export function CloseButton({ onTap }: { onTap: () => void }) {
  return (
    <Tap onTap={onTap} aria-label={extraText('close')}>
      <span className={styles.box}>
        <VantorelIcon icon="cross" />
      </span>
    </Tap>
  );
}
