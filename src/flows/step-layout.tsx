import type { ReactNode } from 'react';
import { VantorelCircularLoader } from '#theme/basics/circular-loader';
import { classNames } from '#theme/class-names';
import styles from './step-layout.module.css';

/** The body of a step's page. */
export function AuthStepLayout({ children }: { children: ReactNode }) {
  return <div className={styles.body}>{children}</div>;
}

/** The same for a page that takes a card: its form reaches down to the system bar. */
export const CardStepLayout = ({ children }: { children: ReactNode }) => (
  <div className={styles.card}>
    <AuthStepLayout>{children}</AuthStepLayout>
  </div>
);

interface CtaProps {
  children: ReactNode;
  color?: string;
  /** Side by side and equally wide, instead of one above the other. */
  inRow?: boolean;
}

/** The actions below it. */
export function AuthStepCtaLayout({ children, color, inRow = false }: CtaProps) {
  return (
    <div className={classNames(styles.cta, inRow && styles.row)} style={{ background: color }}>
      {children}
    </div>
  );
}

/** Stands in a step's place until it is known what to show. */
export function StepLoader({ color }: { color?: string }) {
  return (
    <div className={styles.loader} aria-busy>
      <VantorelCircularLoader size="big" color={color} />
    </div>
  );
}
