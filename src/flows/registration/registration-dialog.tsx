/*
 * Opens the sheet that takes a user from the terms of a sale to the end of the registration. It
 * waits for the registration to be known and then starts at the terms or, if there is one already,
 * at the end step. A registration made here is sorted by its status: it either closes the sheet
 * with a toast or moves on to what is still missing.
 */
import { useState } from 'react';
import type { RegistrationInfo } from '#backend/api/registration';
import type { Behind } from '#domain/doors';
import { LotContext } from '#domain/lot-context';
import type { SaleContext } from '#domain/sale-context';
import { showable } from '#domain/showable';
import { navigatorProvider, useLayer, useNavigator } from '#navigation/react';
import { dataOf } from '#state/async';
import { useWatch } from '#state/react';
import { getSaleRegistrationProvider } from '#stores/bidding/registrations';
import { colors } from '#theme/colors';
import { VantorelBottomSheet } from '#theme/layers/bottom-sheet';
import { NotificationSnackBar } from '#theme/layers/snack-bar';
import { VantorelStepper } from '#theme/pages/stepper';
import { paidDepositsProvider } from '../payment/paid-deposits';
import { StepLoader } from '../step-layout';
import { RegistrationCreationStep } from './registration-creation-step';
import { RegistrationEndStep } from './registration-end-step';

export const openRegistration: Behind<'registerForSale'> = async (ref, { sale, lot }) => {
  // Without a lot the list is empty, so about is undefined and the sheet speaks of the sale alone.
  const [about] = showable(lot ? [lot] : [], LotContext.fromDozLot);
  // Else the sheet opens with a loader, and without the heading that names it to screen readers.
  await ref.read(paidDepositsProvider.future);
  await VantorelBottomSheet.show(ref.read(navigatorProvider), {
    builder: () => <RegistrationDialog sale={sale} lot={about} />,
    padding: '0',
    backgroundColor: colors.grey900,
    shrinkWrap: false,
    maxHeight: 'calc(90dvh - var(--tablet) * 30dvh)',
  });
};

interface Props {
  sale: SaleContext;
  lot: LotContext | undefined;
}

/** From the terms of a sale to the word that the user may bid. */
function RegistrationDialog(props: Props) {
  // The steps are mounted once loading is over, because they choose their starting point at the
  // first render and do not correct it later.
  const registration = useWatch(getSaleRegistrationProvider(props.sale.id));
  return registration.kind === 'loading' ? (
    <StepLoader />
  ) : (
    <Steps {...props} registration={dataOf(registration)} />
  );
}

function Steps({ sale, lot, registration }: Props & { registration: RegistrationInfo | undefined }) {
  // Fixed at the first render. Creating a registration refreshes the list watched above, so a
  // value computed anew would jump from 0 to 1 while the first step is still at work.
  const [initialStep] = useState(registration ? 1 : 0);
  const navigator = useNavigator();
  const { id } = useLayer();
  // Applies to a registration just made. Whoever comes back with an earlier one starts at the end
  // step and does not pass through here.
  const goOn = ({ status }: RegistrationInfo, next: () => void) => {
    switch (status?.name) {
      case 'PENDING':
        navigator.close(id);
        NotificationSnackBar.showAsToast((s) => s.registrationNotificationPending, 'info');
        return;
      case 'REFUSED':
        navigator.close(id);
        NotificationSnackBar.showAsToast((s) => s.registrationRefused, 'error');
        return;
      // Takes in VALID and PRE_REGISTERED as well as a missing status; the end step works out what
      // each of them needs.
      default:
        next();
    }
  };
  return (
    <VantorelStepper
      showProgress={false}
      initialStep={initialStep}
      steps={[
        ({ next }) => (
          <RegistrationCreationStep
            key="creation"
            sale={sale}
            onCreated={(registration) => goOn(registration, next)}
          />
        ),
        () => <RegistrationEndStep key="rest" sale={sale} lot={lot} />,
      ]}
    />
  );
}
