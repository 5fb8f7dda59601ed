import type { ReactNode } from 'react';
import { useTexts } from '#l10n/s';
import { VantorelCircleIcon } from '#theme/basics/circle-icon';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelLoader } from '#theme/basics/loader';
import styles from './payment-notice.module.css';

interface Props {
  text: string;
  isWaiting: boolean;
  isDone: boolean;
  children?: ReactNode;
}

/** How a payment stands. */
export function PaymentNotice({ text, isWaiting, isDone, children }: Props) {
  return (
    <div className={styles.notice} role="status" aria-busy={isWaiting}>
      {isDone && <VantorelCircleIcon radius={6} icon="check" iconSize={6} />}
      <VantorelLabel as="p" text={text} size="paragraph400" textAlign="center" />
      {isWaiting && <VantorelLoader size="regular" />}
      {children}
    </div>
  );
}

interface UnderWayProps {
  progress: 'paid' | 'unknown';
  successMessage?: string;
  children?: ReactNode;
}

/** Stands in the form's place until the house shows the payment, so that nobody pays twice. */
export function PaymentUnderWay({ progress, successMessage, children }: UnderWayProps) {
  const s = useTexts();
  const isDone = progress === 'paid';
  const text = isDone ? (successMessage ?? s.paymentConfirmationValid) : s.paymentOutcomeUnknown;
  return (
    <PaymentNotice text={text} isWaiting isDone={isDone}>
      {children}
    </PaymentNotice>
  );
}
