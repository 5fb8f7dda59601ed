/*
 * Shows how a payment stands: a text, a check mark once it is paid, a loader, and a way to pay
 * again when the outcome is overdue. The progress and purpose handed in choose the text and the
 * button, and the inner notice just lays them out. No state is kept here, so a tap on retry goes
 * straight to the caller.
 */
import type { ReactNode } from 'react';
import { useTexts } from '#l10n/s';
import { VantorelCircleIcon } from '#theme/basics/circle-icon';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelLoader } from '#theme/basics/loader';
import { VantorelButton } from '#theme/controls/button';
import type { Purpose } from './kept-payment';
import type { PaymentProgress } from './payment-flow';
import styles from './payment-notice.module.css';

interface Props {
  text: string;
  isWaiting: boolean;
  /**
   * Independent of the waiting: a paid payment shows check mark and loader together until the
   * house shows it.
   */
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
  progress: PaymentProgress;
  purpose: Purpose;
  /**
   * Without it an overdue payment offers no retry, as on the return page.
   */
  tryAgain?: () => void;
  children?: ReactNode;
}

/**
 * False for `ready` and `sending`, where the return page shows its step loader instead.
 */
export const isUnderWay = (progress: PaymentProgress) => ['unknown', 'overdue', 'paid'].includes(progress);

/** Stands in the form's place until the house shows the payment, so that nobody pays twice unawares. */
export function PaymentUnderWay({ progress, purpose, tryAgain, children }: UnderWayProps) {
  const s = useTexts();
  const isDone = progress === 'paid';
  const success = purpose.kind === 'raise' ? s.coverageUpdated : s.paymentConfirmationValid;
  const text = isDone ? success : s.paymentOutcomeUnknown;
  return (
    <PaymentNotice text={text} isWaiting isDone={isDone}>
      {progress === 'overdue' && tryAgain && (
        <>
          {purpose.kind !== 'card' && (
            <VantorelLabel as="p" text={s.paymentMayChargeTwice} size="paragraph500" textAlign="center" />
          )}
          <VantorelButton type="outlined" size="expanded" rounded label={s.retry} onTap={tryAgain} />
        </>
      )}
      {children}
    </PaymentNotice>
  );
}
