import type { SyntheticEvent, TouchEvent } from 'react';

/** Leaves the focus, and its keyboard, with the field that something opens with. */
function keepFocus(event: SyntheticEvent) {
  if (event.target !== event.currentTarget) return;
  event.preventDefault();
  event.stopPropagation();
}

/** The finger can stay on the screen for longer than the guard: its tap would go to what lies there by then. */
function holdTap(event: TouchEvent) {
  if (event.target !== event.currentTarget) return;
  const touch = new AbortController();
  const end = (last: Event) => {
    if (last.cancelable) last.preventDefault();
    touch.abort();
  };
  // React doesn't hear of it when the element has gone meanwhile.
  for (const type of ['touchend', 'touchcancel']) {
    event.target.addEventListener(type, end, { signal: touch.signal });
  }
}

/** For an element whose own surface guards something that has just come in, or is going, against taps. */
export const tapGuard = { onMouseDown: keepFocus, onPointerUp: keepFocus, onTouchStart: holdTap };
