/*
 * Shows a lot's photos, or a placeholder when there are none for this viewer, and adds a switch
 * for mature content. The viewer's state decides both which photos there are and whether the
 * switch appears. A tap on the switch stores the opposite preference and invalidates the provider
 * that depends on it, so the choice comes back through the stores and not through local state.
 */
import { useMemo } from 'react';
import { type DozLot, DozLotSaleTypeEnum } from '#backend/api/lot';
import { LotContext } from '#domain/lot-context';
import { useTexts } from '#l10n/s';
import { VantorelImagePlaceholder } from '#lots/photos/lot-image';
import { PhotoCaroussel } from '#lots/photos/photo-caroussel';
import { sharedPreferencesProvider, VantorelPreferenceKey } from '#services/preferences';
import { useContainer, useWatch } from '#state/react';
import { shouldDisplayMatureProvider, viewerProvider } from '#stores/user/viewer';
import { VantorelIcon } from '#theme/basics/icon';
import { Tap } from '#theme/basics/tap';
import { colors } from '#theme/colors';
import styles from './lot-photos.module.css';

/** Lots have photos also in sales of kinds that the app doesn't handle. */
const pictured = (lot: DozLot) =>
  LotContext.fromDozLot(lot.rebuild({ saleType: DozLotSaleTypeEnum.CATALOGUE, date: lot.date ?? 0 }));

/** The photos at the head of a lot's page. */
export function LotPhotos({ lot, isWon }: { lot: DozLot; isWon: boolean }) {
  const viewer = useWatch(viewerProvider);
  // Depends on the lot alone, because the viewer is handed to `getPhotos` on each render instead.
  const context = useMemo(() => pictured(lot), [lot]);
  return (
    <div className={styles.photos}>
      {context.getPhotos(viewer).length === 0 ? (
        <div className={styles.empty}>
          <VantorelImagePlaceholder />
        </div>
      ) : (
        <div className={styles.carousel}>
          <PhotoCaroussel lot={context} cacheType={isWon ? 'tendered' : 'lot'} />
        </div>
      )}
      {context.censorship === 'mature' && viewer.isVerified && <MatureSwitch isShown={viewer.showsMature} />}
    </div>
  );
}

/** Holds for all lots. Only those whose age is known can choose. */
function MatureSwitch({ isShown }: { isShown: boolean }) {
  const s = useTexts();
  const container = useContainer();
  const toggle = async () => {
    const preferences = container.read(sharedPreferencesProvider);
    // Awaited before the provider is invalidated, which could otherwise be computed again from the
    // old preference. If the write fails, the provider is left as it was.
    await preferences.setBool(VantorelPreferenceKey.shouldDisplayMatureContent, !isShown);
    container.invalidate(shouldDisplayMatureProvider);
  };
  // The icon tells what a tap will do, closed eyes while the content is shown, whereas
  // `aria-checked` tells how things stand now.
  return (
    <Tap
      className={styles.switch}
      role="switch"
      aria-checked={isShown}
      aria-label={s.showMature}
      onTap={() => void toggle()}
    >
      <VantorelIcon icon={isShown ? 'closedEyes' : 'eyes'} size={24} color={colors.grey900} />
    </Tap>
  );
}
