/*
 * Opens a bottom sheet with a lot's photos, estimates, label and description. A caller passes its
 * navigator and the lot to show, which builds the sheet around Preview. Missing estimates become
 * an empty text, so the row with the tag remains.
 */
import type { LotContext } from '#domain/lot-context';
import { useTexts } from '#l10n/s';
import { PhotoCaroussel } from '#lots/photos/photo-caroussel';
import type { Navigator } from '#navigation/navigator';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelTag } from '#theme/basics/tag';
import { colors } from '#theme/colors';
import { VantorelBottomSheet } from '#theme/layers/bottom-sheet';
import styles from './live-lot-preview-dialog.module.css';

/** A lot's photos and description, without leaving the room. */
function Preview({ lot }: { lot: LotContext }) {
  const s = useTexts();
  return (
    <div className={styles.preview}>
      <PhotoCaroussel lot={lot} cacheType="lot" clip={false} height="40dvh" />
      <div className={styles.texts}>
        <div className={styles.row}>
          <VantorelTag icon="liveLevel" color={colors.accent}>
            <VantorelLabel text="LIVE" size="paragraph500" color={colors.textOnAccent} />
          </VantorelTag>
          <VantorelLabel text={lot.estimates ?? ''} size="paragraph500" />
        </div>
        <VantorelLabel as="h2" text={lot.label(s)} size="titleEdito" medium />
        <VantorelLabel as="p" text={lot.description} size="paragraph500" />
      </div>
    </div>
  );
}

/**
 * A plain object rather than a component: it is called from an event handler, so the navigator has
 * to be passed in instead of read with a hook.
 */
export const LiveLotPreviewDialog = {
  show: (navigator: Navigator, lot: LotContext) =>
    VantorelBottomSheet.show(navigator, {
      // Holds on to the lot given at opening, so the sheet keeps showing it when the sale moves
      // on.
      builder: () => <Preview lot={lot} />,
      maxHeight: '85dvh',
      backgroundColor: colors.grey900,
      padding: '0',
    }),
};
