/*
 * Walks a visitor or a signed-in user through the pages that the account still needs, and through
 * registering for a sale where one is given. AuthStepper loads the missing steps and the user's
 * registrations as one start value, and shows a loader, an error page with a retry, or the pages.
 * Steps copies that value into state of its own, adds steps that turn up later, and derives from
 * it the row of pages for VantorelStepper. While the flow is mounted, a draft with the ids of sale
 * and lot is kept beside it.
 */
import { type ReactElement, useEffect, useState } from 'react';
import { isAuthenticatedProvider, userDetailsProvider } from '#backend/session';
import type { LotContext } from '#domain/lot-context';
import type { SaleContext } from '#domain/sale-context';
import { useTexts } from '#l10n/s';
import { useLayer, useNavigator } from '#navigation/react';
import { drafts } from '#platform/drafts';
import { asyncFamily, dataOf } from '#state/async';
import { useContainer, useListen, useWatch } from '#state/react';
import { isDepositRequiredProvider, registrationsProvider } from '#stores/bidding/registrations';
import { type AuthStep, authStepsProvider } from '#stores/user/auth-steps';
import { VantorelLabel } from '#theme/basics/label';
import { CloseButton } from '#theme/controls/close-button';
import { ErrorLayout } from '#theme/pages/error-layout';
import { PageFrame } from '#theme/pages/page-frame';
import { type StepActions, VantorelStepper } from '#theme/pages/stepper';
import { RegistrationPostalAddressFormLayout } from '../address/postal-address-form-layout';
import { saveDraft } from '../keep-draft';
import { AddCardStep } from '../payment/add-card';
import { RegistrationCreationStep } from '../registration/registration-creation-step';
import { RegistrationEndStep } from '../registration/registration-end-step';
import { CardStepLayout, StepLoader } from '../step-layout';
import styles from './auth-stepper.module.css';
import { CompanyInformationStep } from './company/company-information-step';
import { CompanySearchStep } from './company/company-search-step';
import { SumsubView } from './identity/sumsub-view';
import { CongratulationStep, SuccessStep } from './outcome-steps';
import { PhoneStep } from './phone/phone-step';
import { EmailVerification } from './sign-up/email-verification-page';
import { signUpProvider } from './sign-up/sign-up';
import { SignUpForm } from './sign-up/sign-up-form';
import { UserInfosForm } from './user-infos-form';
import { UserKindForm } from './user-kind-form';

interface Props {
  /** The sale that the user is registering for, and the lot from which. */
  sale?: SaleContext;
  lot?: LotContext;
  /** Typed before the user chose to sign up. */
  email?: string;
  /** Closes what else belongs to the flow; its own layer otherwise. */
  onClose?: () => void;
}

interface Start {
  /**
   * What was missing when the flow opened; Steps goes on from a copy.
   */
  readonly steps: readonly AuthStep[];
  /**
   * Whether the user is already registered for the sale, in which case the registration page is
   * left out. Without a sale nothing looks at it.
   */
  readonly hasRegistration: boolean;
}

/**
 * Both reads begin before either is awaited, so they run side by side. If one of them fails the
 * whole start value fails, and the error page appears in place of a row with pages missing.
 */
const startProvider = asyncFamily(async (ref, saleId: number | undefined): Promise<Start> => {
  const [steps, registrations] = await Promise.all([
    ref.read(authStepsProvider.future),
    ref.read(registrationsProvider.future),
  ]);
  return { steps, hasRegistration: registrations.some((registration) => registration.saleId === saleId) };
});

/** All that an account still lacks, one page after the other. */
export function AuthStepper(props: Props) {
  const s = useTexts();
  useMark(props);
  const navigator = useNavigator();
  const { id } = useLayer();
  const onClose = props.onClose ?? (() => navigator.close(id));
  const container = useContainer();
  const isSignedIn = useWatch(isAuthenticatedProvider);
  // The pages are those of an account that somebody has left, perhaps in another tab.
  useListen(isAuthenticatedProvider, (isStill) => {
    if (!isStill) onClose();
  });
  // Kept in a variable because retry must invalidate the very provider that is watched here, the
  // one for this sale's id.
  const opening = startProvider(props.sale?.id);
  const start = useWatch(opening);
  // The failure is held by the start value itself, so that is dropped along with the user's
  // details.
  const retry = () => {
    container.invalidate(userDetailsProvider);
    container.invalidate(opening);
  };
  return (
    <PageFrame
      bar={
        <header className={styles.header}>
          <VantorelLabel
            as="h1"
            size="title100"
            medium
            text={isSignedIn ? s.completeAccountTitle : s.createAccountTitle}
          />
          <CloseButton onTap={onClose} />
        </header>
      }
    >
      <div className={styles.rest}>
        {start.kind === 'loading' && <StepLoader />}
        {start.kind === 'error' && <ErrorLayout onRetry={retry} />}
        {start.kind === 'data' && <Steps {...props} onClose={onClose} start={start.value} />}
      </div>
    </PageFrame>
  );
}

/** Only a reload leaves it behind. */
function useMark({ sale, lot }: Props) {
  const container = useContainer();
  // The effect depends on the two ids, not on the objects: a new sale object with the same id
  // doesn't write the draft again.
  const [saleId, lotId] = [sale?.id, lot?.id];
  useEffect(() => {
    saveDraft(container, 'steps', { saleId, lotId });
    // React runs this on unmounting and before the effect runs for other ids. A reload of the page
    // runs no cleanup, which is why the draft is still there afterwards.
    return () => void drafts.set({ steps: undefined });
  }, [saleId, lotId, container]);
}

/**
 * A page is a function so that the stepper can hand it the actions, such as next, back and
 * setStepValue, when it is shown.
 */
type StepPage = (actions: StepActions) => ReactElement;

/** The row only grows while it is open, so that a page stays where it is once its step is done. */
function Steps({ start, sale, lot, email, onClose }: Props & { start: Start; onClose: () => void }) {
  const container = useContainer();
  // useState looks at its argument on the first render only, so a later start prop doesn't reach
  // the row. That is why startOver copies the new value in by hand.
  const [{ steps, hasRegistration, takesDeposit }, setHeld] = useState({ ...start, takesDeposit: false });
  // Until the steps are known this is an empty list, which adds nothing and takes nothing away.
  const missing = dataOf(useWatch(authStepsProvider)) ?? [];
  const added = missing.filter((step) => !steps.includes(step));
  // Setting state while rendering makes React render again at once, and the condition ends the
  // loop. With ['phone', 'kyc'] held and ['kyc', 'address'] missing, 'address' is added; the next
  // pass finds nothing new. 'phone' stays although it is done, so later pages keep their
  // positions.
  if (added.length > 0) setHeld((held) => ({ ...held, steps: [...held.steps, ...added] }));
  const owesDeposit = dataOf(useWatch(isDepositRequiredProvider(sale?.id ?? 0))) ?? false;
  // This goes from false to true and not back: once a deposit is known to be due, the card page
  // stays out of the row, even after startOver.
  if (owesDeposit && !takesDeposit) setHeld((held) => ({ ...held, takesDeposit: true }));

  /** A company's account that has become a person's lacks other things. */
  const startOver = async ({ setStepValue }: StepActions) => {
    container.invalidate(startProvider(sale?.id));
    const next = await container.read(startProvider(sale?.id).future);
    setHeld((held) => ({ ...held, ...next }));
    setStepValue(0);
  };

  // A reload has lost the password, but not the code that is on its way.
  const [first] = useState(() =>
    start.steps.includes('id') && container.read(signUpProvider.notifier).isOnlyCodeMissing ? 1 : 0,
  );

  const has = (step: AuthStep) => steps.includes(step);
  /** Whoever comes back later has no company's pages in the row: they take the place of the identity check. */
  const addCompany = () =>
    setHeld((held) => ({ ...held, steps: [...held.steps, 'companyInformation' as const] }));
  // The order of the pages is fixed here, whatever the order in steps. With ['id', 'phone'] and no
  // sale the row is sign-up, e-mail code, success, phone number, phone code and the end: six
  // pages. A sale without a registration puts one more after success. The last entry is always a
  // page, so the row is never empty.
  const row: (StepPage | false | undefined)[] = [
    has('id') && (({ next }) => <SignUpForm key="sign-up" next={next} email={email} />),
    has('id') && (({ next, back }) => <EmailVerification key="e-mail code" next={next} back={back} />),
    has('id') &&
      (({ next }) => <SuccessStep key="success" onClose={onClose} next={next} isForSale={!!sale} />),
    sale &&
      !hasRegistration &&
      (({ next }) => <RegistrationCreationStep key="registration" sale={sale} onCreated={next} />),
    has('phone') && ((actions) => <PhoneStep key="phone" page="number" {...actions} />),
    has('phone') && ((actions) => <PhoneStep key="phoneCode" page="code" {...actions} />),
    has('kind') && (({ next }) => <UserKindForm key="kind" next={next} />),
    has('personalInformation') &&
      (({ next, back }) => <UserInfosForm key="personalInformation" next={next} back={back} />),
    has('address') &&
      (({ next }) => <RegistrationPostalAddressFormLayout key="address" isDelivery={false} onSaved={next} />),
    has('companyInformation') &&
      ((actions) => (
        <CompanySearchStep key="company" {...actions} onSwitchedToPersonal={() => startOver(actions)} />
      )),
    has('companyInformation') &&
      ((actions) => (
        <CompanyInformationStep
          key="executive"
          {...actions}
          onSwitchedToPersonal={() => startOver(actions)}
        />
      )),
    has('kyc') &&
      (({ next, back }) => (
        <SumsubView
          key="identity"
          next={next}
          back={back}
          chooseManager={has('companyInformation') ? back : addCompany}
        />
      )),
    !takesDeposit &&
      has('creditCard') &&
      (({ next }) => (
        <CardStepLayout key="card">
          <AddCardStep saleId={sale?.id} lotId={lot?.id} onAdded={next} />
        </CardStepLayout>
      )),
    sale
      ? () => <RegistrationEndStep key="end" sale={sale} lot={lot} isAfterAccountSteps />
      : () => <CongratulationStep key="end" onClose={onClose} />,
  ];
  // Pages that don't apply must go before the stepper sees the row, since initialStep and
  // setStepValue count positions among those that remain.
  return <VantorelStepper steps={row.filter((page) => !!page)} initialStep={first} showProgress />;
}
