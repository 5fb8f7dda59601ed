import { useEffect, useEffectEvent, useRef } from 'react';
import type { Paginated } from '#state/paginated';
import type { ScrollController } from '#theme/scrolling/scroll-controller';

/** Scrolling that rests for so long is over, in milliseconds. */
const rest = 200;

/** More than what shows where the next lots will be, in pixels: only a finger scrolls into that. */
const leastAhead = 1200;

/**
 * Asks for the next page of a list once less than two screens of it are left below, also when the list doesn't fill
 * the screen. A page that failed is asked for again only when the user scrolls on, once a gesture.
 */
export function useLoadMore<T, E>(scroll: ScrollController, list: Paginated<T, E>, loadMore: () => unknown) {
  const gesture = useRef({ lastMove: 0, hasAsked: false });
  const check = useEffectEvent(() => {
    const { lastMove, hasAsked } = gesture.current;
    const now = Date.now();
    const isRetry = now - lastMove > rest || !hasAsked;
    const isWanted =
      list.kind === 'partiallyLoaded' ||
      (list.kind === 'loadingMoreFailed' && scroll.direction === 'end' && isRetry);
    const ahead = Math.max(2 * window.innerHeight, leastAhead);
    const isNearEnd = scroll.viewport > 0 && scroll.extentAfter < ahead;
    gesture.current = { lastMove: now, hasAsked: !isRetry || (isWanted && isNearEnd) };
    if (isWanted && isNearEnd) loadMore();
  });
  useEffect(() => {
    // Once the new lots have taken their place.
    const frame = list.kind === 'partiallyLoaded' ? requestAnimationFrame(() => check()) : 0;
    const stop = scroll.addListener(() => check());
    return () => {
      cancelAnimationFrame(frame);
      stop();
    };
  }, [scroll, list]);
}
