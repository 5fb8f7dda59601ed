import react from '@vitejs/plugin-react';
import { defineConfig, type Plugin } from 'vite';
import manifest from './package.json' with { type: 'json' };
import { buildNumber } from './scripts/build-number.js';
import { writeContentPolicy } from './scripts/content-policy.ts';
import { preloadTexts } from './scripts/preload-texts.ts';
import { serviceWorker } from './scripts/service-worker.ts';
import { settingNames } from './scripts/settings.js';

/** In development the stand-in house answers on the app's own address. */
function house(): Plugin {
  return {
    name: 'house',
    apply: 'serve',
    async configureServer(server) {
      if (process.env.VITEST) return;
      const { mountHouse } = (await server.ssrLoadModule(
        '/house/mount.ts',
      )) as typeof import('./house/mount');
      mountHouse(server);
    },
  };
}

/** Whatever the shell around it says. */
function productionBuild(): Plugin {
  return {
    name: 'production-build',
    apply: 'build',
    config() {
      process.env.NODE_ENV = 'production';
    },
  };
}

/** The machine that builds may have settings of the same kind for others, and secrets among them. */
function ownSettings(): Plugin {
  return {
    name: 'own-settings',
    configResolved({ env }) {
      // Vite itself knows only how such names begin: with VITE_FIREBASE came whatever is named after it.
      const own = settingNames();
      for (const name in env) if (name.startsWith('VITE_') && !own.includes(name)) delete env[name];
    },
  };
}

export default defineConfig({
  plugins: [
    productionBuild(),
    ownSettings(),
    react(),
    house(),
    preloadTexts(),
    serviceWorker(),
    writeContentPolicy(),
  ],
  cacheDir: '.cache/vite',
  resolve: { alias: [{ find: /^#(?=[a-z])/, replacement: `${import.meta.dirname}/src/` }] },
  define: {
    __APP_VERSION__: JSON.stringify(manifest.version),
    __APP_BUILD_NUMBER__: JSON.stringify(buildNumber() ?? '1'),
  },
  // The texts of a language are one object; an export for each would double what is loaded.
  json: { namedExports: false, stringify: true },
  server: { watch: { ignored: ['**/.cache/**', '**/dist/**', `${import.meta.dirname}/phone/**`] } },
  build: {
    target: 'es2022',
    sourcemap: false,
    rolldownOptions: {
      input: [
        'index.html',
        // Each service's video plays in a page of its own.
        ...['dolby', 'phenix', 'red5'].map((service) => `players/${service}.html`),
      ],
      output: {
        // Many web servers don't know that .mjs is a script, and browsers then refuse to run it.
        assetFileNames: ({ names }) =>
          `assets/[name]-[hash]${names[0]?.endsWith('.mjs') ? '.js' : '[extname]'}`,
      },
    },
  },
  optimizeDeps: { exclude: ['pdfjs-dist'] },
});
