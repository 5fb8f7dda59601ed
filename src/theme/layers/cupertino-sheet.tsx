import { type ReactNode, useRef } from 'react';
import type { Navigator } from '#navigation/navigator';
import { useLayer, useNavigator } from '#navigation/react';
import { useDragAway } from '../motion/drag-away';
import styles from './cupertino-sheet.module.css';
import { Overlay } from './overlay';

/** A sheet that hosts a whole page and makes room for the keyboard. */
export function VantorelCupertinoSheet({ children }: { children: ReactNode }) {
  return <div className={styles.page}>{children}</div>;
}

/** Opens the sheet; the promise gives what it was closed with, or nothing. */
VantorelCupertinoSheet.show = <T,>(
  navigator: Navigator,
  { child }: { child: ReactNode },
): Promise<T | undefined> =>
  navigator.show<T>(<CupertinoLayer>{child}</CupertinoLayer>, { modal: true }).result;

function CupertinoLayer({ children }: { children: ReactNode }) {
  const navigator = useNavigator();
  const { id } = useLayer();
  const surface = useRef<HTMLDivElement>(null);
  useDragAway(surface, 'down', () => navigator.close(id));
  return (
    <Overlay motion="rise">
      <div ref={surface} className={styles.surface}>
        <VantorelCupertinoSheet>{children}</VantorelCupertinoSheet>
      </div>
    </Overlay>
  );
}
