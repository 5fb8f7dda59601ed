import type { ReactNode } from 'react';
import { type S, useTexts } from '#l10n/s';
import type { Navigator } from '#navigation/navigator';
import { useLayer, useNavigator } from '#navigation/react';
import { VantorelLabel } from '../basics/label';
import { CloseButton } from '../controls/close-button';
import { Overlay } from './overlay';
import styles from './popup.module.css';
import { useTopOfScreen } from './snack-bar';

interface Props {
  children: ReactNode;
  /** By name, it follows the device to another language. */
  title?: string | ((s: S) => string);
  alignment?: 'center' | 'topCenter';
  margin?: string;
}

/** A floating card, with its title and close cross when it has a title. */
export function VantorelPopup({ children, title, alignment = 'center', margin }: Props) {
  const s = useTexts();
  const navigator = useNavigator();
  const { id, closing } = useLayer();
  useTopOfScreen(alignment === 'topCenter' && !closing);
  return (
    <div className={styles.area} data-alignment={alignment}>
      <div className={styles.card} style={{ margin }}>
        {title !== undefined && (
          <div className={styles.header}>
            <span className={styles.side} />
            <div className={styles.title}>
              <VantorelLabel
                as="h2"
                text={typeof title === 'function' ? title(s) : title}
                size="titleEdito"
                medium
                letterSpacing={1}
                textAlign="center"
              />
            </div>
            <CloseButton onTap={() => navigator.close(id)} />
          </div>
        )}
        <div className={styles.content}>{children}</div>
      </div>
    </div>
  );
}

interface ShowOptions extends Omit<Props, 'children'> {
  child: ReactNode;
  /** Names it to screen readers where no heading does. */
  label?: (s: S) => string;
  /** Whether a tap beside the card closes it. */
  dismissible?: boolean;
}

/** Lays a popup over everything; the promise gives what it was closed with, or nothing. */
VantorelPopup.show = <T,>(navigator: Navigator, options: ShowOptions): Promise<T | undefined> => {
  const { child, dismissible, label, ...card } = options;
  return navigator.show<T>(
    <Overlay motion="lift" barrier="dark" label={label} dismissible={dismissible}>
      <VantorelPopup {...card}>{child}</VantorelPopup>
    </Overlay>,
  ).result;
};
