/*
 * Puts the localized withdrawn text on one auto-sized line inside a veil; the caller decides when
 * to show it.
 */
import { useTexts } from '#l10n/s';
import { VantorelLabel } from '#theme/basics/label';
import styles from './withdrawn-blurred-effect.module.css';

/** Veils the picture of a withdrawn lot. */
export function WithdrawnBlurredEffect() {
  const s = useTexts();
  return (
    <span className={styles.veil}>
      <VantorelLabel text={s.withdrawn} size="title100" maxLines={1} autoSize />
    </span>
  );
}
