import styles from './close-button.module.css';
import { VantorelIcon } from './icon';
import { spoken } from './spoken';
import { Tap } from './tap';

export function CloseButton({ onTap }: { onTap: () => void }) {
  return (
    <Tap onTap={onTap} aria-label={spoken('close')}>
      <span className={styles.box}>
        <VantorelIcon icon="cross" />
      </span>
    </Tap>
  );
}
