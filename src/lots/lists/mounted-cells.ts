import { type RefObject, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { cellsBetween, type Masonry, type Span } from './masonry';

const most = 80;

/** The element whose scrolling moves this one. */
export function scrollerOf(element: HTMLElement): HTMLElement {
  let parent = element.parentElement;
  while (parent && !/auto|scroll/.test(getComputedStyle(parent).overflowY)) parent = parent.parentElement;
  return parent ?? (document.scrollingElement as HTMLElement);
}

/** Grows what is mounted towards what is wanted, bit by bit; what is seen comes at once. */
function grow(mounted: Span, wanted: Span, seen: Span, step: number): Span {
  const isFar = mounted.end <= wanted.start || mounted.start >= wanted.end;
  const { start, end } = isFar ? seen : mounted;
  return {
    start: Math.max(wanted.start, Math.min(seen.start, start - step)),
    end: Math.min(wanted.end, Math.max(seen.end, end + step)),
  };
}

/** A few larger changes cost less than one at each row. */
const inSteps = ({ start, end }: Span, count: number, step: number): Span => ({
  start: Math.floor(start / step) * step,
  end: Math.min(count, Math.ceil(end / step) * step),
});

/**
 * The cells to have in the page: those seen, one screen above and about five below. `count` of them hold a lot;
 * when more come in place of skeletons, those out of sight are added bit by bit too. `step` is how many are added in
 * one frame, so that scrolling stays smooth.
 */
export function useMountedCells(
  grid: RefObject<HTMLElement | null>,
  layout: Masonry,
  count: number,
  step = 12,
): Span {
  const [span, setSpan] = useState<Span>({ start: 0, end: 0 });
  const mounted = useRef(span);
  const drawn = useRef({ count: 0, seenEnd: 0 });
  const end =
    count > drawn.current.count
      ? Math.min(span.end, Math.max(drawn.current.count, drawn.current.seenEnd))
      : span.end;
  const readLatest = useEffectEvent(() => ({ count, end }));

  useLayoutEffect(() => {
    const latest = readLatest();
    if (latest.end < mounted.current.end) {
      mounted.current = { start: mounted.current.start, end: latest.end };
      setSpan(mounted.current);
    }
    drawn.current.count = latest.count;
    const element = grid.current!;
    const scroller = scrollerOf(element);
    let frame = 0;
    const update = () => {
      frame = 0;
      const screen = scroller.clientHeight;
      const top = scroller.getBoundingClientRect().top - element.getBoundingClientRect().top;
      const seen = cellsBetween(layout, top, top + screen);
      const { start, end } = inSteps(
        cellsBetween(layout, top - screen, top + 6 * screen),
        layout.tops.length,
        step,
      );
      const wanted = { start, end: Math.max(seen.end, Math.min(end, start + most)) };
      drawn.current.seenEnd = seen.end;
      const before = mounted.current;
      const isBlank = before.start > seen.start || before.end < seen.end;
      // A new layout only needs what is seen at once; the next frames add the rest.
      if (!isScrolling && !isBlank) return request();
      const next = grow(before, wanted, seen, isScrolling ? step : 0);
      if (next.start === before.start && next.end === before.end) return;
      mounted.current = next;
      if (isBlank && isScrolling) flushSync(() => setSpan(next));
      else setSpan(next);
      request();
    };
    const request = () => {
      frame ||= requestAnimationFrame(update);
    };
    // React draws what is set during layout before the next paint by itself.
    let isScrolling = false;
    update();
    isScrolling = true;
    const size = new ResizeObserver(request);
    size.observe(scroller);
    scroller.addEventListener('scroll', request, { passive: true });
    return () => {
      cancelAnimationFrame(frame);
      size.disconnect();
      scroller.removeEventListener('scroll', request);
    };
  }, [grid, layout, step]);

  return { start: span.start, end };
}
