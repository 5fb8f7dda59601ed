/*
 * A band with the lot's first photo, its label and its estimates, and a favourites button if the
 * caller wants one. The photo and the estimates are left out when the lot has none, while the
 * label stays.
 */
import type { LotContext } from '#domain/lot-context';
import { useTexts } from '#l10n/s';
import { useWatch } from '#state/react';
import { viewerProvider } from '#stores/user/viewer';
import { VantorelLabel } from '#theme/basics/label';
import { colors } from '#theme/colors';
import styles from './lot-info-in-dialog.module.css';
import { OrderDialogImage } from './photos/order-dialog-image';
import { FavoritesCta } from './tiles/favorites-cta';

/** Says at the top of a sheet which lot it is about. */
export function LotInfoInDialog({ lot, withFavorite }: { lot: LotContext; withFavorite: boolean }) {
  const s = useTexts();
  // The list of photos depends on the viewer, so it is worked out again when the viewer changes;
  // an empty list gives undefined here.
  const photo = lot.getPhotos(useWatch(viewerProvider))[0];
  return (
    <div className={styles.band}>
      {photo && (
        <span className={styles.image}>
          <OrderDialogImage photo={photo} />
        </span>
      )}
      <div className={styles.texts}>
        <VantorelLabel text={lot.label(s)} size="paragraph500" maxLines={1} overflow="ellipsis" />
        {lot.estimates && <VantorelLabel text={lot.estimates} size="paragraph500" color={colors.grey200} />}
      </div>
      {withFavorite && <FavoritesCta lotId={lot.id} width={48} height={48} />}
    </div>
  );
}
