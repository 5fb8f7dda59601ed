import type { ReactNode } from 'react';
import { useTexts } from '#l10n/s';
import { EmptyState } from '#theme/pages/empty-state';

interface Props {
  action?: ReactNode;
  onRefresh: () => Promise<unknown>;
}

/** Stands where a list should be that did not load, and can be pulled down to load it again. */
export function FailedList(props: Props) {
  const s = useTexts();
  return (
    <EmptyState
      {...props}
      icon="cross"
      title={s.errorWhileLoading}
      description={s.errorWhileLoadingPleaseRetry}
    />
  );
}
