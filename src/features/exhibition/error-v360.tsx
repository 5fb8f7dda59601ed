/*
 * Shows that loading failed, in two ways: a lasting message on the page and a toast with the
 * action to try again. An effect ties the toast to this component and to its layer, so it goes
 * when either does.
 */
import { useEffect, useEffectEvent } from 'react';
import { useTexts } from '#l10n/s';
import { useLayer } from '#navigation/react';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { colors } from '#theme/colors';
import { NotificationSnackBar } from '#theme/layers/snack-bar';
import styles from './error-v360.module.css';

/** Neither the room nor its picture came; a toast offers to try again for as long as this is shown. */
export function ErrorV360({ onRetry }: { onRetry: () => void }) {
  const s = useTexts();
  const { closing } = useLayer();
  // Calls the latest onRetry without being a dependency of the effect. Otherwise a parent that
  // passes a new function on each render would restart the toast each time.
  const retry = useEffectEvent(onRetry);
  useEffect(() => {
    // When the layer starts to close, the effect runs again: its cleanup takes the toast away, and
    // no new one follows.
    if (closing) return;
    return NotificationSnackBar.showAsToast((s) => s.getV360Error, 'error', {
      ctaLabel: (s) => s.retry,
      duration: 20_000,
      onTap: () => retry(),
    });
  }, [closing]);
  return (
    <div className={styles.error}>
      <VantorelIcon icon="cross" size={32} color={colors.textPrimary} />
      <VantorelLabel text={s.errorWhileLoading} size="titleEdito" as="h2" textAlign="center" />
      <VantorelLabel text={s.errorWhileLoadingPleaseRetry} size="paragraph500" as="p" textAlign="center" />
    </div>
  );
}
