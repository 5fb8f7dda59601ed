import type { PointerEvent, SyntheticEvent, TouchEvent } from 'react';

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

/** A hand that trembles or hammers goes on for longer than the guard: each touch on it begins it anew. */
function beginAnew({ target, currentTarget }: PointerEvent) {
  if (target !== currentTarget) return;
  for (const animation of currentTarget.getAnimations({ subtree: true })) {
    const effect = animation.effect as KeyframeEffect;
    if (effect.target === currentTarget && effect.pseudoElement) animation.currentTime = 0;
  }
}

/** For an element whose own surface guards something that has just come in, or is going, against taps. */
export const tapGuard = {
  onPointerDown: beginAnew,
  onMouseDown: keepFocus,
  onPointerUp: keepFocus,
  onTouchStart: holdTap,
};
