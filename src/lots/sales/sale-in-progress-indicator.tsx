import type { SaleContext } from '#domain/sale-context';
import { useTexts } from '#l10n/s';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { colors } from '#theme/colors';
import styles from './sale-in-progress-indicator.module.css';

/** Says that a room is open or that the lots of a timed sale are ending; nothing otherwise. */
export function SaleInProgressIndicator({ sale }: { sale: SaleContext }) {
  const s = useTexts();
  const isLive = sale.isLiveInProgress;
  if (!isLive && !sale.isOnlineClosing) return null;
  return (
    <div className={styles.pill}>
      {isLive ? <span className={styles.dot} /> : <VantorelIcon icon="timer" size={12} />}
      <VantorelLabel
        text={isLive ? s.liveLabel : s.closingLabel}
        size="paragraph600"
        medium
        maxLines={1}
        color={colors.textOnAccent}
      />
    </div>
  );
}
