/*
 * Opens two bottom sheets from outside the component tree: one on how a won lot is delivered, one
 * for the delivery address alone. Both go through the same helper, which marks the user's details
 * as stale before showing anything. The information sheet loads the sale by its id and then runs a
 * two-step flow whose second step is the same address form that the other sheet shows alone.
 * Saving closes whichever sheet the form is in.
 */
import type { ReactNode } from 'react';
import type { DozSale } from '#backend/api/sale';
import { userDetailsProvider } from '#backend/session';
import type { Behind } from '#domain/doors';
import { RegistrationPostalAddressFormLayout } from '#flows/address/postal-address-form-layout';
import { StepLoader } from '#flows/step-layout';
import { type S, useTexts } from '#l10n/s';
import { DeliverySection } from '#lots/delivery-section';
import { navigatorProvider, useLayer, useNavigator } from '#navigation/react';
import { dataOf } from '#state/async';
import { useContainer, useWatch } from '#state/react';
import { saleProvider } from '#stores/catalogue/sale';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { colors } from '#theme/colors';
import { VantorelButton } from '#theme/controls/button';
import { VantorelBottomSheet } from '#theme/layers/bottom-sheet';
import { VantorelTooltip } from '#theme/layers/tooltip';
import { VantorelStepper } from '#theme/pages/stepper';
import styles from './delivery-sheets.module.css';

/**
 * Taken from the signature of one of the openers, so that the helper accepts just what they are
 * handed.
 */
type Reader = Parameters<Behind<'deliveryAddress'>>[0];

/**
 * The navigator is read from the ref because no hook can be used here. The promise settles when
 * the one from the bottom sheet does.
 */
async function show(ref: Reader, label: (s: S) => string, content: ReactNode, shrinkWrap: boolean) {
  // Another device may have changed the address.
  ref.invalidate(userDetailsProvider);
  await VantorelBottomSheet.show(ref.read(navigatorProvider), {
    label,
    // The element is made by the caller beforehand, and the builder returns that same one whenever
    // it is called.
    builder: () => content,
    shrinkWrap,
    padding: '0',
    backgroundColor: colors.grey900,
  });
}

export const openDeliveryInformation: Behind<'deliveryInformation'> = (ref, lot) =>
  show(ref, (s) => s.deliveryInformationTitle, <DeliveryInformationPopup {...lot} />, false);

/**
 * The form stands alone here and gets no onBack, as there is no earlier step to return to.
 */
export const openDeliveryAddress: Behind<'deliveryAddress'> = (ref) =>
  show(ref, (s) => s.deliveryAdressTitle, <ModifyDeliveryAddressScreen />, true);

/** Closes the sheet once the house has the address. */
function ModifyDeliveryAddressScreen({ onBack }: { onBack?: () => void }) {
  const s = useTexts();
  const navigator = useNavigator();
  // Closing by layer id ends the whole sheet, even when the form was reached as the second step of
  // the information flow.
  const { id } = useLayer();
  return (
    <RegistrationPostalAddressFormLayout
      isDelivery
      title={s.deliveryAdressTitle}
      onBack={onBack}
      onSaved={() => navigator.close(id)}
    />
  );
}

/** How a lot that the user has won gets to them, and for how much. */
function DeliveryInformationPopup({ lotId, saleId }: { lotId: number; saleId: number }) {
  const state = useWatch(saleProvider(saleId));
  const sale = dataOf(state);
  // A sale that is already known stays on screen during a reload. Without one, this test comes
  // before the error so that a retry, which may still carry the old error while loading, shows the
  // loader.
  if (!sale && (state.kind === 'loading' || state.isLoading)) return <StepLoader />;
  if (!sale && state.kind === 'error') return <Failed saleId={saleId} />;
  return (
    <VantorelStepper
      showProgress={false}
      initialStep={0}
      steps={[
        ({ next }) => <Information key="information" lotId={lotId} sale={sale} onChangeAddress={next} />,
        ({ back }) => <ModifyDeliveryAddressScreen key="address" onBack={back} />,
      ]}
    />
  );
}

/**
 * Retrying only invalidates the sale. The popup watches that same provider, so it swaps this view
 * for the loader or the stepper by itself.
 */
function Failed({ saleId }: { saleId: number }) {
  const s = useTexts();
  const container = useContainer();
  return (
    <div className={styles.failed}>
      <VantorelTooltip mode="error" text={s.queryErrorUnknown} closable={false} />
      <VantorelButton
        type="outlined"
        size="expanded"
        label={s.retry}
        onTap={() => container.invalidate(saleProvider(saleId))}
      />
    </div>
  );
}

interface InformationProps {
  lotId: number;
  /**
   * The stepper can be reached without a sale, in which case the delivery section gets no solution
   * of the house and an empty list of transporters.
   */
  sale: DozSale | undefined;
  onChangeAddress: () => void;
}

function Information({ lotId, sale, onChangeAddress }: InformationProps) {
  const s = useTexts();
  return (
    <div className={styles.information}>
      <VantorelLabel text={s.deliveryInformationTitle} size="titleEdito" medium as="h2" textAlign="center" />
      <div className={styles.hint}>
        <VantorelIcon icon="information" />
        <VantorelLabel text={s.deliveryInformationContentShippingPart} size="paragraph500" as="p" />
      </div>
      <DeliverySection
        lotId={lotId}
        auctionHouseSolution={sale?.auctioneerCard?.transporterService}
        transporters={sale?.transporters ?? []}
        onChangeAddress={onChangeAddress}
      />
    </div>
  );
}
