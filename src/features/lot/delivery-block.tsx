/*
 * Shows how a lot can be delivered, under a heading that opens an explanation in a bottom sheet.
 * `DeliverySection` draws the options from the transport service of the auctioneer and the
 * transporters of the sale. A change of address goes through the `deliveryAddress` door, which is
 * given the id of the lot.
 */
import type { DozLot } from '#backend/api/lot';
import { useDoor } from '#domain/doors';
import { useTexts } from '#l10n/s';
import { DeliverySection } from '#lots/delivery-section';
import { useLayer, useNavigator } from '#navigation/react';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { Tap } from '#theme/basics/tap';
import { colors } from '#theme/colors';
import { VantorelButton } from '#theme/controls/button';
import { VantorelBottomSheet } from '#theme/layers/bottom-sheet';
import sections from './lot-sections.module.css';

/** How a lot would get to the user. */
export function DeliveryBlock({ lot }: { lot: DozLot }) {
  const s = useTexts();
  const navigator = useNavigator();
  const changeAddress = useDoor('deliveryAddress');
  const explain = () =>
    VantorelBottomSheet.show(navigator, {
      // The sheet takes a function of the texts and not a finished title, so this `s` is its own
      // and hides the one of the block.
      title: (s) => s.deliveryInfoTitle,
      builder: () => <DeliveryInformation />,
    });
  return (
    <section className={sections.section}>
      <Tap className={sections.tappable} onTap={() => void explain()}>
        <VantorelLabel text={s.deliveryTitle} size="title100" medium as="h2" />
        <VantorelIcon icon="information" color={colors.grey200} />
      </Tap>
      <DeliverySection
        lotId={lot.id}
        auctionHouseSolution={lot.saleInfo.auctioneerCard?.transporterService}
        transporters={lot.saleInfo.transporters ?? []}
        onChangeAddress={() => void changeAddress(lot.id)}
      />
      <VantorelLabel text={s.optionalDelivery} size="paragraph500" color={colors.grey200} as="p" />
    </section>
  );
}

function DeliveryInformation() {
  const s = useTexts();
  const navigator = useNavigator();
  // Works only because the `builder` of the sheet renders this component: the layer found here is
  // the sheet. Taken in `DeliveryBlock` instead, the id would be that of the page, and the button
  // would close the page.
  const { id } = useLayer();
  return (
    <div className={sections.sheet}>
      <VantorelLabel text={s.deliveryInformationContentShippingPart} size="paragraph500" as="p" />
      <VantorelButton
        type="primary"
        size="expanded"
        label={s.lotDetailSwipeHelperCloseButton}
        onTap={() => navigator.close(id)}
      />
    </div>
  );
}
