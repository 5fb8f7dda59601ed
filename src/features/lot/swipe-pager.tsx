import { type ReactNode, useDeferredValue, useEffect, useLayoutEffect, useRef } from 'react';
import styles from './swipe-pager.module.css';

interface Props {
  /** One page each, in order; known by what they are, so that a page stays when the list around it changes. */
  ids: readonly number[];
  /** The page that the pager rests on. */
  index: number;
  onSettled: (index: number) => void;
  page: (id: number, index: number) => ReactNode;
}

/** How long nothing moves when the browser doesn't tell that scrolling has ended. */
const stillness = 150;

/** Pages to swipe through sideways. Only the current one and its neighbours are there. */
export function SwipePager({ ids, index, onSettled, page }: Props) {
  const scroller = useRef<HTMLDivElement>(null);
  const latest = useRef({ index, onSettled });
  latest.current = { index, onSettled };
  // Neighbours are drawn when there is time: neither before the page itself nor while it still moves.
  const middle = useDeferredValue(index, Number.NaN);

  useLayoutEffect(() => {
    const element = scroller.current!;
    void ids;
    element.scrollTo({ left: index * element.clientWidth, behavior: 'instant' });
  }, [ids, index]);

  useEffect(() => {
    const element = scroller.current!;
    let isHeld = false;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const settle = () => {
      const place = element.scrollLeft / element.clientWidth;
      const nearest = Math.round(place);
      // Half-way between two pages it only pauses.
      if (isHeld || Math.abs(place - nearest) > 0.01) return;
      if (nearest !== latest.current.index) latest.current.onSettled(nearest);
    };
    const wait = () => {
      clearTimeout(timer);
      timer = setTimeout(settle, stillness);
    };
    const hold = () => {
      isHeld = true;
    };
    const release = () => {
      isHeld = false;
      wait();
    };
    const size = new ResizeObserver(() => {
      element.scrollTo({ left: latest.current.index * element.clientWidth, behavior: 'instant' });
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
  return (
    <div ref={scroller} className={styles.pager}>
      {ids.slice(first, index + 2).map((id, offset) => {
        const place = first + offset;
        return (
          <div key={id} className={styles.page} style={{ left: `${place * 100}%` }} inert={place !== index}>
            {(place === index || Math.abs(place - middle) <= 1) && page(id, place)}
          </div>
        );
      })}
      <div className={styles.end} style={{ left: `${(ids.length - 1) * 100}%` }} />
    </div>
  );
}
