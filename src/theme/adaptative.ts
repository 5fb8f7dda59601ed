import { useSyncExternalStore } from 'react';
import { equals } from '#values/equality';

export type AdaptativeSize = 'mobile' | 'tablet';
export type AdaptativeBrightness = 'light' | 'dark';
export type AdaptativeAccessibilityMode = 'none';

export interface AdaptativeData {
  readonly size: AdaptativeSize;
  readonly brightness: AdaptativeBrightness;
  readonly accessibilityMode: AdaptativeAccessibilityMode;
  readonly devicePixelRatio: number;
}

let media: { wide: MediaQueryList; dark: MediaQueryList } | undefined;

function queries() {
  media ??= {
    wide: window.matchMedia('(width > 750px)'),
    dark: window.matchMedia('(prefers-color-scheme: dark)'),
  };
  return media;
}

let current: AdaptativeData | undefined;

function snapshot(): AdaptativeData {
  const { wide, dark } = queries();
  const next: AdaptativeData = {
    size: wide.matches ? 'tablet' : 'mobile',
    brightness: dark.matches ? 'dark' : 'light',
    accessibilityMode: 'none',
    devicePixelRatio: window.devicePixelRatio,
  };
  if (!equals(current, next)) current = next;
  return current!;
}

function subscribe(changed: () => void) {
  const { wide, dark } = queries();
  wide.addEventListener('change', changed);
  dark.addEventListener('change', changed);
  window.addEventListener('resize', changed);
  return () => {
    wide.removeEventListener('change', changed);
    dark.removeEventListener('change', changed);
    window.removeEventListener('resize', changed);
  };
}

/** `Adaptative.of()` is a hook: the class of screen, followed live. Prefer the tokens in style sheets. */
export const Adaptative = {
  of: (): AdaptativeData => useSyncExternalStore(subscribe, snapshot),
};
