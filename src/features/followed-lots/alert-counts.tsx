/*
 * Draws two counts: the alerts in progress as a text beside a bell, and the lots found by one
 * alert as a bare number.
 */
import type { MobileAlert } from '#backend/api/alert';
import { useTexts } from '#l10n/s';
import { IconLabel } from '#theme/basics/icon-label';
import { VantorelLabel } from '#theme/basics/label';
import { colors } from '#theme/colors';
import styles from './alert-counts.module.css';

export function AlertCount({ count }: { count: number }) {
  const s = useTexts();
  return (
    <IconLabel
      leadingIcon="bell"
      iconSize={3}
      label={s.numberOfAlertsInProgress(count)}
      labelSize="paragraph500"
    />
  );
}

/** How many lots an alert has found, as far as that is known. */
export function HitCount({ alert: { hitCount } }: { alert: MobileAlert }) {
  // A count of 0 is known and drawn, without the highlight. There the attribute gets undefined,
  // which leaves it out, whereas React would write false as text.
  if (hitCount === undefined) return null;
  return (
    <span className={styles.count} data-found={hitCount > 0 || undefined}>
      <VantorelLabel
        text={String(hitCount)}
        size="paragraph600"
        medium
        color={hitCount > 0 ? colors.textOnAccent : undefined}
      />
    </span>
  );
}
