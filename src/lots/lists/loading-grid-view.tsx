import { useEffect } from 'react';
import { getCurrencySymbol } from '#l10n/money';
import { useAdaptative } from '#theme/adaptative';
import { ShimmerCard } from '#theme/basics/shimmer';
import { masonry } from './masonry';
import { skeletonHeights } from './staggered-view-lot';
import styles from './staggered-view-lot.module.css';

/** Stands where the first lots of a list will be. */
export function LoadingGridView() {
  // A browser's first amount takes long, and the lots are still on their way.
  useEffect(() => void setTimeout(getCurrencySymbol), []);
  const gap = useAdaptative().size === 'tablet' ? 10 : 8;
  const { columns, tops, height } = masonry(skeletonHeights, 2, gap);
  return (
    <div className={styles.grid} style={{ height }} aria-busy>
      {skeletonHeights.map((cellHeight, index) => (
        <div
          key={tops[index]! * 2 + columns[index]!}
          className={styles.cell}
          style={{
            top: tops[index],
            height: cellHeight,
            left: columns[index] === 0 ? 0 : `calc(50% + ${gap / 2}px)`,
            width: `calc(50% - ${gap / 2}px)`,
          }}
        >
          <ShimmerCard height={cellHeight} />
        </div>
      ))}
    </div>
  );
}
