/*
 * Follows a finger with a surface and decides at its release whether the surface leaves or
 * returns. A press only notes the start; moves then either turn it into a drag or give it up, and
 * the end weighs distance and speed. The handlers share `start`, `dragging` and `last`, and move
 * the element through inline styles without rendering.
 */
import { type RefObject, useEffect, useEffectEvent } from 'react';

/**
 * Pixels a finger may stray before the gesture counts as a drag or is dropped.
 */
const slop = 8;
/** Pixels a millisecond. */
const flick = 0.7;

/** `start` is towards the start of a line. */
type Direction = 'down' | 'sideways' | 'start';

const isText = (target: Element) => target.closest('input, textarea, select, [contenteditable]') !== null;

/** Whether something between the touched place and the surface scrolls up and down by itself. */
function scrolls(target: Element, surface: Element): boolean {
  for (
    let element: Element | null = target;
    element && element !== surface;
    element = element.parentElement
  ) {
    const { overflowY } = getComputedStyle(element);
    if (/auto|scroll/.test(overflowY) && element.scrollHeight > element.clientHeight) return true;
  }
  // The surface's own scrolling isn't looked at, as the walk ends before it.
  return false;
}

/**
 * Lets a finger drag a surface away: past half its size, or with a flick. Otherwise it returns, as it does when
 * `onAway` gives false after all.
 */
export function useDragAway(
  surface: RefObject<HTMLElement | null>,
  direction: Direction,
  onAway: () => unknown,
  enabled = true,
) {
  // Calls the latest `onAway` without being a dependency, so a new callback doesn't tear the
  // listeners down in the middle of a drag.
  const leave = useEffectEvent(onAway);

  useEffect(() => {
    const element = surface.current;
    if (!element || !enabled) return;
    const isDown = direction === 'down';
    let start: { x: number; y: number } | undefined;
    let dragging = false;
    let last = { at: 0, time: 0, speed: 0 };

    const along = ({ clientX, clientY }: { clientX: number; clientY: number }) => {
      // Distance in the permitted direction only: a pull the other way counts as 0. It needs
      // `start` to be set.
      if (isDown) return Math.max(0, clientY - start!.y);
      const distance = clientX - start!.x;
      return direction === 'start' ? Math.min(0, distance) : distance;
    };
    const across = ({ clientX, clientY }: { clientX: number; clientY: number }) =>
      Math.abs(isDown ? clientX - start!.x : clientY - start!.y);
    const place = (distance: number, transition = 'none') => {
      element.style.transition = transition;
      element.style.translate = isDown ? `0 ${distance}px` : `${distance}px`;
    };

    const onDown = (event: PointerEvent) => {
      const target = event.target as Element;
      if (!event.isPrimary || event.button > 0 || isText(target)) return;
      // Dragging down would compete with a list that scrolls the same way.
      if (isDown && scrolls(target, element)) return;
      start = { x: event.clientX, y: event.clientY };
      last = { at: 0, time: event.timeStamp, speed: 0 };
    };
    const onMove = (event: PointerEvent) => {
      if (!start || !event.isPrimary) return;
      const distance = along(event);
      if (!dragging) {
        // Comes first, so a slanted move of 10 by 10 pixels is given up until the next press.
        if (across(event) > slop) start = undefined;
        if (!start || Math.abs(distance) < slop) return;
        dragging = true;
        // Moves and the release still arrive here when the finger leaves the element.
        element.setPointerCapture(event.pointerId);
      }
      const passed = event.timeStamp - last.time;
      // Two events with the same time would divide by zero.
      if (passed > 0) {
        last = { at: distance, time: event.timeStamp, speed: Math.abs(distance - last.at) / passed };
      }
      place(distance);
    };
    const onEnd = (event: PointerEvent) => {
      if (!start || !event.isPrimary) return;
      const distance = along(event);
      start = undefined;
      if (!dragging) return;
      dragging = false;
      const size = isDown ? element.offsetHeight : element.offsetWidth;
      // 12 pixels in 16 ms make 0.75, enough for a flick, unless the finger then rested for 100 ms
      // before it let go.
      const isFlick = last.speed > flick && event.timeStamp - last.time < 100;
      if (event.type === 'pointercancel' || !(isFlick || Math.abs(distance) > size / 2)) {
        place(0, 'translate 200ms ease-out');
      } else if (isDown) leave();
      else {
        place(Math.sign(distance) * window.innerWidth, 'translate 200ms ease-in');
        // Waits until the surface has slid out. Only an exact false, at once or from a promise,
        // brings it back.
        setTimeout(async () => {
          if ((await leave()) === false) place(0, 'translate 200ms ease-out');
        }, 200);
      }
    };
    // Without this the browser takes an upright drag for a scroll, even where nothing scrolls.
    const onTouch = (event: TouchEvent) => {
      const touch = event.touches[0];
      if (start && touch && event.cancelable && (dragging || along(touch) > across(touch))) {
        event.preventDefault();
      }
    };

    element.addEventListener('pointerdown', onDown);
    element.addEventListener('pointermove', onMove);
    element.addEventListener('pointerup', onEnd);
    element.addEventListener('pointercancel', onEnd);
    // A passive listener couldn't prevent the scroll.
    if (isDown) element.addEventListener('touchmove', onTouch, { passive: false });
    return () => {
      element.removeEventListener('pointerdown', onDown);
      element.removeEventListener('pointermove', onMove);
      element.removeEventListener('pointerup', onEnd);
      element.removeEventListener('pointercancel', onEnd);
      element.removeEventListener('touchmove', onTouch);
    };
  }, [surface, direction, enabled]);
}
