/*
 * Shows the next thing that a registration lacks, or how it stands when nothing is left to ask.
 * The registration, the user and the paid deposit are watched and handed to nextPage, whose answer
 * picks the page. No step is counted here: a page gives way to another when one of the watched
 * values changes. While a deposit is known to be paid, a loop keeps asking the house in the
 * background. The closing pages share one layout, whose button closes the sheet and may then open
 * the account steps or an autobid.
 */
import { type ReactNode, useEffect } from 'react';
import type { RegistrationInfo } from '#backend/api/registration';
import { userDetailsProvider } from '#backend/session';
import { useDoor } from '#domain/doors';
import type { LotContext } from '#domain/lot-context';
import type { SaleContext } from '#domain/sale-context';
import { isOnlineOrEndless } from '#domain/sale-type';
import { formatToLongDateFromInt } from '#l10n/dates';
import { useTexts } from '#l10n/s';
import { CoverageRowInfo } from '#lots/sales/coverage-row-info';
import { useLayer, useNavigator } from '#navigation/react';
import { wait } from '#platform/timer';
import { dataOf } from '#state/async';
import { useContainer, useWatch } from '#state/react';
import { getSaleRegistrationProvider, registrationsProvider } from '#stores/bidding/registrations';
import { isCoverageActiveProvider } from '#stores/bidding/remaining-limit';
import { IconLabel } from '#theme/basics/icon-label';
import type { VantorelIconsType } from '#theme/basics/icon-types';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelButton } from '#theme/controls/button';
import { NotificationSnackBar } from '#theme/layers/snack-bar';
import { ErrorLayout } from '#theme/pages/error-layout';
import { VantorelScrollableStep } from '#theme/scrolling/scrollable-step';
import { MissingAddress } from '../address/postal-address-form-layout';
import { AddCardStep } from '../payment/add-card';
import { DepositPayementPage } from '../payment/deposit-payement-page';
import { depositPaidAtProvider } from '../payment/paid-deposits';
import type { Paid } from '../payment/payment-flow';
import { pauseAfter, readStanding } from '../payment/payment-state';
import { AuthStepCtaLayout, AuthStepLayout, CardStepLayout, StepLoader } from '../step-layout';
import styles from './registration.module.css';
import { nextPage, requirementStepsProvider } from './requirements';

interface Props {
  sale: SaleContext;
  /** The lot from which the user has registered. */
  lot?: LotContext;
}

interface StepProps extends Props {
  /** The user has just been through them: what they ask for is not asked for again. */
  isAfterAccountSteps?: boolean;
}

/** What a registration still lacks, one after the other, and in the end how it stands. */
export function RegistrationEndStep({ sale, lot, isAfterAccountSteps = false }: StepProps) {
  const container = useContainer();
  const registration = dataOf(useWatch(getSaleRegistrationProvider(sale.id)));
  // True while a list is at hand and a newer one is being fetched, so nextPage can tell an answer
  // that may be out of date from a settled one.
  const isReloading = useWatch(registrationsProvider, (all) => all.kind === 'data' && all.isLoading);
  const details = useWatch(userDetailsProvider);
  const user = dataOf(details);
  const deposit = useWatch(depositPaidAtProvider(sale.id));
  const depositPaidAt = dataOf(deposit);
  // Called ahead of the early returns, as a hook must be. The loop therefore runs behind a loader
  // or an error as well.
  useLookOut(sale.id, depositPaidAt !== undefined);
  // A failed refresh does not matter as long as an earlier user is at hand; the error page is for
  // having none.
  if (details.kind === 'error' && !user) {
    return <ErrorLayout onRetry={() => container.invalidate(userDetailsProvider)} />;
  }
  // While the deposit loads, depositPaidAt is undefined just as for an unpaid one, so going on
  // could ask for a deposit that has been paid.
  if (!registration || !user || deposit.kind === 'loading') return <StepLoader />;

  // Runs when a card has been added, and warns if the house still asks for one.
  const checkCard = ({ standing }: Paid) => {
    // The house has yet to show it.
    if (standing === undefined) return;
    // Read from the container at this moment, since the values of the last render may be older
    // than the card. Requirements that are not known yet raise no warning.
    if (!container.read(requirementStepsProvider(sale.id))?.includes('creditCard')) return;
    NotificationSnackBar.showAsToast((s) => s.registrationDialogAddCardErrorNotifTitle, 'error', {
      bodyMessage: (s) => s.registrationDialogAddCardErrorNotifBody,
    });
  };
  switch (nextPage(registration, user, { isAfterAccountSteps, isReloading, depositPaidAt })) {
    case 'creditCard':
      return (
        <CardStepLayout>
          <AddCardStep isForAccount={false} saleId={sale.id} lotId={lot?.id} onAdded={checkCard} />
        </CardStepLayout>
      );
    case 'deposit':
      return (
        <CardStepLayout>
          <DepositPayementPage saleId={sale.id} lotId={lot?.id} />
        </CardStepLayout>
      );
    case 'postalAddress':
      return <MissingAddress />;
    case 'account':
      return <AccountIsIncomplete sale={sale} lot={lot} />;
    case 'loader':
      return <StepLoader />;
    case 'outcome':
      return <Outcome sale={sale} lot={lot} registration={registration} />;
  }
}

/** Asks the house now and then how a registration stands, as long as it asks for a deposit that is paid. */
function useLookOut(saleId: number, isPaid: boolean) {
  const container = useContainer();
  useEffect(() => {
    // Belongs to one run of the effect. When the sale or the payment changes, the cleanup stops
    // the old loop without touching the new one. Without a paid deposit the loop ends before its
    // first pause.
    let isOn = isPaid;
    const look = async () => {
      // Taken once per loop, so that pauseAfter measures from its start and not from the last
      // question.
      const since = Date.now();
      while (isOn) {
        await wait(pauseAfter(since));
        // The pause cannot be cancelled, so the flag is checked again after it: the page may have
        // gone meanwhile. A failed question is swallowed, or it would end the loop, and awaiting
        // each one keeps two from overlapping.
        if (isOn) await readStanding(container, { kind: 'deposit', saleId }).catch(() => {});
      }
    };
    void look();
    return () => {
      isOn = false;
    };
  }, [saleId, isPaid, container]);
}

interface PageProps {
  title: string;
  action: string;
  /** Once the sheet has closed. */
  onClosed?: () => void;
  children: ReactNode;
}

/**
 * Common frame of the pages that end the sheet: a title, some content and one button.
 */
function Page({ title, action, onClosed, children }: PageProps) {
  const navigator = useNavigator();
  const { id } = useLayer();
  const close = () => {
    // Closes this layer by its id, and onClosed follows in the same tap, so a door that it opens
    // does not depend on this page staying mounted.
    navigator.close(id);
    onClosed?.();
  };
  return (
    <VantorelScrollableStep
      content={
        <AuthStepLayout>
          <div className={styles.body}>
            <VantorelLabel as="h2" text={title} size="titleEdito" medium textAlign="center" />
            {children}
          </div>
        </AuthStepLayout>
      }
      bottomCta={
        <AuthStepCtaLayout>
          <VantorelButton type="primary" size="expanded" rounded label={action} onTap={close} />
        </AuthStepCtaLayout>
      }
    />
  );
}

/** Leads to the steps of the account, which go on with the registration. */
function AccountIsIncomplete({ sale, lot }: Props) {
  // The sale and the lot go along through the door, because this sheet closes and the account
  // steps need them to take up the registration again.
  const s = useTexts();
  const signIn = useDoor('signIn');
  return (
    <Page
      title={s.requirementsRequiredInformationTitle}
      action={s.requirementsRequiredInformationContinue}
      onClosed={() => void signIn({ sale, lot })}
    >
      <VantorelLabel as="p" text={s.requirementsRequiredInformationDescription} size="paragraph500" />
    </Page>
  );
}

function Outcome({ sale, lot, registration }: Props & { registration: RegistrationInfo }) {
  const s = useTexts();
  const addLiveAutobid = useDoor('addLiveAutobid');
  const { auctioneerCard } = sale;
  // The start date is in seconds and Date.now() in milliseconds, hence the factor below:
  // 1,700,000,000 becomes 1,700,000,000,000. A missing date counts as 0, which lies in the past,
  // so no date is shown.
  const { depositStartDate = 0, status } = registration;
  // Used for a refusal, where the user may want to ask the auctioneer. Entries without a text are
  // left out there, and the icon serves as key because it differs in each.
  const contact: [VantorelIconsType, string | undefined][] = [
    ['hammer', auctioneerCard?.link.auctioneerName],
    ['phone', auctioneerCard?.telephone],
    ['email', auctioneerCard?.emailContact],
  ];
  switch (status?.name) {
    case 'VALID':
      // With a lot the button speaks of an order. After closing, a lot of a live sale leads on to
      // the autobid; without a lot the comparison is false and nothing opens.
      return (
        <Page
          title={s.registrationCongrats}
          action={lot ? s.depositOrder : s.registrationEndDialogCta}
          onClosed={() => lot?.saleType === 'live' && void addLiveAutobid(lot)}
        >
          <VantorelLabel as="p" text={s.registrationEndDialogAllowedHint} size="paragraph500" />
          <IconLabel
            leadingIcon="filePlus"
            iconSize={6}
            label={s.depositOrder}
            labelSize="paragraph400"
            medium
          />
          <VantorelLabel as="p" text={s.registrationEndDialogDepositOrderHint} size="paragraph500" />
          <IconLabel leadingIcon="hammer" iconSize={6} label={s.labelBid} labelSize="paragraph400" medium />
          <VantorelLabel
            as="p"
            text={
              isOnlineOrEndless(sale.type)
                ? s.registrationEndDialogOnlineBidHint
                : s.registrationEndDialogLiveBidHint
            }
            size="paragraph500"
          />
          <BidLimit saleId={sale.id} />
        </Page>
      );
    case 'PRE_REGISTERED':
      return (
        <Page title={s.preRegistrationCongrats} action={s.registrationEndDialogCta}>
          {depositStartDate * 1000 > Date.now() && (
            <VantorelLabel
              as="p"
              text={s.preRegistered(formatToLongDateFromInt(depositStartDate, s))}
              size="paragraph500"
            />
          )}
        </Page>
      );
    case 'REFUSED':
      return (
        <Page title={s.registrationStatusRejected} action={s.registrationEndDialogCta}>
          <VantorelLabel as="p" text={s.registrationRefused} size="paragraph500" />
          {contact.map(
            ([icon, text]) =>
              text && (
                <IconLabel key={icon} leadingIcon={icon} iconSize={6} label={text} labelSize="paragraph500" />
              ),
          )}
        </Page>
      );
    // Catches PENDING, a missing status and any the house may add, so that an unknown one reads as
    // incomplete and not as a permission to bid.
    default:
      return (
        <Page title={s.registrationEndDialogIncompleteTitle} action={s.registrationEndDialogCta}>
          <VantorelLabel as="p" text={s.registrationEndDialogIncompleteHint} size="paragraph500" />
          <BidLimit saleId={sale.id} />
        </Page>
      );
  }
}

function BidLimit({ saleId }: { saleId: number }) {
  const s = useTexts();
  // Where no limit applies to the sale the whole block is left out, heading included.
  if (!useWatch(isCoverageActiveProvider(saleId))) return null;
  return (
    <div className={styles.limit}>
      <VantorelLabel as="p" text={s.registrationDialogBidLimit} size="paragraph500" />
      <CoverageRowInfo saleId={saleId} />
    </div>
  );
}
