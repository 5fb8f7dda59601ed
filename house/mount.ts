import type { ViteDevServer } from 'vite';
import { createHouse } from './house';

/** Lets the house answer its own paths on the app's development server. */
export function mountHouse(server: ViteDevServer) {
  const house = createHouse();
  server.middlewares.use((request, response, next) => {
    if (!house.handle(request, response)) next();
  });
  server.httpServer?.once('close', () => void house.close());
}
