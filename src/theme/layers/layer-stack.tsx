import { memo, type ReactNode, type RefObject, useEffect, useLayoutEffect, useRef, useState } from 'react';
import type { Layer } from '#navigation/navigator';
import { pageOf } from '#navigation/pages';
import { LayerContext, useLayers, useNavigator } from '#navigation/react';
import { followKeyboard } from '#platform/keyboard';
import { titleId } from '../pages/app-bar';
import styles from './layer-stack.module.css';
import { Toasts } from './snack-bar';

interface Props {
  /** What a layer shows; layers without an address bring their own content. */
  draw?: (layer: Layer) => ReactNode;
  /** What stands around the pages that have a tab bar. */
  shell?: (pages: ReactNode) => ReactNode;
}

const contentOf = (layer: Layer) => layer.content as ReactNode;

/**
 * Draws everything that lies on the screen, from the bottom up. Only the live layer can be used; those below
 * stay mounted. Pages come and go with a transition. Sheets, popups and dialogs draw their own, told by
 * `useLayer().closing`: whatever animation then runs in them is played to its end before they are taken off.
 */
export function LayerStack({ draw = contentOf, shell = (pages) => pages }: Props) {
  const layers = useLayers();
  const started = useRef(false);
  useEffect(followKeyboard, []);
  useEffect(() => {
    if (layers.length > 0) started.current = true;
  }, [layers]);

  const top = layers.findLast((layer) => !layer.closing);
  const highestPage = layers.findLastIndex((layer) => !layer.closing && layer.kind !== 'overlay');
  const view = (layer: Layer) => (
    <LayerView
      key={layer.id}
      layer={layer}
      draw={draw}
      isTop={layer === top}
      isCovered={layers.indexOf(layer) < highestPage}
      moves={started.current}
    />
  );
  const inShell = layers.filter((layer) => layer.inShell);
  const above = layers.filter((layer) => !layer.inShell);
  return (
    <div className={styles.stack}>
      {inShell.length > 0 && (
        <div className={styles.shell} inert={!top?.inShell} key="shell">
          {shell(<div className={styles.pages}>{inShell.map(view)}</div>)}
        </div>
      )}
      {above.map(view)}
      <Toasts />
    </div>
  );
}

interface ViewProps {
  layer: Layer;
  draw: (layer: Layer) => ReactNode;
  isTop: boolean;
  isCovered: boolean;
  moves: boolean;
}

const LayerView = memo(function LayerView({ layer, draw, isTop, isCovered, moves }: ViewProps) {
  const navigator = useNavigator();
  const element = useRef<HTMLDivElement>(null);
  // The first pages of a launch and those that appear under others are simply there.
  const [entrance] = useState(() => (moves && !isCovered ? '' : styles.still));
  const { id, closing, kind } = layer;
  useFocus(element, isTop, moves);

  useEffect(() => {
    if (!closing) return;
    let isCurrent = true;
    void exitOf(element.current!, kind).then(() => isCurrent && navigator.remove(id));
    return () => {
      isCurrent = false;
    };
  }, [closing, id, kind, navigator]);

  const classes = [styles.layer];
  if (kind !== 'overlay') {
    classes.push(styles.page, layer.page && pageOf(layer.page).fades ? styles.fade : styles.slide);
    if (!closing) classes.push(entrance);
  }
  if (isCovered) classes.push(styles.covered);
  if (closing) classes.push(styles.leaving);
  // Screen readers tell the name of a page as it takes the focus; dialogs have names of their own.
  const name = kind === 'overlay' ? undefined : { role: 'region', 'aria-labelledby': titleId(layer) };
  return (
    <>
      <div
        {...name}
        ref={element}
        className={classes.join(' ')}
        inert={!isTop}
        tabIndex={-1}
        data-layer={kind}
      >
        <LayerContext value={layer}>{draw(layer)}</LayerContext>
      </div>
      {closing && <div className={styles.guard} />}
    </>
  );
});

const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

/** The second tap of a double tap still falls within this time. */
const shortest = 300;

/** Pages leave in a fixed time, also those that wait below the new one; the rest when their animations end. */
async function exitOf(element: HTMLElement, kind: Layer['kind']) {
  await Promise.all([wait(shortest), kind === 'overlay' && animationsOf(element)]);
}

async function animationsOf(element: HTMLElement) {
  await wait(0);
  const exits = element
    .getAnimations({ subtree: true })
    .filter((animation) => Number(animation.effect?.getComputedTiming().endTime) < 2000);
  await Promise.race([Promise.allSettled(exits.map((exit) => exit.finished)), wait(1000)]);
}

/** Keyboard and screen reader follow what is on top, and find their place again when it is gone. */
function useFocus(element: RefObject<HTMLElement | null>, isTop: boolean, moves: boolean) {
  const last = useRef<HTMLElement | undefined>(undefined);
  const stays = useRef(!moves);
  useLayoutEffect(() => {
    if (!isTop) return;
    const own = element.current!;
    const remember = (event: FocusEvent) => {
      last.current = event.target as HTMLElement;
    };
    // A field that the user has left is not where to go on; its keyboard would open again.
    const forget = (event: FocusEvent) => {
      if (!event.relatedTarget && !own.inert && document.hasFocus()) last.current = undefined;
    };
    own.addEventListener('focusin', remember);
    own.addEventListener('focusout', forget);
    if (!stays.current && !own.contains(document.activeElement)) {
      (last.current?.isConnected ? last.current : own).focus({ preventScroll: true });
    }
    stays.current = false;
    return () => {
      own.removeEventListener('focusin', remember);
      own.removeEventListener('focusout', forget);
    };
  }, [isTop, element]);
}
