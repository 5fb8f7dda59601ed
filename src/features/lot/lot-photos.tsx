import type { DozLot } from '#backend/api/lot';
import { DozLotExtension } from '#domain/lot';
import { LotContext } from '#domain/lot-context';
import { showable } from '#domain/showable';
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

/** The photos at the head of a lot's page. */
export function LotPhotos({ lot, isWon }: { lot: DozLot; isWon: boolean }) {
  const viewer = useWatch(viewerProvider);
  const isEmpty = DozLotExtension.getPhotos(lot, viewer).length === 0;
  const [context] = showable([lot], LotContext.fromDozLot);
  return (
    <div className={styles.photos}>
      {isEmpty || !context ? (
        <div className={styles.empty}>
          <VantorelImagePlaceholder />
        </div>
      ) : (
        <div className={styles.carousel}>
          <PhotoCaroussel lot={context} cacheType={isWon ? 'tendered' : 'lot'} />
        </div>
      )}
      {context?.censorship === 'mature' && viewer.isVerified && <MatureSwitch isShown={viewer.showsMature} />}
    </div>
  );
}

/** Holds for all lots. Only those whose age is known can choose. */
function MatureSwitch({ isShown }: { isShown: boolean }) {
  const s = useTexts();
  const container = useContainer();
  const toggle = async () => {
    const preferences = container.read(sharedPreferencesProvider);
    await preferences.setBool(VantorelPreferenceKey.shouldDisplayMatureContent, !isShown);
    container.invalidate(shouldDisplayMatureProvider);
  };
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
