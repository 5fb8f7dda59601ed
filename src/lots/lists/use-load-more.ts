import { useEffect, useRef } from 'react';
import type { Paginated } from '#state/paginated';
import type { ScrollController } from '#theme/scrolling/scroll-controller';

/**
 * Asks for the next page of a list once less than a screen of it is left below, also when the list doesn't fill
 * the screen. A page that failed is asked for again only when the user scrolls on.
 */
export function useLoadMore<T, E>(scroll: ScrollController, list: Paginated<T, E>, loadMore: () => unknown) {
  const latest = useRef({ list, loadMore });
  latest.current = { list, loadMore };
  useEffect(() => {
    const check = () => {
      const { list, loadMore } = latest.current;
      const isWanted =
        list.kind === 'partiallyLoaded' || (list.kind === 'loadingMoreFailed' && scroll.direction === 'end');
      if (isWanted && scroll.viewport > 0 && scroll.extentAfter < window.innerHeight) loadMore();
    };
    // Once the new lots have taken their place.
    const frame = list.kind === 'partiallyLoaded' ? requestAnimationFrame(check) : 0;
    const stop = scroll.addListener(check);
    return () => {
      cancelAnimationFrame(frame);
      stop();
    };
  }, [scroll, list]);
}
