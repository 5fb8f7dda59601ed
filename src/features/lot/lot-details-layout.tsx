/*
 * Hosts the swipeable page of lots: it turns the address into a list key, loads that list and
 * shows its lots in a pager under a shared app bar. Two states work together: the list, which is
 * found by key and may still be loading or have failed, and a collection per layer, which holds
 * the ids in the pager and the selected index. The opened lot is shown at once, and an effect
 * feeds the ids of the list into the collection when they arrive. Each settled swipe goes back to
 * the collection and the address, and near the end asks for more lots.
 */
import { useEffect, useLayoutEffect, useMemo, useState } from 'react';
import { Flavor, flavorProvider } from '#configuration/configuration';
import { useDoor } from '#domain/doors';
import { useTexts } from '#l10n/s';
import { useHelperPopup } from '#lots/show-helper-popup';
import { FavoritesCta } from '#lots/tiles/favorites-cta';
import type { ParamsOf } from '#navigation/pages';
import type { LotsDetailOrigin } from '#navigation/parameters';
import { useLayer, useNavigator, useParams } from '#navigation/react';
import type { Shared } from '#platform/share';
import { errorMonitoringServiceProvider } from '#services/monitoring';
import { useContainer, useWatch } from '#state/react';
import { categoryNameProvider } from '#stores/catalogue/categories';
import { getLotProvider } from '#stores/catalogue/lot';
import { statServiceProvider } from '#stores/catalogue/view-statistics';
import { NotificationSnackBar } from '#theme/layers/snack-bar';
import { VantorelAppBar } from '#theme/pages/app-bar';
import { VantorelAppBarButton } from '#theme/pages/app-bar-button';
import { VantorelBackButton } from '#theme/pages/back-button';
import { ErrorLayout } from '#theme/pages/error-layout';
import { PageFrame } from '#theme/pages/page-frame';
import { lotDetailCollectionProvider } from './lot-collection';
import styles from './lot-details-layout.module.css';
import { LotDetailsPage } from './lot-details-page';
import { type LotListKey, loadMoreLots, lotListProvider, startLotList } from './lot-list';
import { SwipePager } from './swipe-pager';

/**
 * The selected lot wins over the one first opened, so an address that the pager has updated leads
 * back to where the user stopped: lotId 5 with selected 9 gives 9, lotId 5 alone gives 5. With
 * neither there is no key.
 */
function keyFrom(params: Partial<ParamsOf<'LotDetailsLayout'>>): LotListKey | undefined {
  const { selected, lotId = selected, origin = 'details', categoryId, saleId, alertId = 0 } = params;
  if (lotId === undefined) return undefined;
  const isOfAlert = origin === 'alerts' || origin === 'singleHitAlert';
  // Category, sale and alert ids go into the key only for the origins they belong to; a stray
  // parameter of another origin is dropped. Spreading false adds nothing.
  return {
    origin,
    lotId: selected ?? lotId,
    ...(origin === 'category' && { categoryId }),
    ...((origin === 'sale' || origin === 'myLotsForSale') && { saleId }),
    ...(isOfAlert && { alertId }),
  };
}

/** A lot, opened from a list that one can swipe on through. */
export function LotDetailsLayout() {
  const container = useContainer();
  const params = useParams('LotDetailsLayout');
  // The address follows the pager, which goes on from where it was opened.
  const [key] = useState(() => keyFrom(params));
  // Reported from an effect, since drawing must have no side effects. The user sees ErrorPage
  // meanwhile.
  useEffect(() => {
    if (key) return;
    const message = `lot id not defined in lot details layout, ${JSON.stringify(params)}`;
    void container.read(errorMonitoringServiceProvider).captureException(new Error(message));
  }, [container, key, params]);
  return key ? <LotPager listKey={key} /> : <ErrorPage />;
}

function ErrorPage() {
  return (
    <PageFrame bar={<VantorelAppBar leading={<VantorelBackButton />} />}>
      <div className={styles.error}>
        <ErrorLayout />
      </div>
    </PageFrame>
  );
}

function LotPager({ listKey }: { listKey: LotListKey }) {
  const container = useContainer();
  const navigator = useNavigator();
  const layer = useLayer();
  const list = useWatch(lotListProvider(listKey));
  // Keyed by layer, so two lot pages on top of each other keep their own selection. The memo keeps
  // the provider the same between renders, and with it the notifier that the layout effect below
  // depends on.
  const provider = useMemo(
    () => lotDetailCollectionProvider({ layer: layer.id, initialLotId: listKey.lotId }),
    [layer.id, listKey],
  );
  const { lotIds, selectedLot } = useWatch(provider);
  // The index must stay within lotIds, which must never be empty: the assertion here and the one
  // for the app bar rely on it.
  const isLotThere = useWatch(getLotProvider(lotIds[selectedLot]!), ({ kind }) => kind === 'data');
  useHelperPopup({ isReady: isLotThere });
  const policyId = list.kind === 'loaded' ? list.policyId : undefined;

  useEffect(() => {
    startLotList(container, listKey);
    // The lot itself need not wait for the list around it.
    container.read(getLotProvider(listKey.lotId));
  }, [container, listKey]);

  const { notifier } = provider;
  // Undefined means not loaded, which differs from a loaded list that is empty: only the latter
  // may close the page of a single-hit alert.
  const listed = list.kind === 'loaded' ? list.lotIds : undefined;
  const isOver = listKey.origin === 'singleHitAlert' && listed?.length === 0;
  // A layout effect runs before the browser paints, so neither the page about to close nor the
  // pager without its neighbours flashes up after the list arrives.
  useLayoutEffect(() => {
    if (isOver) navigator.close(layer.id);
    else if (listed) {
      // The selection is read before the update and compared after it, so the address is rewritten
      // only if the new ids moved the pager to another lot.
      const pager = container.read(notifier);
      const selected = pager.selectedLotId;
      pager.updateLots(listed);
      if (pager.selectedLotId !== selected) {
        navigator.update(layer.id, 'LotDetailsLayout', { selected: pager.selectedLotId });
      }
    }
  }, [container, notifier, listed, isOver, navigator, layer.id]);

  const select = (index: number) => {
    // Measured from the lot that was on screen before this swipe. With 20 ids the limit is index
    // 15: a swipe away from 15 asks for more, one away from 14 doesn't yet.
    const isNearEnd = selectedLot >= lotIds.length - 5;
    container.read(notifier).selectLot(index);
    navigator.update(layer.id, 'LotDetailsLayout', { selected: lotIds[index] });
    if (isNearEnd && list.kind === 'loaded' && list.canLoadMore) loadMoreLots(container, listKey);
  };
  // A failed list counts as listed, so visits are counted even without one. The first lot is
  // recognised by its id and not its index, which can shift when the list arrives around it.
  return (
    <PageFrame
      bar={
        <LotAppBar
          listKey={listKey}
          lotId={lotIds[selectedLot]!}
          position={selectedLot}
          policyId={policyId}
          share={(message) => container.read(notifier).share(message)}
        />
      }
    >
      <SwipePager
        ids={lotIds}
        index={selectedLot}
        onSettled={select}
        page={(id, index, isShown) => (
          <LotDetailsPage
            lotId={id}
            card={list.kind === 'loaded' ? list.cards.find((card) => card.id === id) : undefined}
            origin={listKey.origin}
            index={index}
            policyId={policyId}
            isShown={isShown}
            isListed={list.kind !== 'loading'}
            isNotInitialLot={id !== listKey.lotId}
          />
        )}
      />
    </PageFrame>
  );
}

/**
 * The caller gives a function that builds the message from the lot's id; the collection knows
 * which lot is selected and calls it.
 */
type Share = (message: (lotId: string) => string) => Promise<Shared>;

interface AppBarProps {
  listKey: LotListKey;
  /** The lot on screen. */
  lotId: number;
  position: number;
  policyId: number | undefined;
  share: Share;
}

/**
 * The rest, gathered as lot, is just what FavoriteButton needs: the lot's id, its position and the
 * policy. useTitle is called inside the JSX but on each render, so the order of hooks holds.
 */
function LotAppBar({ listKey, share, ...lot }: AppBarProps) {
  const { origin, alertId } = listKey;
  return (
    <VantorelAppBar
      title={useTitle(listKey)}
      leading={<VantorelBackButton />}
      action={
        <div className={styles.actions}>
          {origin === 'singleHitAlert' && alertId !== undefined && <RefineAlertButton alertId={alertId} />}
          <ShareButton share={share} />
          <FavoriteButton origin={origin} {...lot} />
        </div>
      }
    />
  );
}

/** Names the list that the lots are from. */
function useTitle({ origin, categoryId }: LotListKey): string | undefined {
  const s = useTexts();
  const { query } = useParams('LotDetailsLayout');
  // Watched for each origin, as a hook can't depend on a condition; the key has a categoryId only
  // for the origin 'category'.
  const category = useWatch(categoryNameProvider(categoryId));
  // The Record type demands a title entry for each origin, so a new origin doesn't compile until
  // it is added here.
  const titles: Record<LotsDetailOrigin, string | undefined> = {
    search: s.lotDetailsOriginRecommended,
    recommended: s.lotDetailsOriginRecommended,
    sale: s.lotDetailsOriginSale,
    myLotsForSale: s.lotDetailsOriginSale,
    similarLots: s.lotDetailsOriginSale,
    details: s.lotDetailsOriginSale,
    futurFavorites: s.followedLots,
    pastFavorites: s.followedLots,
    tenders: s.myBidsAdjucations,
    category,
    alerts: query,
    singleHitAlert: query,
    bids: s.myBids,
  };
  return titles[origin];
}

function RefineAlertButton({ alertId }: { alertId: number }) {
  const s = useTexts();
  const open = useDoor('alertSettings');
  return (
    <VantorelAppBarButton icon="refineAlert" aria-label={s.alertSettings} onTap={() => void open(alertId)} />
  );
}

function ShareButton({ share }: { share: Share }) {
  const s = useTexts();
  const flavor = useWatch(flavorProvider);
  const onTap = async () => {
    const outcome = await share(
      flavor === Flavor.corvaletLive ? s.shareLotCorvaletMessage : s.shareLotMessage,
    );
    // Only these two outcomes get a message; any other ends without one.
    if (outcome === 'copied') NotificationSnackBar.showAsToast(s.linkCopied, 'success');
    if (outcome === 'failed') NotificationSnackBar.showAsToast(s.genericError, 'error');
  };
  return <VantorelAppBarButton icon="share" aria-label={s.share} onTap={() => void onTap()} />;
}

interface FavoriteProps {
  origin: LotsDetailOrigin;
  lotId: number;
  policyId: number | undefined;
  position: number;
}

/** Lots of an alert are kept by a button of their own, and those of past sales need no following. */
function FavoriteButton({ origin, lotId, policyId = 0, position }: FavoriteProps) {
  const container = useContainer();
  if (origin === 'alerts' || origin === 'singleHitAlert' || origin === 'pastFavorites') return null;
  // Counts a favourite gained from a recommendation. Removing one, or adding it from another
  // origin, isn't counted.
  const count = (isFavorite: boolean) => {
    if (isFavorite && origin === 'recommended') {
      container.read(statServiceProvider).addRecoFav({ lotId, policyId, position });
    }
  };
  // The app bar stays while the lots change under it. The key gives each lot a fresh button, so no
  // state of the previous one carries over.
  return <FavoritesCta key={lotId} lotId={lotId} width={48} height={48} onFavoriteChanged={count} />;
}
