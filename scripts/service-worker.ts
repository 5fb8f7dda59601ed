import { build, type Plugin } from 'vite';

const address = '/service-worker.js';
const source = 'src/service-worker.ts';

/**
 * Serves the worker at the app's root, where it may watch over all of it. The build writes it as one file: not
 * every browser loads modules in a worker.
 */
export function serviceWorker(): Plugin {
  return {
    name: 'service-worker',
    configureServer(server) {
      server.middlewares.use(address, (_, response) => {
        response.setHeader('Content-Type', 'text/javascript');
        response.end(`import '/${source}';`);
      });
    },
    async writeBundle({ dir }) {
      const { config } = this.environment;
      await build({
        configFile: false,
        root: config.root,
        mode: config.mode,
        logLevel: 'warn',
        publicDir: false,
        resolve: { alias: config.resolve.alias },
        build: {
          outDir: dir!,
          emptyOutDir: false,
          lib: { entry: source, formats: ['iife'], name: 'worker', fileName: () => address.slice(1) },
        },
      });
    },
  };
}
