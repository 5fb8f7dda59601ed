/*
 * Decides what the page of a sale shows: the live room, the loaded sale, a skeleton or an error.
 * SaleDetailsPage reads the id from the route and mounts a Sale for it, which watches
 * saleProvider, counts the view and chooses between the outcomes. LiveSale holds the room back
 * until its code has loaded, the sale is known and the page has been in sight. A failed load can
 * be retried from the error page or from a snack bar, both of which invalidate saleProvider.
 */
import { useEffect, useMemo, useState } from 'react';
import type { DozSale } from '#backend/api/sale';
import { AggregateViewsRequest } from '#backend/api/statistics';
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import { isAuthenticatedProvider } from '#backend/session';
import { SaleExtension } from '#domain/sale';
import { LoadingGridView } from '#lots/lists/loading-grid-view';
import { useIsPageInSight, useIsTop, useLayer, useParams } from '#navigation/react';
import { Logger } from '#platform/log';
import { onDemand } from '#platform/on-demand';
import { dataOf } from '#state/async';
import type { Container } from '#state/provider';
import { useContainer, useOnDemand, useWatch } from '#state/react';
import { registrationsProvider } from '#stores/bidding/registrations';
import { userBidsNotifierProvider } from '#stores/bidding/user-bids';
import { saleProvider } from '#stores/catalogue/sale';
import { showSnackBarError } from '#theme/layers/snack-bar';
import { VantorelAppBar } from '#theme/pages/app-bar';
import { ErrorLayout } from '#theme/pages/error-layout';
import { PageFrame } from '#theme/pages/page-frame';
import { LiveSaleLoadingLayout } from './live/other-layouts';
import { LoadedSale } from './loaded-sale';
import styles from './sale-details-page.module.css';
import { SaleDetailsLoadingHeader } from './sale-header';

const logger = new Logger('sale page');

/** One sale: its lots, the user's own among them, its terms, and when and where it takes place. */
export function SaleDetailsPage() {
  const { params, query } = useLayer();
  const { saleId } = useParams('SaleDetailsPage');
  // Logged from an effect, not while rendering, so that it happens once for each change of the id
  // or the parameters.
  useEffect(() => {
    if (saleId !== undefined) return;
    const [path, given] = [params, Object.fromEntries(query)].map((one) => JSON.stringify(one));
    logger.severe(
      `sale id not defined in sale details layout, pathParameters: ${path}, queryParameters: ${given}`,
    );
  }, [saleId, params, query]);
  // The key remounts Sale for another id, so the view is counted anew and no state of the former
  // sale lingers.
  return saleId === undefined ? <VantorelAppBar /> : <Sale key={saleId} saleId={saleId} />;
}

/**
 * Failures end in the log: the caller doesn't wait for the result, and a missed count mustn't
 * disturb the page.
 */
async function countView(container: Container, saleId: number) {
  try {
    const api = await container.read(authenticatedApisProvider).miscApi;
    await api.addView({ body: AggregateViewsRequest.build({ s: saleId }) });
  } catch (error) {
    logger.severe('A view of a sale could not be counted', error);
  }
}

/**
 * The import is dynamic, so the code of the live room is fetched on demand rather than with this
 * page.
 */
const liveScreen = onDemand(async () => (await import('./live/live-sale-layout')).LiveSaleLayout);

/** Nobody enters the room, and hears it, before they have seen its page. */
function LiveSale({ sale }: { sale: DozSale | undefined }) {
  const LiveSaleLayout = useOnDemand(liveScreen);
  const isInSight = useIsPageInSight();
  // Turns true once and stays so: someone who has entered the room isn't thrown out when another
  // page covers it.
  const [wasInSight, setWasInSight] = useState(isInSight);
  // Setting state while rendering makes React render again at once; the check of wasInSight keeps
  // this from looping.
  if (isInSight && !wasInSight) setWasInSight(true);
  if (sale && LiveSaleLayout && wasInSight) return <LiveSaleLayout saleId={sale.saleId} />;
  return (
    <PageFrame bar={<VantorelAppBar title="" />}>
      <LiveSaleLoadingLayout />
    </PageFrame>
  );
}

function Sale({ saleId }: { saleId: number }) {
  const container = useContainer();
  const answer = useWatch(saleProvider(saleId));
  const sale = dataOf(answer);
  const isSignedIn = useWatch(isAuthenticatedProvider);
  const { live, forceLive } = useParams('SaleDetailsPage');
  // Decided with each answer, not by the clock: the start of a sale takes nobody away from its lots. Until the first
  // has come, the sale is what the page before took it for.
  const isLive = useMemo(() => {
    // Without a session the result is false whatever the route says. Otherwise live wins outright,
    // and forceLive counts only until there is data: with forceLive set and a first answer that
    // isn't in progress, the page goes from the room to the lots.
    const loaded = dataOf(answer);
    return isSignedIn && (live || (loaded ? SaleExtension.isLiveInProgress(loaded) : forceLive));
  }, [answer, isSignedIn, live, forceLive]);
  useEffect(() => void countView(container, saleId), [container, saleId]);
  const isTop = useIsTop();
  // False during a retry and while another page lies on top, so the snack bar belongs to a failure
  // the user can see.
  const hasFailed = answer.kind === 'error' && !answer.isLoading && isTop;
  useEffect(() => {
    // What showSnackBarError returns is handed to React as the effect's cleanup, for when
    // hasFailed turns false or the page goes.
    if (!hasFailed) return;
    return showSnackBarError((s) => s.errorWhileLoadingPleaseRetry, {
      ctaCallBack: () => container.invalidate(saleProvider(saleId)),
    });
  }, [container, saleId, hasFailed]);

  // A failure with earlier data doesn't end here: the sale stays on screen and the snack bar alone
  // tells of it. This comes before the live check, as the room would wait forever for a sale that
  // failed to load.
  if (!sale && answer.kind !== 'loading') return <Failed saleId={saleId} />;
  if (isLive) return <LiveSale sale={sale} />;
  return sale ? <LoadedSale sale={sale} /> : <Loading />;
}

function Loading() {
  return (
    <PageFrame bar={<VantorelAppBar title="" />}>
      <div className={styles.loading} aria-busy>
        <SaleDetailsLoadingHeader />
        <div className={styles.content}>
          <LoadingGridView />
        </div>
      </div>
    </PageFrame>
  );
}

function Failed({ saleId }: { saleId: number }) {
  const container = useContainer();
  // Bids are refreshed here whatever the type of sale, unlike in LoadedSale, because there is no
  // loaded sale to ask for its type.
  const retry = () => {
    container.invalidate(registrationsProvider);
    void container.read(userBidsNotifierProvider.notifier).refresh();
    container.invalidate(saleProvider(saleId));
  };
  return (
    <PageFrame bar={<VantorelAppBar />}>
      <div className={styles.failed}>
        <ErrorLayout onRetry={retry} />
      </div>
    </PageFrame>
  );
}
