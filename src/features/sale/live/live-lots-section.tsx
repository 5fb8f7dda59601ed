import {
  type RefObject,
  useDeferredValue,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { lotKeys } from '#lots/lists/lot-keys';
import { masonry } from '#lots/lists/masonry';
import { scrollerOf, useMountedCells } from '#lots/lists/mounted-cells';
import { useWatch } from '#state/react';
import { useAdaptative } from '#theme/adaptative';
import { LiveLotTile } from './live-lot-tile';
import styles from './live-lots-section.module.css';
import { futureLiveLotProvider, liveLotContextProvider, pastLiveLotProvider } from './live-providers';

export const tileGap = 16;

type Ids = readonly (number | undefined)[];

/** The lots that are still to come, the current one first, or those that are over, the latest first. */
export function LiveLotsSection({ saleId, isPast }: { saleId: number; isPast: boolean }) {
  const provider = isPast ? pastLiveLotProvider : futureLiveLotProvider;
  const listed = useWatch(provider(saleId), (lots) => lots.map(({ id }) => id));
  const height = LiveLotTile.getHeight(useAdaptative());
  const list = useRef<HTMLUListElement>(null);
  const ids = useSteady(list, listed, height + tileGap);
  const layout = useMemo(() => masonry(Array(ids.length).fill(height), 1, tileGap), [ids.length, height]);
  const { start, end } = useMountedCells(list, layout, ids.length, 1);
  const keys = lotKeys(ids.slice(start, end).map(Number));
  return (
    <ul ref={list} className={styles.list} style={{ height: layout.height }}>
      {keys.map((key, index) => (
        <li
          key={key}
          className={styles.cell}
          style={{ top: layout.tops[start + index], height }}
          aria-posinset={start + index + 1}
          aria-setsize={ids.length}
        >
          <ListedLot saleId={saleId} lotId={ids[start + index]} />
        </li>
      ))}
    </ul>
  );
}

function ListedLot({ saleId, lotId }: { saleId: number; lotId: number | undefined }) {
  const lot = useWatch(liveLotContextProvider({ saleId, lotId }));
  // A tile is drawn bit by bit between two frames, so that scrolling never waits for it.
  const isDrawn = useDeferredValue(true, false);
  return isDrawn && lot && <LiveLotTile saleId={saleId} lot={lot} />;
}

/** Replaces what comes from the first lot in sight on: nothing moves under the eyes or the finger. */
function steady(shown: Ids, listed: Ids, firstInSight: number): Ids {
  for (let index = firstInSight; index < shown.length; index++) {
    const place = listed.indexOf(shown[index]);
    if (place >= 0) return [...shown.slice(0, index), ...listed.slice(place)];
  }
  return listed;
}

/** The list as it is shown: lots come and go at its top only while that can be seen. */
function useSteady(list: RefObject<HTMLElement | null>, listed: Ids, pitch: number): Ids {
  const [shown, setShown] = useState(listed);
  /** How many lots are scrolled out of sight. */
  const passed = useEffectEvent(() => {
    const element = list.current!;
    const scroller = scrollerOf(element);
    const covered = Number.parseFloat(getComputedStyle(scroller).scrollPaddingTop);
    const top = scroller.getBoundingClientRect().top + covered;
    return (top - element.getBoundingClientRect().top) / pitch;
  });
  useLayoutEffect(() => {
    const hidden = passed();
    setShown((before) => (hidden <= 0 ? listed : steady(before, listed, Math.floor(hidden))));
  }, [listed]);
  useEffect(() => {
    if (shown === listed) return;
    const scroller = scrollerOf(list.current!);
    const catchUp = () => {
      if (passed() <= 0) setShown(listed);
    };
    scroller.addEventListener('scroll', catchUp, { passive: true });
    return () => scroller.removeEventListener('scroll', catchUp);
  }, [list, shown, listed]);
  return shown;
}
