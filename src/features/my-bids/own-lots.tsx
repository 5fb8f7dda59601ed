import { useState } from 'react';
import type { S } from '#l10n/s';
import { useArrival } from '#lots/lists/use-app-return';
import { LoadingSaleCard } from '#lots/sales/loading-sale-card';
import { type AsyncProvider, dataOf } from '#state/async';
import { useContainer, useListen, useWatch } from '#state/react';
import { showSnackBarError } from '#theme/layers/snack-bar';
import styles from './my-bids.module.css';

interface Options {
  reload: () => unknown;
  /** What to say when that fails. */
  failure: (s: S) => string;
}

/**
 * Some of the user's lots, loaded anew whenever the user comes to them. The former ones stay until then, unless the
 * user has pulled for new ones.
 */
export function useOwnLots<T>(provider: AsyncProvider<readonly T[]>, { reload, failure }: Options) {
  const container = useContainer();
  const state = useWatch(provider);
  const [isPulled, setIsPulled] = useState(false);
  useArrival(() => {
    if (state.kind !== 'loading') reload();
  });
  useListen(provider, (now) => {
    if (now.kind === 'error' && !now.isLoading) showSnackBarError(failure, { ctaCallBack: reload });
  });
  const refresh = async () => {
    setIsPulled(true);
    await reload();
    await container.read(provider.future).catch(() => {});
    setIsPulled(false);
  };
  const items = dataOf(state);
  const isLoading = isPulled || (!items && (state.kind === 'loading' || state.isLoading));
  return { items, isLoading, refresh };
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
