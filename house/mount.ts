import type { ViteDevServer } from 'vite';

/** Lets the house answer its own paths on the app's development server. */
export function mountHouse(_server: ViteDevServer) {}
