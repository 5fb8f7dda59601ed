/*
 * An inline notice opens a bottom sheet that explains it, through the navigator. The sheet's
 * button then closes that sheet by layer id, so the notice keeps no open or closed state of its
 * own.
 */
import { useTexts } from '#l10n/s';
import { useLayer, useNavigator } from '#navigation/react';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { Tap } from '#theme/basics/tap';
import { colors } from '#theme/colors';
import { VantorelButton } from '#theme/controls/button';
import { VantorelBottomSheet } from '#theme/layers/bottom-sheet';
import styles from './lot-sections.module.css';

/** Tells that the bids are still too low for the seller, and explains it on a tap. */
export function NotReachedReservePriceTip() {
  const s = useTexts();
  const navigator = useNavigator();
  const explain = () =>
    VantorelBottomSheet.show(navigator, {
      builder: () => <ReservePriceDisclaimerModal />,
      title: (s) => s.minimumPrice,
    });
  return (
    <Tap className={styles.reserve} onTap={() => void explain()}>
      <VantorelLabel text={s.minimumPrice} size="paragraph500" color={colors.grey200} />
      <VantorelIcon icon="information" color={colors.grey200} />
    </Tap>
  );
}

function ReservePriceDisclaimerModal() {
  const s = useTexts();
  const navigator = useNavigator();
  // This id names the layer that the modal itself is drawn in. It has to be read here: the tip
  // sits outside the sheet, so its own layer would be another one.
  const { id } = useLayer();
  return (
    <div className={styles.sheet}>
      <VantorelLabel text={s.minimumPriceDisclaimer} size="paragraph500" as="p" />
      <VantorelButton
        type="primary"
        size="expanded"
        label={s.reservePriceDisclaimer}
        onTap={() => navigator.close(id)}
      />
    </div>
  );
}
