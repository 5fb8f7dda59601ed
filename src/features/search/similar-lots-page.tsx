import type { DozLotCard } from '#backend/api/lot';
import { toCensorship } from '#domain/censorship';
import type { Behind } from '#domain/doors';
import { DozLotExtension } from '#domain/lot';
import { useTexts } from '#l10n/s';
import { LoadingGridView } from '#lots/lists/loading-grid-view';
import { LotGridView } from '#lots/lists/paginated-search-layout';
import { LotImage } from '#lots/photos/lot-image';
import { navigatorProvider, useLayer, useNavigator } from '#navigation/react';
import { dataOf } from '#state/async';
import { useContainer, useWatch } from '#state/react';
import { getLotProvider } from '#stores/catalogue/lot';
import { similarLotsProvider } from '#stores/catalogue/similar-lots';
import { viewerProvider } from '#stores/user/viewer';
import { VantorelLabel } from '#theme/basics/label';
import { colors } from '#theme/colors';
import { VantorelButton } from '#theme/controls/button';
import { VantorelBackButton } from '#theme/pages/back-button';
import { EmptyState } from '#theme/pages/empty-state';
import { ErrorLayout } from '#theme/pages/error-layout';
import { PageFrame } from '#theme/pages/page-frame';
import styles from './similar-lots-page.module.css';

/** What the house finds similar to a lot, which stays in sight above. */
export function SimilarLotsPage({ lotId }: { lotId: number }) {
  return (
    <PageFrame bar={<SimilarLotPageAppBar lotId={lotId} />}>
      <div className={styles.body}>
        <SimilarLots lotId={lotId} />
      </div>
    </PageFrame>
  );
}

export const openSimilarLots: Behind<'similarLots'> = async (ref, lotId) => {
  await ref.read(navigatorProvider).push(<SimilarLotsPage lotId={lotId} />);
};

function SimilarLots({ lotId }: { lotId: number }) {
  const s = useTexts();
  const container = useContainer();
  const navigator = useNavigator();
  const { id: layer } = useLayer();
  const lots = useWatch(similarLotsProvider(lotId));
  const open = ({ id }: DozLotCard) =>
    void navigator.pushWith('LotDetailsLayout', { lotId: id, origin: 'similarLots', selected: id });
  switch (lots.kind) {
    case 'loading':
      return <LoadingGridView />;
    case 'error':
      return <ErrorLayout onRetry={() => container.invalidate(similarLotsProvider.future(lotId))} />;
    case 'data':
      if (lots.value.length > 0) return <LotGridView lots={lots.value} onTap={open} tileOrigin="similar" />;
      return (
        <EmptyState
          icon="search"
          title={s.noResults}
          description={s.similarLotsEmptyTitle}
          action={
            <VantorelButton
              type="primary"
              size="expanded"
              label={s.registrationBack}
              onTap={() => navigator.close(layer)}
            />
          }
        />
      );
  }
}

function SimilarLotPageAppBar({ lotId }: { lotId: number }) {
  const lot = dataOf(useWatch(getLotProvider(lotId)));
  const viewer = useWatch(viewerProvider);
  return (
    <header className={styles.header}>
      <div className={styles.back}>
        <VantorelBackButton />
      </div>
      {lot && (
        <>
          <div className={styles.facts}>
            <VantorelLabel
              as="h1"
              text={lot.description ?? ''}
              size="paragraph500"
              maxLines={1}
              overflow="ellipsis"
            />
            <VantorelLabel
              text={DozLotExtension.estimates(lot) ?? ''}
              size="paragraph500"
              color={colors.grey200}
              maxLines={1}
              overflow="ellipsis"
            />
          </div>
          <div className={styles.photo}>
            <LotImage
              photo={DozLotExtension.getPhotos(lot, viewer)[0]}
              censorship={toCensorship(lot.censorship)}
              tileOrigin="similar"
              fit="contain"
            />
          </div>
        </>
      )}
    </header>
  );
}
