// Measures what must stay fast and small, prints each figure as it comes, and fails when a limit is missed.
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
const { closeAll } = await loader.ssrLoadModule('/scripts/measure.ts');

/** In milliseconds; no file takes half of it. */
const patience = 120_000;

let isFine = true;
const tell = (problem, error) => {
  isFine = false;
  console.log(`FAILED  ${problem}: ${error?.stack ?? error}`);
};
// Such as what a page that has closed still leaves behind.
process.on('unhandledRejection', (error) => tell('beside the measurements', error));

async function print(file) {
  const { default: measure } = await loader.ssrLoadModule(`/scripts/bench/${file}`);
  for await (const { figure, value, limit, unit } of measure()) {
    const isMissed = !(value <= limit);
    isFine &&= !isMissed;
    const shown = `${Number(value.toPrecision(3))} ${unit}`.padStart(9);
    console.log(`${shown}  of ${String(limit).padEnd(5)} ${figure}${isMissed ? '  MISSED' : ''}`);
  }
}

const wanted = process.argv[2] ?? '';
const files = readdirSync(new URL('bench', import.meta.url)).filter(
  (file) => file.endsWith('.ts') && file.includes(wanted),
);
if (files.length === 0) tell(wanted, 'no file in scripts/bench/ has this in its name');
for (const file of files) {
  let timer;
  const late = new Promise((_, reject) => {
    timer = setTimeout(() => reject('took too long'), patience);
  });
  await Promise.race([print(file), late]).catch((error) => tell(file, error));
  clearTimeout(timer);
  await closeAll();
}
process.exit(isFine ? 0 : 1);
