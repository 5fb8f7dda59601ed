import { type CSSProperties, type ReactNode, useRef } from 'react';
import { type S, useTexts } from '#l10n/s';
import type { Navigator } from '#navigation/navigator';
import { useLayer, useNavigator } from '#navigation/react';
import { useAdaptative } from '../adaptative';
import { VantorelLabel } from '../basics/label';
import { CloseButton } from '../controls/close-button';
import { useDragAway } from '../motion/drag-away';
import styles from './bottom-sheet.module.css';
import { Overlay } from './overlay';

interface Props {
  children: ReactNode;
  title?: string;
  /** Three quarters of the screen unless given. Name a share of it in `dvh`, which also holds after a turn. */
  maxHeight?: string;
  /** As tall as the content, which scrolls at the limit; otherwise exactly as tall as the limit. */
  shrinkWrap?: boolean;
  showHandle: boolean;
  padding?: string;
}

export function VantorelBottomSheet(props: Props) {
  const { children, title, maxHeight, shrinkWrap = true, showHandle, padding } = props;
  const navigator = useNavigator();
  const { id } = useLayer();
  const limit = { '--limit': maxHeight };
  return (
    <div className={styles.sheet} data-fills={!shrinkWrap || undefined} style={limit as CSSProperties}>
      <div className={styles.header}>
        <span className={styles.side} />
        {showHandle && <span className={styles.handle} />}
        <CloseButton onTap={() => navigator.close(id)} />
      </div>
      {title !== undefined && (
        <div className={styles.title}>
          <VantorelLabel as="h2" text={title} size="titleEdito" medium letterSpacing={1} />
        </div>
      )}
      <div className={styles.content} style={{ padding }}>
        {children}
      </div>
    </div>
  );
}

interface ShowOptions extends Omit<Props, 'children' | 'showHandle' | 'title'> {
  /** By name, it follows the device to another language. */
  title?: string | ((s: S) => string);
  /** Names it to screen readers where it has no title, and its content comes late. */
  label?: (s: S) => string;
  builder: () => ReactNode;
  backgroundColor?: string;
}

/** Opens a sheet; the promise gives what it was closed with, or nothing. */
VantorelBottomSheet.show = <T,>(navigator: Navigator, options: ShowOptions): Promise<T | undefined> =>
  navigator.show<T>(<SheetLayer {...options} />, { modal: true }).result;

function SheetLayer(props: ShowOptions) {
  const { builder, backgroundColor, title: text, label = text, ...sheet } = props;
  const s = useTexts();
  const title = typeof text === 'function' ? text(s) : text;
  const navigator = useNavigator();
  const { id } = useLayer();
  const isTablet = useAdaptative().size === 'tablet';
  const surface = useRef<HTMLDivElement>(null);
  useDragAway(surface, 'down', () => navigator.close(id), !isTablet);
  return (
    <Overlay motion={isTablet ? 'appear' : 'rise'} label={label}>
      <div ref={surface} className={styles.surface} style={{ background: backgroundColor }}>
        <VantorelBottomSheet {...sheet} title={title} showHandle={!isTablet}>
          {builder()}
        </VantorelBottomSheet>
      </div>
    </Overlay>
  );
}
