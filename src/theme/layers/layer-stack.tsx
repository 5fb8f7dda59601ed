import { memo, type ReactNode, type RefObject, useEffect, useLayoutEffect, useRef, useState } from 'react';
import type { Layer } from '#navigation/navigator';
import { pageOf } from '#navigation/pages';
import { LayerContext, useLayers, useNavigator } from '#navigation/react';
import { followKeyboard } from '#platform/keyboard';
import { wait } from '#platform/timer';
import { classNames } from '../class-names';
import { tapGuard } from '../motion/tap-guard';
import guard from '../motion/tap-guard.module.css';
import { titleId } from '../pages/app-bar';
import styles from './layer-stack.module.css';
import { Toasts } from './snack-bar';

interface Props {
  /** What a layer shows; layers without an address bring their own content. */
  draw?: (layer: Layer) => ReactNode;
  /** Adds what stands in the row below the pages that have a tab bar; the others lie over it. */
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

  const live = layers.filter((layer) => !layer.closing);
  const highestPage = layers.findLastIndex((layer) => !layer.closing && layer.kind !== 'overlay');
  const view = (layer: Layer) => (
    <LayerView
      key={layer.id}
      layer={layer}
      draw={draw}
      isTop={layer === live.at(-1)}
      isCovered={layers.indexOf(layer) < highestPage}
      isBelowSheet={live[live.indexOf(layer) + 1]?.kind === 'overlay' && !layer.closing}
      moves={started.current}
    />
  );
  const inShell = layers.filter((layer) => layer.inShell);
  const above = layers.filter((layer) => !layer.inShell);
  return (
    <div className={styles.stack}>
      {inShell.length > 0 && (
        <div className={styles.shell} key="shell">
          {shell(inShell.map(view))}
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
  isBelowSheet: boolean;
  moves: boolean;
}

const LayerView = memo(function LayerView(props: ViewProps) {
  const { layer, draw, isTop, isCovered, isBelowSheet, moves } = props;
  const navigator = useNavigator();
  const place = useRef<HTMLDivElement>(null);
  const element = useRef<HTMLDivElement>(null);
  // The first pages of a launch and those that appear under others are simply there.
  const [isStill] = useState(!moves || isCovered);
  const isHidden = useHidden(place, isCovered);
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

  const isPage = kind !== 'overlay';
  const motion = layer.page && pageOf(layer.page).fades ? styles.fade : styles.slide;
  // Screen readers tell the name of a page as it takes the focus; dialogs have names of their own.
  const name = isPage ? { role: 'region', 'aria-labelledby': titleId(layer) } : undefined;
  return (
    <div
      {...tapGuard}
      ref={place}
      className={classNames(
        styles.place,
        isPage && (layer.frame?.resizes || !layer.inShell) && styles.resizes,
        layer.inShell && !layer.frame?.hidesTabBar && styles.aboveBar,
        isCovered && styles.covered,
        isHidden && styles.hidden,
        !isStill && guard.coming,
        closing && guard.going,
      )}
    >
      <div
        {...name}
        ref={element}
        className={classNames(
          styles.layer,
          isPage && styles.page,
          isPage && (closing ? !isCovered : !isStill) && motion,
          closing && styles.leaving,
        )}
        // All elements of a page inherit it, which takes time: one that goes out of sight does without.
        inert={isBelowSheet || (closing && !isPage)}
        aria-hidden={isCovered || (closing && isPage) || undefined}
        tabIndex={-1}
        data-layer={kind}
      >
        <LayerContext value={layer}>{draw(layer)}</LayerContext>
      </div>
    </div>
  );
});

/** Whether the page above has arrived: until then the covered one is still seen beside it. */
function useHidden(place: RefObject<HTMLElement | null>, isCovered: boolean): boolean {
  const [isHidden, setHidden] = useState(isCovered);
  if (isHidden && !isCovered) setHidden(false);
  useEffect(() => {
    if (!isCovered) return;
    // Begins with the next frame, as the other's motion does, however long that takes to draw.
    const arrival = place.current!.animate(null, pageMotion);
    arrival.onfinish = () => setHidden(true);
    return () => arrival.cancel();
  }, [place, isCovered]);
  useEffect(() => (isHidden ? holdMotion(place.current!) : undefined), [place, isHidden]);
  return isHidden;
}

/** Whatever moves in a hidden page can keep Chromium drawing frames without end, also once its time is over. */
function holdMotion(place: HTMLElement) {
  const held = new Set<Animation>();
  const hold = () => {
    for (const animation of place.getAnimations({ subtree: true })) {
      // What follows a scroller has no time of its own.
      if (animation.timeline !== document.timeline || animation.playState === 'paused') continue;
      if (animation.effect?.getComputedTiming().endTime !== Infinity) animation.finish();
      else {
        animation.pause();
        held.add(animation);
      }
    }
  };
  const timer = setInterval(hold, 1000);
  return () => {
    clearInterval(timer);
    for (const animation of held) if (animation.playState === 'paused') animation.play();
  };
}

/** How long pages come and go. The second tap of a double tap still falls within this time. */
const pageMotion = 300;

/** Pages leave in a fixed time, also those that wait below the new one; the rest when their animations end. */
async function exitOf(element: HTMLElement, kind: Layer['kind']) {
  await Promise.all([wait(pageMotion), kind === 'overlay' && animationsOf(element)]);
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
  // What had the focus last with all that lies around it, and whether it was framed.
  const last = useRef({ path: [] as HTMLElement[], focusVisible: false });
  // Whoever starts the app has not moved to its first page.
  const stays = useRef(!moves && isTop);
  useLayoutEffect(() => {
    if (!isTop) return;
    const own = element.current!;
    const remember = (event: FocusEvent) => {
      const path = event.composedPath() as HTMLElement[];
      const focusVisible = path[0]!.matches(':focus-visible');
      last.current = { path: path.slice(0, path.indexOf(own)), focusVisible };
    };
    // A field that the user has left is not where to go on; its keyboard would open again.
    const forget = (event: FocusEvent) => {
      if (!event.relatedTarget && !own.inert && document.hasFocus()) last.current.path = [];
    };
    own.addEventListener('focusin', remember);
    own.addEventListener('focusout', forget);
    if (!stays.current && !own.contains(document.activeElement)) {
      const { path, focusVisible } = last.current;
      focusFirst([...path, own], { preventScroll: true, focusVisible });
    }
    stays.current = false;
    return () => {
      own.removeEventListener('focusin', remember);
      own.removeEventListener('focusout', forget);
    };
  }, [isTop, element]);
}

/** Gives the focus to the first of them that is still there and can be used. */
function focusFirst(elements: readonly HTMLElement[], options: FocusOptions) {
  for (const element of elements) {
    // What isn't a control takes it only when told so.
    if (element.tabIndex < 0) element.tabIndex = -1;
    element.focus(options);
    if (element === document.activeElement) return;
  }
}
