import type { ReactNode } from 'react';
import look from './divider.module.css';

/** A line across, with what is given in its middle. */
export function VantorelDivider({ label }: { label?: ReactNode }) {
  return (
    <div className={look.divider}>
      <span className={look.line} />
      {label}
      {label && <span className={look.line} />}
    </div>
  );
}

export function VantorelShortDivider() {
  return <div className={look.short} />;
}
