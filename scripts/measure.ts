import { type Browser, type CDPSession, chromium, type JSHandle } from 'playwright';
import { build, type Rolldown } from 'vite';
import config from '../vite.config';
import { findChromium } from './chromium.js';
import { median } from './race';

/** One line of the table that `npm run bench` prints; a value above its limit fails the run. */
export interface Figure {
  figure: string;
  value: number;
  limit: number;
  unit: string;
}

/** The median of each value over five runs. */
export async function mediansOf(run: () => Promise<readonly number[]>): Promise<number[]> {
  const runs: (readonly number[])[] = [];
  for (let count = 0; count < 5; count++) runs.push(await run());
  return runs[0]!.map((_, index) => median(runs.map((values) => values[index]!)));
}

let browser: Promise<Browser> | undefined;

export function openBrowser(): Promise<Browser> {
  browser ??= chromium.launch({ executablePath: findChromium() });
  return browser;
}

export async function closeBrowser() {
  await (await browser)?.close();
}

/**
 * Bundles a module as the app is bundled and loads it into a page of Chromium. `slowdown` makes the processor
 * that many times slower.
 */
export async function withModule<M, T>(
  file: string,
  { slowdown = 1 }: { slowdown?: number },
  use: (module: JSHandle<M>, devTools: CDPSession) => Promise<T>,
): Promise<T> {
  const result = (await build({
    configFile: false,
    logLevel: 'error',
    resolve: config.resolve,
    define: { ...config.define, 'process.env.NODE_ENV': '"production"' },
    build: {
      write: false,
      target: 'es2022',
      minify: true,
      lib: { entry: file, formats: ['es'], fileName: 'bench', cssFileName: 'bench' },
    },
  })) as Rolldown.RolldownOutput[];
  const files = new Map(
    result[0]!.output.map((one) => [one.fileName, one.type === 'chunk' ? one.code : one.source]),
  );
  const page = await (await openBrowser()).newPage({
    viewport: { width: 390, height: 844 },
    permissions: ['local-network-access'],
  });
  try {
    await page.route('http://localhost/**', (route) => {
      const name = new URL(route.request().url()).pathname.slice(1);
      const contentType = name.endsWith('.js')
        ? 'text/javascript'
        : name.endsWith('.css')
          ? 'text/css'
          : 'text/html';
      return route.fulfill({ contentType, body: Buffer.from(files.get(name) ?? '<!doctype html><body>') });
    });
    await page.goto('http://localhost/');
    if (files.has('bench.css')) await page.addStyleTag({ url: '/bench.css' });
    const devTools = await page.context().newCDPSession(page);
    await devTools.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
    return await use((await page.evaluateHandle("import('/bench.js')")) as JSHandle<M>, devTools);
  } finally {
    await page.close();
  }
}

/** Gives what the module's default export returns. */
export function runInBrowser<T>(file: string, options: { slowdown?: number } = {}): Promise<T> {
  return withModule<{ default(): Promise<T> }, T>(file, options, (module) =>
    module.evaluate((all) => all.default()),
  );
}
