/*
 * Explains in a bottom sheet what is special about a sale of a public body or a clearance, with a
 * way to the terms and a button that closes it. Callers go through show, which turns the
 * auctioneer's type into the one flag that picks both title and body, and opens nothing for other
 * types.
 */
import type { AuctioneerCardCpTypeEnum } from '#backend/api/auctioneer';
import { useDoor } from '#domain/doors';
import { useTexts } from '#l10n/s';
import type { Navigator } from '#navigation/navigator';
import { useLayer, useNavigator } from '#navigation/react';
import { VantorelLabel } from '#theme/basics/label';
import { Tap } from '#theme/basics/tap';
import { VantorelButton } from '#theme/controls/button';
import { VantorelBottomSheet } from '#theme/layers/bottom-sheet';
import styles from './sale-info-dialog.module.css';

/** Explains what a sale of a public body or a clearance is. */
export function SaleInfoDialog({ isCollectivity }: { isCollectivity: boolean }) {
  const s = useTexts();
  const navigator = useNavigator();
  // The id of the layer that the dialog lies in, so the button closes this very layer.
  const { id } = useLayer();
  const openPolicy = useDoor('policy');
  return (
    <div className={styles.dialog}>
      <VantorelLabel
        text={isCollectivity ? s.saleInfoDialogBodyCollectivity : s.saleInfoDialogBodyStocker}
        size="paragraph500"
        as="p"
      />
      <Tap onTap={() => void openPolicy('terms')}>
        <VantorelLabel text={s.SaleInfoDialogCguCta} size="paragraph500" underline />
      </Tap>
      <VantorelButton
        type="primary"
        size="expanded"
        label={s.continueLabel}
        onTap={() => navigator.close(id)}
        className={styles.button}
      />
    </div>
  );
}

SaleInfoDialog.show = async (navigator: Navigator, type: AuctioneerCardCpTypeEnum | undefined) => {
  const isCollectivity = type?.name === 'COLLECTIVITY';
  // An undefined type returns here too. Past this line a false flag can only mean STOCKER, which
  // is why a boolean is enough for the texts.
  if (!isCollectivity && type?.name !== 'STOCKER') return;
  await VantorelBottomSheet.show(navigator, {
    title: (s) => (isCollectivity ? s.saleInfoDialogTitleCollectivity : s.saleInfoDialogTitleStocker),
    builder: () => <SaleInfoDialog isCollectivity={isCollectivity} />,
  });
};
