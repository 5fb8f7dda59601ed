// Prints a table of what must stay fast and small, and fails when a limit is missed.
// Each file in scripts/bench/ gives its own figures; `npm run bench NAME` runs those whose name has NAME in it.
import { readdirSync } from 'node:fs';
import { ensureChromium } from './chromium.js';
import { ensurePackages } from './packages.js';

ensurePackages();
ensureChromium();
process.env.NODE_ENV = 'production';

const { createServer, loadConfigFromFile } = await import('vite');
const { config } = await loadConfigFromFile({ command: 'build', mode: 'production' });
const loader = await createServer({
  configFile: false,
  resolve: config.resolve,
  define: config.define,
  appType: 'custom',
  server: { middlewareMode: true, ws: false, watch: null },
  optimizeDeps: { noDiscovery: true },
});

const wanted = process.argv[2] ?? '';
const files = readdirSync(new URL('bench', import.meta.url)).filter(
  (file) => file.endsWith('.ts') && file.includes(wanted),
);
const figures = [];
for (const file of files) {
  const { default: measure } = await loader.ssrLoadModule(`/scripts/bench/${file}`);
  figures.push(...(await measure()));
}
await (await loader.ssrLoadModule('/scripts/measure.ts')).closeBrowser();
await loader.close();

const round = (value) => Number(value.toPrecision(3));
console.table(
  figures.map(({ figure, value, limit, unit }) => ({
    figure,
    value: round(value),
    limit,
    unit,
    '': value > limit ? 'MISSED' : '',
  })),
);
process.exit(figures.some(({ value, limit }) => !(value <= limit)) ? 1 : 0);
