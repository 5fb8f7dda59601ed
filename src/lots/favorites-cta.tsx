/*
 * Draws the heart of a lot and, on a tap, adds the lot to the favourites or takes it out. What is
 * drawn comes from the watched isLotFavoriteProvider, while changes go through the notifier of
 * favoritesCacheProvider. For a guest the tap opens the sign-in and ends there: the lot is not
 * added afterwards by this component.
 */
import { isAuthenticatedProvider } from '#backend/session';
import { useDoor } from '#domain/doors';
import { S } from '#l10n/s';
import { useContainer, useWatch } from '#state/react';
import { favoritesCacheProvider, isLotFavoriteProvider } from '#stores/favorites';
import { classNames } from '#theme/class-names';
import { VantorelIcon } from '#theme/icon';
import { NotificationSnackBar } from '#theme/snack-bar';
import { Tap } from '#theme/tap';
import styles from './favorites-cta.module.css';

interface Props {
  lotId: number;
  /** Of the tap area around the heart. */
  width?: number;
  height?: number;
  /**
   * Called with the new state once the awaited change is over, and not at all when adding failed.
   */
  onFavoriteChanged?: (isFavorite: boolean) => void;
  /** When the tap has led a guest to sign in. */
  afterAuthenticatedWhenUnauthenticated?: () => void;
  className?: string;
}

/** The heart with which a lot is followed. */
export function FavoritesCta(props: Props) {
  const { lotId, width, height, onFavoriteChanged, afterAuthenticatedWhenUnauthenticated } = props;
  const s = S.of();
  const container = useContainer();
  const signIn = useDoor('signIn');
  const isFavorite = useWatch(isLotFavoriteProvider(lotId));
  const toggle = async () => {
    // Read at the moment of the tap rather than taken from the last render, as is the favourite
    // state below, so that the branch follows the current state.
    if (!container.read(isAuthenticatedProvider)) {
      return signIn({ onCloseAuthenticated: afterAuthenticatedWhenUnauthenticated });
    }
    const favorites = container.read(favoritesCacheProvider.notifier);
    if (container.read(isLotFavoriteProvider(lotId))) {
      await favorites.deleteFavorite(lotId);
      onFavoriteChanged?.(false);
      return;
    }
    // A failure comes back as a result. Only 'tooMany' gets a message here; with another failure
    // the callback is merely left out.
    const failure = await favorites.addFavorite(lotId);
    if (!failure) onFavoriteChanged?.(true);
    if (failure === 'tooMany') {
      NotificationSnackBar.showAsToast((s) => s.tooManyFavoritesErrorNotificationTitle, 'error', {
        bodyMessage: (s) => s.tooManyFavoritesErrorNotificationBody,
        leftIcon: 'information',
      });
    }
  };
  return (
    <Tap
      className={classNames(styles.heart, props.className)}
      style={{ width, height }}
      aria-label={s.favorisFutur}
      aria-pressed={isFavorite}
      onTap={() => void toggle()}
    >
      <VantorelIcon icon="heartEmpty" />
      {isFavorite && <VantorelIcon icon="heartFull" className={styles.full} />}
    </Tap>
  );
}
