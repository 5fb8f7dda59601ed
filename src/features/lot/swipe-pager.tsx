import {
  memo,
  type ReactNode,
  useDeferredValue,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
} from 'react';
import { lotKeys } from '#lots/lists/lot-keys';
import styles from './swipe-pager.module.css';

interface Props {
  /** One page each, in order; known by what they are, so that a page stays when the list around it changes. */
  ids: readonly number[];
  /** The page that the pager rests on. */
  index: number;
  onSettled: (index: number) => void;
  page: (id: number, index: number, isShown: boolean) => ReactNode;
}

/** How long nothing moves when the browser doesn't tell that scrolling has ended. */
const stillness = 150;

/**
 * Where the scroller may rest: a place for every page, whichever of them are there. WebKit rests anew whenever such
 * a place comes or goes, and would run on from page to page.
 */
const Rests = memo(function Rests({ count }: { count: number }) {
  const places = Array.from({ length: count }, (_, index) => index);
  return (
    <div className={styles.rests}>
      {places.map((place) => (
        <div key={place} />
      ))}
    </div>
  );
});

/** Pages to swipe through sideways. Only the current one and its neighbours are there. */
export function SwipePager({ ids, index, onSettled, page }: Props) {
  const scroller = useRef<HTMLDivElement>(null);
  const settled = useEffectEvent(onSettled);
  // What else a new place brings about is done when there is time: its neighbours are drawn neither before the
  // page itself nor while it still moves.
  const middle = useDeferredValue(index, Number.NaN);

  // Where the scroller is: asking it would have the browser lay everything out at once.
  const place = useRef(0);
  useLayoutEffect(() => {
    if (place.current === index) return;
    place.current = index;
    const element = scroller.current!;
    element.scrollTo({ left: index * element.clientWidth, behavior: 'instant' });
  }, [index]);

  useEffect(() => {
    const element = scroller.current!;
    let isHeld = false;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const position = () => element.scrollLeft / element.clientWidth;
    const takeNearest = () => {
      const nearest = Math.round(position());
      if (nearest === place.current) return;
      place.current = nearest;
      settled(nearest);
    };
    const settle = () => {
      // Half-way between two pages it only pauses.
      if (!isHeld && Math.abs(position() - Math.round(position())) <= 0.01) takeNearest();
    };
    const wait = () => {
      clearTimeout(timer);
      timer = setTimeout(settle, stillness);
    };
    const hold = () => {
      isHeld = true;
      // The next swipe begins before the last one has come to rest: it needs the page after that.
      takeNearest();
    };
    const release = () => {
      isHeld = false;
      wait();
    };
    const size = new ResizeObserver(() => {
      element.scrollTo({ left: place.current * element.clientWidth, behavior: 'instant' });
    });
    size.observe(element);
    const listen = new AbortController();
    const options = { passive: true, signal: listen.signal };
    element.addEventListener('scroll', wait, options);
    element.addEventListener('scrollend', settle, options);
    element.addEventListener('touchstart', hold, options);
    element.addEventListener('touchend', release, options);
    element.addEventListener('touchcancel', release, options);
    return () => {
      clearTimeout(timer);
      size.disconnect();
      listen.abort();
    };
  }, []);

  const first = Math.max(0, index - 1);
  const near = ids.slice(first, index + 2);
  const keys = lotKeys(near);
  return (
    <div ref={scroller} className={styles.pager}>
      <Rests count={ids.length} />
      {near.map((id, offset) => {
        const own = first + offset;
        const isNear = own === index || Math.abs(own - middle) <= 1;
        return (
          <div
            key={keys[offset]}
            className={styles.page}
            style={{ left: `${own * 100}%` }}
            inert={own !== index && own !== middle}
          >
            {isNear && page(id, own, own === middle)}
          </div>
        );
      })}
    </div>
  );
}
