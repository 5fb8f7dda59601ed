import { type CSSProperties, type ReactNode, useEffect, useEffectEvent, useRef } from 'react';
import { type S, useTexts } from '#l10n/s';
import type { Navigator } from '#navigation/navigator';
import { useLayer, useNavigator } from '#navigation/react';
import { BaseNotifier } from '#state/notifier';
import { Adaptative } from '../adaptative';
import { VantorelLabel } from '../basics/label';
import { CloseButton } from '../controls/close-button';
import { useDragAway } from '../motion/drag-away';
import styles from './bottom-sheet.module.css';
import { Overlay } from './overlay';

/** False while the sheet is open; turns true once, when closing begins. */
export type ClosingNotifier = BaseNotifier<boolean>;

interface Props {
  children: ReactNode;
  title?: string;
  /** In pixels; three quarters of the screen unless given. */
  maxHeight?: number;
  /** As tall as the content, which scrolls at the limit; otherwise exactly as tall as the limit. */
  shrinkWrap?: boolean;
  showHandle: boolean;
  padding?: string;
}

export function VantorelBottomSheet(props: Props) {
  const { children, title, maxHeight, shrinkWrap = true, showHandle, padding } = props;
  const navigator = useNavigator();
  const { id } = useLayer();
  const limit = maxHeight === undefined ? undefined : { '--limit': `${maxHeight}px` };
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
  builder: (closing: ClosingNotifier) => ReactNode;
  backgroundColor?: string;
}

/** Opens a sheet; the promise gives what it was closed with, or nothing. */
VantorelBottomSheet.show = async <T,>(navigator: Navigator, options: ShowOptions): Promise<T | undefined> => {
  const closing: ClosingNotifier = new BaseNotifier(false);
  const { id, result } = navigator.show<T>(<SheetLayer {...options} closing={closing} />, { modal: true });
  const stop = navigator.addListener((layers) => {
    if (layers.some((layer) => layer.id === id && !layer.closing)) return;
    stop();
    closing.state = true;
  });
  const value = await result;
  closing.dispose();
  return value;
};

function SheetLayer(props: ShowOptions & { closing: ClosingNotifier }) {
  const { builder, backgroundColor, closing, title: text, ...sheet } = props;
  const s = useTexts();
  const title = typeof text === 'function' ? text(s) : text;
  const navigator = useNavigator();
  const { id } = useLayer();
  const isTablet = Adaptative.of().size === 'tablet';
  const surface = useRef<HTMLDivElement>(null);
  useDragAway(surface, 'down', () => navigator.close(id), !isTablet);
  return (
    <Overlay motion={isTablet ? 'appear' : 'rise'} label={title}>
      <div ref={surface} className={styles.surface} style={{ background: backgroundColor }}>
        <VantorelBottomSheet {...sheet} title={title} showHandle={!isTablet}>
          {builder(closing)}
        </VantorelBottomSheet>
      </div>
    </Overlay>
  );
}

/** Tells a sheet's content that the sheet is going away, whatever closes it. */
export function useBottomSheetClosingListener(closing: ClosingNotifier, onClose: () => void) {
  const close = useEffectEvent(onClose);
  useEffect(() => closing.addListener((isClosing) => isClosing && close()), [closing]);
}
