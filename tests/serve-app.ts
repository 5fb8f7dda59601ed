import { type PreviewServer, preview } from 'vite';

export const builtApp = '.cache/app';

/** Serves the built app on a free port; `mount` lets a house answer on the same address. */
export async function serveApp<T>(mount: (server: PreviewServer) => T) {
  let house: T | undefined;
  const server = await preview({
    configFile: false,
    logLevel: 'silent',
    build: { outDir: builtApp },
    preview: { port: 0, host: '127.0.0.1' },
    plugins: [
      {
        name: 'house',
        configurePreviewServer(server) {
          house = mount(server);
        },
      },
    ],
  });
  const bound = server.httpServer.address();
  if (!bound || typeof bound === 'string') throw new Error('The app has no port');
  return { address: `http://127.0.0.1:${bound.port}`, house: house as T, close: () => server.close() };
}
