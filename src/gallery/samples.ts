import type { ReactNode } from 'react';

/** What the page `gallery.html` shows: a title and an element in its states. */
export type Samples = Record<string, () => ReactNode>;
