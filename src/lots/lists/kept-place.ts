import { type RefObject, useLayoutEffect, useRef } from 'react';
import type { DozLotCard } from '#backend/api/lot';
import { firstFrom, type Masonry } from './masonry';
import { scrollerOf } from './mounted-cells';

/**
 * Keeps the uppermost lot where it is when the grid is laid out anew: the phone was turned, or other lots have
 * come. It stays the same one until the user scrolls, so that turning the phone back changes nothing.
 */
export function useKeptPlace(
  grid: RefObject<HTMLElement | null>,
  { tops }: Masonry,
  lots: readonly DozLotCard[],
) {
  const uppermost = useRef<{ id: number; place: number; distance: number }>(undefined);
  const ownOffset = useRef<number>(undefined);
  useLayoutEffect(() => {
    const element = grid.current!;
    const scroller = scrollerOf(element);
    const scrolledPast = () => scroller.getBoundingClientRect().top - element.getBoundingClientRect().top;

    const kept = uppermost.current;
    const place = kept && tops[lots.findIndex(({ id }) => id === kept.id)];
    // Scrolling that is under way would stop, so it is left alone where nothing has moved.
    if (place !== undefined && place !== kept!.place) {
      scroller.scrollTop += place - kept!.distance - scrolledPast();
      ownOffset.current = scroller.scrollTop;
      kept!.place = place;
    }

    const remember = () => {
      if (scroller.scrollTop === ownOffset.current) return;
      const offset = scrolledPast();
      const index = firstFrom(tops, offset);
      const lot = lots[index];
      const place = tops[index]!;
      uppermost.current = offset > 0 && lot ? { id: lot.id, place, distance: place - offset } : undefined;
    };
    scroller.addEventListener('scroll', remember, { passive: true });
    return () => scroller.removeEventListener('scroll', remember);
  }, [grid, tops, lots]);
}
