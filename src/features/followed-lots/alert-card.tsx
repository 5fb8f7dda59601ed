/*
 * Draws an alert as a card with photos, its query and its number of hits, and a placeholder for
 * the time before. The photo paths of the first lots go through one provider that turns them into
 * URLs. A tap on the photos opens either the single lot or the alert's list, while the cross on
 * top asks to delete.
 */
import type { MobileAlert } from '#backend/api/alert';
import { useTexts } from '#l10n/s';
import { PhotosBlockPreview } from '#lots/photos/photos-block-preview';
import { useNavigator } from '#navigation/react';
import { imageUrlProvider } from '#services/pictures';
import { family } from '#state/provider';
import { useWatch } from '#state/react';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { RoundedHighlighter } from '#theme/basics/rounded-highlighter';
import { ShimmerContainer } from '#theme/basics/shimmer';
import { Tap } from '#theme/basics/tap';
import styles from './alert-card.module.css';
import { confirmDeleteAlert } from './delete-alert';

/**
 * Gathers the URL providers of all paths into one list in the same order, so the card watches a
 * single provider however many photos there are.
 */
const photoUrlsProvider = family((ref, paths: readonly string[]) =>
  paths.map((path) => ref.watch(imageUrlProvider({ source: 'lot', type: 'phare', path }))),
);

/** A saved search with the first lots that it has found. */
export function AlertCard({ alert }: { alert: MobileAlert }) {
  const s = useTexts();
  const navigator = useNavigator();
  const { id: alertId, query, hitCount = 0, firstLotsData = [] } = alert;
  // An empty array vanishes in flatMap, so a lot without a photo or with an empty path leaves no
  // gap.
  const photos = useWatch(photoUrlsProvider(firstLotsData.flatMap(({ photo }) => photo?.path || [])));
  const open = () => {
    const lotId = firstLotsData[0]?.id;
    // Only a single hit with a known id skips the list; 0 or 5 hits, or one hit without lot data,
    // lead to it.
    if (hitCount === 1 && lotId !== undefined) {
      // Without the const assertion the origin would widen to any string.
      const params = { alertId, lotId, origin: 'singleHitAlert', selected: lotId, query } as const;
      void navigator.goTo('LotDetailsLayout', params);
    } else void navigator.goTo('LotPerAlertPage', { alertId });
  };
  return (
    <article className={styles.card}>
      <PhotosBlockPreview
        photos={photos}
        onTap={open}
        aria-label={query}
        overlays={
          <Tap
            aria-label={`${s.deleteMyAlert}: ${query}`}
            className={styles.delete}
            onTap={() => void confirmDeleteAlert(navigator, alert)}
          >
            <span className={styles.circle}>
              <VantorelIcon icon="cross" size={12} />
            </span>
          </Tap>
        }
      />
      <div className={styles.bar}>
        <VantorelLabel text={query} size="paragraph500" maxLines={1} overflow="ellipsis" />
        <RoundedHighlighter text={String(hitCount)} />
      </div>
    </article>
  );
}

/**
 * The caller picks the element, so that the placeholder can also stand directly in a list.
 */
export const LoadingAlertCard = ({ as: Element = 'div' }: { as?: 'div' | 'li' }) => (
  <Element className={styles.loading}>
    <ShimmerContainer width="100%" height="100%" radius="var(--radius300)" />
  </Element>
);
