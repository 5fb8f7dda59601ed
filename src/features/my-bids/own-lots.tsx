import { useState } from 'react';
import type { DozLotCard } from '#backend/api/lot';
import { type S, useTexts } from '#l10n/s';
import { useArrival } from '#lots/lists/use-app-return';
import { LoadingSaleCard } from '#lots/sales/loading-sale-card';
import { type AsyncProvider, dataOf } from '#state/async';
import { useContainer, useListen, useWatch } from '#state/react';
import { showSnackBarError } from '#theme/layers/snack-bar';
import { EmptyState } from '#theme/pages/empty-state';
import styles from './my-bids.module.css';

/** Tells of each load that fails, and offers another one. */
export function useFailureNotice(
  provider: AsyncProvider<unknown>,
  message: (s: S) => string,
  reload: () => unknown,
) {
  useListen(provider, (state) => {
    if (state.kind === 'error' && !state.isLoading) showSnackBarError(message, { ctaCallBack: reload });
  });
}

/**
 * Some of the user's lots, loaded anew whenever the user comes to them. The former ones stay until then, unless the
 * user has pulled for new ones.
 */
export function useOwnLots(
  provider: AsyncProvider<readonly DozLotCard[]>,
  { reload, failure }: { reload: () => unknown; failure: (s: S) => string },
) {
  const container = useContainer();
  const state = useWatch(provider);
  const [isPulled, setIsPulled] = useState(false);
  useArrival(() => {
    if (state.kind !== 'loading') reload();
  });
  useFailureNotice(provider, failure, reload);
  const refresh = async () => {
    setIsPulled(true);
    await reload();
    await container.read(provider.future).catch(() => {});
    setIsPulled(false);
  };
  const lots = dataOf(state);
  const isLoading = isPulled || (!lots && (state.kind === 'loading' || state.isLoading));
  return { lots, isLoading, refresh };
}

/** Stands where they will be. */
export function LoadingLots({ count }: { count: number }) {
  return (
    <div className={styles.loading} aria-busy>
      {Array.from({ length: count }, (_, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: they are all the same
        <LoadingSaleCard key={index} />
      ))}
    </div>
  );
}

export function Failed({ onRefresh }: { onRefresh?: () => Promise<unknown> }) {
  const s = useTexts();
  return (
    <EmptyState
      icon="cross"
      title={s.errorWhileLoading}
      description={s.errorWhileLoadingPleaseRetry}
      onRefresh={onRefresh}
    />
  );
}
