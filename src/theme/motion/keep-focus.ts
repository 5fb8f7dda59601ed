import type { SyntheticEvent } from 'react';

/**
 * For what catches taps on something that has just come in: they leave the focus, and its keyboard, with the field that
 * this opens with.
 */
export function keepFocus(event: SyntheticEvent) {
  if (event.target !== event.currentTarget) return;
  event.preventDefault();
  event.stopPropagation();
}
