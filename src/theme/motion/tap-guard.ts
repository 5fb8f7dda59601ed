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
  // React doesn't hear of it when the element has gone meanwhile.
  event.target.addEventListener('touchend', (end) => end.cancelable && end.preventDefault(), { once: true });
}

/** For an element whose own surface guards something that has just come in, or is going, against taps. */
export const tapGuard = { onMouseDown: keepFocus, onPointerUp: keepFocus, onTouchStart: holdTap };
