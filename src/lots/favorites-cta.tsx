import { isAuthenticatedProvider } from '#backend/session';
import { useDoor } from '#domain/doors';
import { useContainer } from '#state/react';
import { classNames } from '#theme/class-names';
import { VantorelIcon } from '#theme/icon';
import { Tap } from '#theme/tap';
import styles from './favorites-cta.module.css';

interface Props {
  lotId: number;
  /** Of the tap area around the heart. */
  width?: number;
  height?: number;
  onFavoriteChanged?: (isFavorite: boolean) => void;
  /** When the tap has led a guest to sign in. */
  afterAuthenticatedWhenUnauthenticated?: () => void;
  className?: string;
}

/** The heart with which a lot is followed. */
export function FavoritesCta({
  lotId: _lotId,
  width,
  height,
  afterAuthenticatedWhenUnauthenticated,
  className,
}: Props) {
  const container = useContainer();
  const signIn = useDoor('signIn');
  const onTap = () => {
    if (!container.read(isAuthenticatedProvider)) {
      void signIn({ onCloseAuthenticated: afterAuthenticatedWhenUnauthenticated });
    }
  };
  return (
    <Tap
      className={classNames(styles.heart, className)}
      style={{ width, height }}
      aria-label="Favourite"
      onTap={onTap}
    >
      <VantorelIcon icon="heartEmpty" />
    </Tap>
  );
}
