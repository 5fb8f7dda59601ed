import { useEffect } from 'react';
import { useTexts } from '#l10n/s';
import { useLayer, useNavigator } from '#navigation/react';
import { dataOf } from '#state/async';
import { useContainer, useWatch } from '#state/react';
import { getSaleRegistrationProvider } from '#stores/bidding/registrations';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelAppBar } from '#theme/pages/app-bar';
import { ErrorLayout } from '#theme/pages/error-layout';
import { VantorelInfoSection } from '#theme/pages/info-section';
import { PageFrame } from '#theme/pages/page-frame';
import { StepLoader } from '../step-layout';
import { CardFrame } from './card-frame';
import styles from './cards.module.css';
import { hostedTokenizationProvider } from './ingenico-service';
import type { Paid } from './payment-flow';
import { isUnderWay, PaymentUnderWay } from './payment-notice';
import { type Paying, type PaymentInHand, usePayment } from './use-payment';

interface IframeProps extends Omit<Paying, 'onPaid'>, PaymentInHand {
  /** The house's own merchant stores the card, not the sale's. */
  isForAccount?: boolean;
}

/** The form for a new card, which is then paid with, or stored. */
export function AddCardIframe({ isForAccount = false, purchase, ...payment }: IframeProps) {
  const container = useContainer();
  const { kind, saleId } = purchase;
  const session = hostedTokenizationProvider({
    isStored: kind === 'card',
    saleId: isForAccount ? undefined : saleId,
  });
  const address = useWatch(session);
  const { progress, pay } = payment;
  if (isUnderWay(progress)) return <PaymentUnderWay {...payment} purpose={purchase} />;
  const renew = () => container.invalidate(session);
  // A form that stays while its card is being sent would be filled in again.
  if (progress === 'sending') return <StepLoader />;
  if (address.kind === 'error') return <ErrorLayout onRetry={renew} />;
  if (address.kind === 'loading' || address.isLoading) return <StepLoader />;
  const use = async (token: string) => {
    await pay({ token });
    // What was typed in serves once.
    renew();
  };
  return (
    <CardFrame
      key={address.value}
      hostedTokenizationUrl={address.value}
      onCard={(token) => void use(token)}
      onRetry={renew}
    />
  );
}

interface StepProps {
  /** A step of the account, not of a registration. */
  isForAccount?: boolean;
  /** The sale that the user is registering for, and the lot from which. */
  saleId?: number;
  lotId?: number;
  onAdded: (paid: Paid) => void;
}

/** The step that stores a card. */
export function AddCardStep({ isForAccount = true, saleId, lotId, onAdded }: StepProps) {
  const s = useTexts();
  const purchase = { kind: 'card', saleId, lotId } as const;
  const payment = usePayment({ purchase, onPaid: onAdded });
  return (
    <div className={styles.step}>
      <VantorelInfoSection text={s.creditCardDescription} />
      <VantorelLabel as="p" text={s.notDebitedTransactionHint} size="paragraph500" />
      <div className={styles.rest}>
        <AddCardIframe isForAccount={isForAccount} purchase={purchase} {...payment} />
      </div>
    </div>
  );
}

interface PageProps extends Paying {
  /** What the card is asked for. */
  purpose: string;
}

/** Closes once the card is paid with. */
export function AddCardIframePage({ purpose, onPaid, onOutdated, ...paying }: PageProps) {
  const s = useTexts();
  const navigator = useNavigator();
  const { id } = useLayer();
  const payment = usePayment({
    ...paying,
    onPaid: (paid) => {
      navigator.close(id);
      onPaid(paid);
    },
    onOutdated: () => {
      navigator.close(id);
      onOutdated?.();
    },
  });
  const { purchase } = paying;
  const registration = dataOf(useWatch(getSaleRegistrationProvider(purchase.saleId ?? 0)));
  const hasDepositChanged =
    purchase.kind === 'deposit' &&
    payment.progress === 'ready' &&
    registration !== undefined &&
    registration.deposit !== purchase.amount;
  // The page below asks for what is due now.
  useEffect(() => {
    if (hasDepositChanged) navigator.close(id);
  }, [hasDepositChanged, navigator, id]);
  return (
    <PageFrame
      bar={
        <>
          <VantorelAppBar title={s.creditCardTitle} />
          <VantorelInfoSection text={purpose} />
        </>
      }
    >
      <AddCardIframe {...paying} {...payment} />
    </PageFrame>
  );
}
