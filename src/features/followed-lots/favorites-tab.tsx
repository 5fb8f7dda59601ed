/*
 * Shows the followed lots of one period, to come or past, as a grid or grouped by sale. The outer
 * layout watches the provider for that period, picks between placeholders, failure, empty state
 * and list, and passes its reload and refresh down. Favorites and FavoritesBySale read derived
 * providers for the same type instead of getting the lots as props. A reload merely invalidates
 * the lots, whereas a refresh also renews bids and followed ids and shows placeholders until the
 * lots are back.
 */
import { useCallback, useEffect, useState } from 'react';
import type { DozLotCard } from '#backend/api/lot';
import { useTexts } from '#l10n/s';
import { FailedList } from '#lots/lists/failed-list';
import { LoadingGridView } from '#lots/lists/loading-grid-view';
import { LotsBySaleList } from '#lots/lists/lots-by-sale-list';
import { SuccessGridView } from '#lots/lists/staggered-view-lot';
import { useAppReturn } from '#lots/lists/use-app-return';
import { ViewModePicker } from '#lots/lists/view-mode-picker';
import { useOnlineDisconnectionWhenActive } from '#lots/tiles/online-disconnection';
import { useNavigator } from '#navigation/react';
import { inAppReviewRequestStateNotifier } from '#services/in-app-review';
import { viewModeNotifierProvider } from '#services/view-mode';
import { useContainer, useListen, useWatch } from '#state/react';
import { userBidsNotifierProvider } from '#stores/bidding/user-bids';
import { favoritesIdProvider } from '#stores/user/favorites';
import {
  type FavorisType,
  favoritesByPeriodProvider,
  getFavorisBySaleByType,
  getFavorisGridByType,
  getSaleCardsForFavoritesProvider,
} from '#stores/user/followed-lots';
import { IconLabel } from '#theme/basics/icon-label';
import { VantorelButton } from '#theme/controls/button';
import { NotificationLayout } from '#theme/layers/notification-layout';
import { showSnackBarError } from '#theme/layers/snack-bar';
import { EmptyState } from '#theme/pages/empty-state';
import { Section, SectionList } from '#theme/pages/section';
import type { ScrollController } from '#theme/scrolling/scroll-controller';
import { ScrollToTopButton } from '#theme/scrolling/scroll-to-top-button';
import styles from './followed-lots.module.css';

/** So many lots to come can be followed. */
const most = 300;

interface Props {
  type: FavorisType;
  scroll: ScrollController;
}

/** The lots that the user follows, to come or of past sales. */
export function FavoritesTabLayout({ type, scroll }: Props) {
  const container = useContainer();
  const lots = useWatch(favoritesByPeriodProvider(type));
  const [isRefreshing, setIsRefreshing] = useState(false);
  const reload = () => container.invalidate(favoritesByPeriodProvider(type));
  // The flag goes on first, so that placeholders replace the list at once. The future is read
  // after the invalidation, because the wait is meant for the new load; bids and ids renew
  // alongside without being waited for. A rejection is swallowed since the state of the lots
  // carries the error to the checks below, and so the flag is reset after a failure too.
  const refresh = async () => {
    setIsRefreshing(true);
    reload();
    void container.read(userBidsNotifierProvider.notifier).refresh();
    container.invalidate(favoritesIdProvider);
    await container.read(favoritesByPeriodProvider(type).future).catch(() => {});
    setIsRefreshing(false);
  };
  // Another device may have followed other lots meanwhile.
  useAppReturn(() => {
    reload();
    container.invalidate(favoritesIdProvider);
  });
  // Speaks up when the ids turn to an error: loading to error shows the snack bar, error to error
  // does not, so failures in a row don't pile up messages.
  useListen(favoritesIdProvider, (ids, previous) => {
    if (ids.kind !== 'error' || previous?.kind === 'error') return;
    showSnackBarError((s) => s.queryErrorUnknown, {
      ctaCallBack: () => container.invalidate(favoritesIdProvider),
    });
  });

  // Old lots stay on screen during a background load as long as the kind isn't 'loading'.
  // Placeholders come for a first load, a refresh by the user, or a retry with no lots to show.
  if (lots.kind === 'loading' || isRefreshing || (!lots.value && lots.isLoading)) {
    return (
      <div className={styles.loading}>
        <LoadingGridView />
      </div>
    );
  }
  // An empty array is truthy, so a missing value here means a failed load, and having no
  // favourites is told apart on the next line.
  if (!lots.value) return <FailedList onRefresh={async () => reload()} />;
  if (lots.value.length === 0) return <Empty onRefresh={refresh} />;
  return <Favorites type={type} scroll={scroll} onRefresh={refresh} reload={reload} />;
}

interface LoadedProps extends Props {
  onRefresh: () => Promise<unknown>;
  /** As the user browses on. */
  reload: () => void;
}

function Favorites({ type, scroll, onRefresh, reload }: LoadedProps) {
  const s = useTexts();
  const container = useContainer();
  const navigator = useNavigator();
  const lots = useWatch(getFavorisGridByType(type));
  const isList = useWatch(viewModeNotifierProvider('followedLots')) === 'list';
  const isTimed = lots.some(({ saleType }) => saleType?.name === 'ONLINE' || saleType?.name === 'ENDLESS');
  // Hands the reload over when the lots are to come and at least one belongs to an ONLINE or
  // ENDLESS sale; in other cases the hook gets undefined.
  useOnlineDisconnectionWhenActive(type === 'future' && isTimed ? reload : undefined);
  // Runs when the list appears, so with one lot at least. Placeholders replace this component
  // during a refresh, so it mounts and asks again afterwards.
  useEffect(() => {
    void container.read(inAppReviewRequestStateNotifier).requestAppReview(true);
  }, [container]);
  const open = useCallback(
    ({ id }: DozLotCard) => {
      const origin = type === 'future' ? 'futurFavorites' : 'pastFavorites';
      void navigator.goTo('LotDetailsLayout', { lotId: id, origin, selected: id });
    },
    [navigator, type],
  );
  // The notice on the limit shows for lots to come from 300 on: 299 give none, 300 do. Past lots
  // go without it, whatever their number.
  return (
    <Section
      header={
        <>
          <IconLabel
            leadingIcon="heartEmpty"
            iconSize={3}
            label={s.countFavoritesList(lots.length)}
            labelSize="paragraph500"
          />
          <ViewModePicker origin="followedLots" onChanged={() => scroll.jumpTo(0)} />
        </>
      }
    >
      {type === 'future' && lots.length >= most && (
        <div className={styles.notice}>
          <NotificationLayout
            type="error"
            leftIcon="information"
            title={s.favoritesTabLimitReachedNotificationTitle}
            body={s.favoritesTabLimitReachedNotificationBody}
          />
        </div>
      )}
      <SectionList scroll={scroll} onRefresh={onRefresh}>
        {isList ? (
          <FavoritesBySale type={type} onLotTap={open} />
        ) : (
          <SuccessGridView lots={lots} onTap={open} origin={type === 'future' ? 'futurFavs' : 'pastFavs'} />
        )}
        <ScrollToTopButton controller={scroll} />
      </SectionList>
    </Section>
  );
}

function FavoritesBySale({ type, onLotTap }: { type: FavorisType; onLotTap: (lot: DozLotCard) => void }) {
  // Just the loading kind is watched, so sale cards that failed to load don't keep the
  // placeholders up; the sections are then drawn as they are.
  const isLoading = useWatch(getSaleCardsForFavoritesProvider(type), ({ kind }) => kind === 'loading');
  const sections = useWatch(getFavorisBySaleByType(type));
  return isLoading ? <LoadingGridView /> : <LotsBySaleList sections={sections} onLotTap={onLotTap} />;
}

function Empty({ onRefresh }: { onRefresh: () => Promise<unknown> }) {
  const s = useTexts();
  const navigator = useNavigator();
  return (
    <EmptyState
      icon="heartEmpty"
      title={s.emptyFavoritesListTitle}
      description={s.emptyFavoritesListDescription}
      action={
        <VantorelButton
          type="primary"
          size="expanded"
          leadingIcon="search"
          label={s.homepageTrade}
          onTap={() => void navigator.goTo('SalesLayout')}
        />
      }
      onRefresh={onRefresh}
    />
  );
}
