import { useEffect, useMemo, useState } from 'react';
import type { DozLotCard } from '#backend/api/lot';
import { S } from '#l10n/s';
import { SuccessGridView } from '#lots/staggered-view-lot';
import { useNavigator } from '#navigation/react';
import { itemsOf } from '#state/paginated';
import { useContainer, useWatch } from '#state/react';
import { paginatedRecommendedLotsNotifierProvider } from '#stores/recommended-lots';
import { VantorelButton } from '#theme/button';
import { VantorelIcon } from '#theme/icon';
import { VantorelLabel } from '#theme/label';
import { LoadMoreScrollController } from '#theme/load-more-scroll-controller';
import { VantorelLoader } from '#theme/loader';
import styles from './sales-layout.module.css';

const feed = paginatedRecommendedLotsNotifierProvider('popular');
const { notifier } = feed;

/** The home page: an endless feed of lots that the house recommends. */
export function SalesLayout() {
  const s = S.of();
  const container = useContainer();
  const lots = useWatch(feed, (state) => state.lots);
  const items = useMemo(() => itemsOf(lots), [lots]);
  const navigator = useNavigator();
  const open = ({ id }: DozLotCard) =>
    void navigator.goTo(`lot/${id}`, { origin: 'recommended', selected: id });
  const [scroll] = useState(() => new LoadMoreScrollController());

  useEffect(() => {
    const loadMore = () => void container.read(notifier).loadRecommendedBatchs();
    scroll.addLoadMoreCallback(loadMore);
    return () => scroll.removeLoadMoreCallback(loadMore);
  }, [container, scroll]);

  const hasMore = lots.kind !== 'fullyLoaded' && lots.kind !== 'initialLoadingFailed';
  return (
    <div className={styles.page} ref={scroll.attach}>
      <header className={styles.header}>
        <VantorelIcon icon="brisel" size={26} blendMode="dstIn" label="Brisel Online" />
      </header>
      <SuccessGridView
        lots={items}
        onTap={open}
        origin="recommended"
        isLoadingMore={lots.kind === 'loadingMore'}
      />
      <div className={styles.end} aria-busy={hasMore}>
        {hasMore && <VantorelLoader size="regular" />}
        {lots.kind === 'initialLoadingFailed' && (
          <>
            <VantorelLabel text={s.queryErrorUnknown} size="paragraph400" textAlign="center" as="p" />
            <VantorelButton
              type="primary"
              size="scaledDown"
              label={s.retry}
              onTap={() => void container.read(notifier).loadRecommendedBatchs(true)}
            />
          </>
        )}
      </div>
    </div>
  );
}
