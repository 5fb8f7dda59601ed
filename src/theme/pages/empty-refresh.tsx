import type { ReactNode } from 'react';
import { classNames } from '../class-names';
import { VantorelRefreshIndicator } from '../scrolling/refresh-indicator';
import look from './empty-state.module.css';

export interface EmptyRefreshProps {
  children: ReactNode;
  /** Around the content, as in style sheets. */
  insets?: string;
  onRefresh: () => Promise<unknown>;
}

/** Centres its children in the space there is, and can always be pulled to refresh. */
export function EmptyRefresh({ children, insets, onRefresh }: EmptyRefreshProps) {
  return (
    <VantorelRefreshIndicator triggerMode="anywhere" onRefresh={onRefresh}>
      <div className={look.scroller} style={{ padding: insets }}>
        <div className={classNames(look.items, look.page)}>{children}</div>
      </div>
    </VantorelRefreshIndicator>
  );
}
