/*
 * Shows the user's own lots within a sale, or says why there are none. SaleMyLotsSection sends
 * visitors without a session to a hint, so that MyLots, which asks for the lots, mounts for
 * signed-in users alone. MyLots invalidates the provider when it mounts and picks a skeleton, an
 * error, an empty state, a list or a grid from the answer. The retry button of the error
 * invalidates the same provider.
 */
import { useEffect } from 'react';
import { isAuthenticatedProvider } from '#backend/session';
import { useTexts } from '#l10n/s';
import { LoadingGridView } from '#lots/lists/loading-grid-view';
import { LotListView } from '#lots/lists/lot-list-view';
import { LotGridView } from '#lots/lists/paginated-search-layout';
import { viewModeNotifierProvider } from '#services/view-mode';
import { useContainer, useWatch } from '#state/react';
import { myLotsForSaleProvider } from '#stores/catalogue/sale';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelButton } from '#theme/controls/button';
import { AnimatedSizeSwitcher } from '#theme/motion/animated-size';
import { EmptyState } from '#theme/pages/empty-state';
import styles from './sale-details-page.module.css';
import { useOpenLot } from './sale-lots';

/** The lots of a sale that the user follows or has bid on. */
export function SaleMyLotsSection({ saleId }: { saleId: number }) {
  const isSignedIn = useWatch(isAuthenticatedProvider);
  return isSignedIn ? <MyLots saleId={saleId} /> : <NoLots isSignedIn={false} />;
}

/**
 * Serves two cases that differ in the description: nothing saved yet, or nobody signed in.
 */
function NoLots({ isSignedIn }: { isSignedIn: boolean }) {
  const s = useTexts();
  return (
    <div className={styles.message}>
      <EmptyState
        icon="heartEmpty"
        title={s.emptySavedLotsListTitle}
        description={isSignedIn ? s.emptySavedLotsListDescription : s.disconnectedSavedLotsHint}
      />
    </div>
  );
}

function MyLots({ saleId }: { saleId: number }) {
  const container = useContainer();
  const lots = useWatch(myLotsForSaleProvider(saleId));
  // The view mode is stored under 'salesLots', the name that the header's picker uses as well.
  const isList = useWatch(viewModeNotifierProvider('salesLots')) === 'list';
  const openLot = useOpenLot('myLotsForSale');
  // What the user follows may have changed since the page was opened.
  useEffect(() => container.invalidate(myLotsForSaleProvider(saleId)), [container, saleId]);

  // The order matters: loading comes before failure, and failure before the look at the length.
  // Each outcome has its own key, so React replaces the content instead of reusing it.
  const content = () => {
    // A retry after an error has no value and shows the skeleton again, whereas lots that are
    // already there stay visible during a reload.
    if (lots.kind === 'loading' || (!lots.value && lots.isLoading)) return <LoadingGridView key="loading" />;
    if (!lots.value) return <Failed key="error" saleId={saleId} />;
    // An empty array is truthy, so it passes the check for failure and is caught here.
    if (lots.value.length === 0) return <NoLots key="none" isSignedIn />;
    return isList ? (
      <LotListView key="list" lots={lots.value} onTap={openLot} />
    ) : (
      <LotGridView key="grid" lots={lots.value} onTap={openLot} tileOrigin="sale" />
    );
  };
  return <AnimatedSizeSwitcher>{content()}</AnimatedSizeSwitcher>;
}

function Failed({ saleId }: { saleId: number }) {
  const s = useTexts();
  const container = useContainer();
  return (
    <div className={styles.message}>
      <VantorelLabel text={s.errorFavoritesList} size="paragraph500" textAlign="center" />
      <VantorelButton
        type="outlined"
        size="expanded"
        label={s.retry}
        onTap={() => container.invalidate(myLotsForSaleProvider(saleId))}
      />
    </div>
  );
}
