import { useState } from 'react';
import { isAuthenticatedProvider } from '#backend/session';
import { openDoor } from '#domain/doors';
import { useTexts } from '#l10n/s';
import type { Container } from '#state/provider';
import { useContainer, useWatch } from '#state/react';
import { favoritesCacheProvider, isLotFavoriteProvider } from '#stores/user/favorites';
import { VantorelIcon } from '#theme/basics/icon';
import { Tap } from '#theme/basics/tap';
import { classNames } from '#theme/class-names';
import { NotificationSnackBar } from '#theme/layers/snack-bar';
import styles from './favorites-cta.module.css';

interface Callbacks {
  /** Only for a change that the house has taken and that still holds. */
  onFavoriteChanged?: (isFavorite: boolean) => void;
  /** When the tap has led a guest to sign in. */
  afterAuthenticatedWhenUnauthenticated?: () => void;
}

interface Props extends Callbacks {
  lotId: number;
  /** Of the tap area around the heart. */
  width?: number;
  height?: number;
  className?: string;
}

/** The heart with which a lot is followed. */
export function FavoritesCta({ lotId, width, height, className, ...callbacks }: Props) {
  const s = useTexts();
  const container = useContainer();
  const isFavorite = useWatch(isLotFavoriteProvider(lotId));
  // A long list has many hearts: the second icon comes with the first change.
  const [icons, setIcons] = useState([isFavorite]);
  if (!icons.includes(isFavorite)) setIcons([...icons, isFavorite]);
  return (
    <Tap
      className={classNames(styles.heart, className)}
      style={{ width, height }}
      aria-label={s.favorisFutur}
      aria-pressed={isFavorite}
      onTap={() => void toggleFavorite(container, lotId, callbacks)}
    >
      {icons.map((isFull) => (
        <VantorelIcon
          key={String(isFull)}
          icon={isFull ? 'heartFull' : 'heartEmpty'}
          className={isFull === isFavorite ? undefined : styles.other}
        />
      ))}
    </Tap>
  );
}

async function toggleFavorite(
  container: Container,
  lotId: number,
  { onFavoriteChanged, afterAuthenticatedWhenUnauthenticated }: Callbacks,
): Promise<void> {
  if (!container.read(isAuthenticatedProvider)) {
    if (await openDoor(container, 'signIn')) afterAuthenticatedWhenUnauthenticated?.();
    return;
  }
  const isFavorite = () => container.read(isLotFavoriteProvider(lotId));
  const favorites = container.read(favoritesCacheProvider.notifier);
  const wanted = !isFavorite();
  const reason = wanted ? await favorites.addFavorite(lotId) : void (await favorites.deleteFavorite(lotId));
  if (reason === 'tooMany') {
    NotificationSnackBar.showAsToast((s) => s.tooManyFavoritesErrorNotificationTitle, 'error', {
      bodyMessage: (s) => s.tooManyFavoritesErrorNotificationBody,
      leftIcon: 'information',
    });
  }
  if (isFavorite() === wanted) onFavoriteChanged?.(wanted);
}
