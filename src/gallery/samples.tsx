import type { ReactNode } from 'react';
import type { Layer } from '#navigation/navigator';
import { LayerContext } from '#navigation/react';

/** What `gallery.html` shows of a folder: its elements in their states, by title. */
export type Samples = Record<string, () => ReactNode>;

const layer = { id: 0, kind: 'pushed', inShell: false } as Layer;

/** Draws its children as a page of their own would. */
export const Page = ({ children }: { children: ReactNode }) => (
  <div style={{ height: '80dvh', marginInline: 'calc(-1 * var(--edge-horizontal))' }}>
    <LayerContext value={layer}>{children}</LayerContext>
  </div>
);
