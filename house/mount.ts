import type { ViteDevServer } from 'vite';
import { createHouse } from './house';

/** Lets the house answer its own paths on the app's development server. */
export function mountHouse(server: ViteDevServer) {
  const house = createHouse({ auto: true });
  server.middlewares.use((request, response, next) => {
    if (!house.handle(request, response)) next();
  });
  server.httpServer?.on('upgrade', (request, socket, head) => void house.upgrade(request, socket, head));
  server.httpServer?.once('close', () => void house.close());
}
