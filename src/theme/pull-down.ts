/*
 * Turns pointer events on an element into a pull that moves it down by its translate style. A
 * press is remembered in start, becomes a pull once it has gone far enough down, and on release
 * either calls onAway or lets the element slide back. The state of the gesture lives in the
 * effect's closure, so a move or release counts only for the pointer that start holds. The
 * touchmove listener reads the same state to keep the browser from scrolling meanwhile.
 */
import { type RefObject, useEffect, useRef } from 'react';

const slop = 8;
const fastEnough = 0.7;

const isBusy = (target: EventTarget | null) =>
  target instanceof Element && target.closest('input, textarea, select, [contenteditable]');

/** Whether something between the touched place and the surface has its own use for an upright drag. */
const scrolls = (target: Element | null, surface: Element): boolean => {
  // The surface itself is not looked at, and an element whose content fits doesn't count, whatever
  // its overflow says.
  for (let element = target; element && element !== surface; element = element.parentElement) {
    const { overflowY } = getComputedStyle(element);
    if (/auto|scroll/.test(overflowY) && element.scrollHeight > element.clientHeight) return true;
  }
  return false;
};

/** Lets a finger pull a surface down and away: past half its height, or with a flick. */
export function usePullDown(surface: RefObject<HTMLElement | null>, onAway: () => void, enabled = true) {
  const latest = useRef(onAway);
  // Renewed on each render, so that a new callback is used without setting up the listeners again
  // in the middle of a pull.
  latest.current = onAway;

  useEffect(() => {
    const element = surface.current;
    if (!element || !enabled) return;
    let start: { id: number; x: number; y: number } | undefined;
    let pulling = false;
    let last = { y: 0, time: 0, speed: 0 };

    const onDown = (event: PointerEvent) => {
      if (!event.isPrimary || event.button > 0 || isBusy(event.target)) return;
      if (scrolls(event.target as Element, element)) return;
      start = { id: event.pointerId, x: event.clientX, y: event.clientY };
      last = { y: event.clientY, time: event.timeStamp, speed: 0 };
    };
    const onMove = (event: PointerEvent) => {
      if (start?.id !== event.pointerId) return;
      const distance = event.clientY - start.y;
      if (!pulling) {
        // More than 8 pixels sideways before the pull begins gives up the gesture until the next
        // press; once pulling, sideways movement no longer matters.
        if (Math.abs(event.clientX - start.x) > slop) start = undefined;
        if (!start || distance < slop) return;
        pulling = true;
        element.setPointerCapture(event.pointerId);
        element.style.transition = 'none';
      }
      const passed = event.timeStamp - last.time;
      // Two events with the same time stamp would divide by zero, so the second leaves last as it
      // was. Speed is in pixels per millisecond: 16 pixels in 20 ms are 0.8, a flick.
      if (passed > 0)
        last = { y: event.clientY, time: event.timeStamp, speed: (event.clientY - last.y) / passed };
      element.style.translate = `0 ${Math.max(0, distance)}px`;
    };
    const onEnd = (event: PointerEvent) => {
      if (start?.id !== event.pointerId) return;
      const distance = event.clientY - start.y;
      start = undefined;
      if (!pulling) return;
      pulling = false;
      // A finger that rests for 100 ms before it lifts sends no moves, so the speed kept from
      // before no longer counts.
      const isFlick = last.speed > fastEnough && event.timeStamp - last.time < 100;
      // A cancelled pointer brings the surface back however far it was. On release, one 600 high
      // goes away past 300.
      if (event.type === 'pointerup' && (isFlick || distance > element.offsetHeight / 2)) {
        latest.current();
        return;
      }
      element.style.transition = 'translate 200ms ease-out';
      element.style.translate = '';
    };
    // Where nothing scrolls the browser would take an upright drag for a scroll all the same.
    const onTouch = (event: TouchEvent) => {
      const touch = event.touches[0];
      if (!start || !touch || !event.cancelable) return;
      const goesDown = touch.clientY - start.y > Math.abs(touch.clientX - start.x);
      if (pulling || goesDown) event.preventDefault();
    };

    element.addEventListener('pointerdown', onDown);
    element.addEventListener('pointermove', onMove);
    element.addEventListener('pointerup', onEnd);
    element.addEventListener('pointercancel', onEnd);
    // In a passive listener preventDefault would have no effect.
    element.addEventListener('touchmove', onTouch, { passive: false });
    return () => {
      element.removeEventListener('pointerdown', onDown);
      element.removeEventListener('pointermove', onMove);
      element.removeEventListener('pointerup', onEnd);
      element.removeEventListener('pointercancel', onEnd);
      element.removeEventListener('touchmove', onTouch);
    };
  }, [surface, enabled]);
}
