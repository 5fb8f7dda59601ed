/*
 * Tells components whether the window counts as a tablet or a mobile screen and renders them again
 * when that changes. One media query, shared by all subscribers, supplies both the current answer
 * and the change events.
 */
import { useSyncExternalStore } from 'react';

export type AdaptativeSize = 'mobile' | 'tablet';

export interface AdaptativeData {
  readonly size: AdaptativeSize;
}

/**
 * React compares snapshots by identity, so these two objects must stay constants: a new object on
 * each read would make `useSyncExternalStore` render without end.
 */
const tablet: AdaptativeData = { size: 'tablet' };
const mobile: AdaptativeData = { size: 'mobile' };

let wide: MediaQueryList | undefined;

function query() {
  // Created on first use, so that importing the module does not need `window`. A width of 750px is
  // still mobile; anything above it is tablet.
  wide ??= window.matchMedia('(width > 750px)');
  return wide;
}

function subscribe(changed: () => void) {
  query().addEventListener('change', changed);
  return () => query().removeEventListener('change', changed);
}

/** The class of screen, followed live. Prefer the tokens in style sheets. */
export const useAdaptative = (): AdaptativeData =>
  useSyncExternalStore(subscribe, () => (query().matches ? tablet : mobile));
