/*
 * Decides which single control a user sees on the way to a bid, one stage at a time. The live sale
 * is turned into a context, the context leads to the user's registration, and only a registered
 * user gets the button that starts bidding. That button opens a popup about the fees. Confirming
 * it calls back to the parent, which owns the flag and hands it down again as isTakingPart, and
 * then the bid input takes the button's place.
 */
import { useMemo } from 'react';
import type { DozSale } from '#backend/api/sale';
import { SaleContext } from '#domain/sale-context';
import { showable } from '#domain/showable';
import { useTexts } from '#l10n/s';
import { SaleRegistrationCta } from '#lots/sales/sale-registration-cta';
import { useLayer, useNavigator } from '#navigation/react';
import { dataOf } from '#state/async';
import { useWatch } from '#state/react';
import { saleRegistrationProvider } from '#stores/bidding/registrations';
import { useAdaptative } from '#theme/adaptative';
import { VantorelGap } from '#theme/basics/gap';
import { VantorelButton } from '#theme/controls/button';
import { VantorelUnlockSlider } from '#theme/controls/unlock-slider';
import { VantorelPopup } from '#theme/layers/popup';
import { VantorelInfoSection } from '#theme/pages/info-section';
import { LiveBidInput } from './live-bid-input';
import { currentLiveLotProvider, liveSaleProvider } from './live-providers';

interface Props {
  saleId: number;
  /**
   * Held by the parent, so it outlasts a change of lot in here.
   */
  isTakingPart: boolean;
  onTakingPart: () => void;
  isForProsOnly: boolean;
}

/** The next step towards a bid: to register, to take part, to bid. */
export function LiveMainCta(props: Props) {
  const sale = useWatch(liveSaleProvider(props.saleId));
  // The memo keeps one context object for as long as the sale object is the same, since the
  // registration is looked up by that context.
  const context = useMemo(() => sale && showable([sale], SaleContext.fromDozSale)[0], [sale]);
  return sale && context && <Registered {...props} sale={sale} context={context} />;
}

function Registered({ sale, context, ...props }: Props & { sale: DozSale; context: SaleContext }) {
  const s = useTexts();
  const registration = useWatch(saleRegistrationProvider(context));
  if (registration.kind === 'loading')
    return <VantorelButton type="primary" size="expanded" label={s.liveSaleRegister} loading />;
  const state = dataOf(registration);
  // Nothing is drawn when the registration came back without data or the user is already
  // pre-registered.
  if (!state || state.kind === 'alreadyPreRegistered') return null;
  if (state.kind !== 'alreadyRegistered') return <SaleRegistrationCta sale={context} origin="sale" />;
  return <LiveSaleParticipateCta {...props} fees={sale.fees ?? 0} />;
}

function LiveSaleParticipateCta(props: Props & { fees: number }) {
  const { saleId, isTakingPart, onTakingPart, isForProsOnly, fees } = props;
  const s = useTexts();
  const navigator = useNavigator();
  const isTablet = useAdaptative().size === 'tablet';
  // Only the id is picked: bids on the same lot leave the key below alone, so a half-typed amount
  // survives them.
  const lotId = useWatch(currentLiveLotProvider(saleId), (lot) => lot?.lot.id);
  // A new lot begins without what was typed for the last one.
  if (isTakingPart) return <LiveBidInput key={lotId} saleId={saleId} isForProsOnly={isForProsOnly} />;
  const ask = async () => {
    const isConfirmed = await VantorelPopup.show<boolean>(navigator, {
      title: s.liveSaleStartConfirmationTitle,
      margin: isTablet ? '16px 20dvw' : '16px',
      child: <LiveSaleStartConfirmationPopup fees={fees} />,
    });
    // Only a truthy result, such as the true that the slider closes with, starts the bidding.
    if (isConfirmed) onTakingPart();
  };
  return <VantorelButton type="primary" size="expanded" label={s.liveSaleStart} onTap={() => void ask()} />;
}

/** Whoever bids has read once what comes on top of a bid. */
function LiveSaleStartConfirmationPopup({ fees }: { fees: number }) {
  const s = useTexts();
  const navigator = useNavigator();
  const { id } = useLayer();
  return (
    <>
      <VantorelInfoSection text={s.liveSaleStartConfirmationDescription(fees)} />
      <VantorelGap spacing={8} />
      <VantorelUnlockSlider
        label={s.liveSaleStartConfirmationSwipe}
        onConfirm={() => navigator.close(id, true)}
      />
    </>
  );
}
