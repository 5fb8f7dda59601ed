import { VantorelIcon } from '#theme/basics/icon';
import { ShimmerContainer, ShimmerText } from '#theme/basics/shimmer';
import { colors } from '#theme/colors';
import styles from './lot-skeleton.module.css';

export function LotSkeleton() {
  return (
    <div className={styles.skeleton} aria-busy>
      <ShimmerContainer height="40dvh" />
      <LoadingInfoLine />
      <LoadingInfoLine />
      <ShimmerText height={20} />
      <ShimmerText height={14} />
    </div>
  );
}

function LoadingInfoLine() {
  return (
    <div className={styles.line}>
      <VantorelIcon icon="calendarBlank" color={colors.grey500} />
      <ShimmerText height={14} />
    </div>
  );
}
