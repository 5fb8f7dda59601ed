import { type Browser, chromium } from 'playwright';
import { build, type Rolldown } from 'vite';
import config from '../vite.config';
import { findChromium } from './chromium.js';

/** One line that `npm run bench` prints; a value above its limit fails the run. */
export interface Figure {
  figure: string;
  value: number;
  limit: number;
  unit: string;
}

const closers: (() => Promise<unknown>)[] = [];
let browser: Promise<Browser> | undefined;

/** What a measurement opens closes with it, also when it fails. */
export const closeLater = (close: () => Promise<unknown>) => closers.push(close);

export async function closeAll() {
  browser = undefined;
  for (const close of closers.splice(0).reverse()) await close().catch(() => {});
}

export function openBrowser(): Promise<Browser> {
  browser ??= chromium.launch({ executablePath: findChromium() }).then((opened) => {
    closeLater(() => opened.close());
    return opened;
  });
  return browser;
}

/** Bundles a module as the app is bundled, and gives what its default export returns in a page of Chromium. */
export async function runInBrowser<T>(file: string): Promise<T> {
  const [result] = (await build({
    configFile: false,
    logLevel: 'error',
    resolve: config.resolve,
    define: { ...config.define, 'process.env.NODE_ENV': '"production"' },
    build: {
      write: false,
      target: 'es2022',
      minify: true,
      lib: { entry: file, formats: ['es'], fileName: 'bench' },
    },
  })) as Rolldown.RolldownOutput[];
  const page = await (await openBrowser()).newPage();
  await page.route('http://localhost/**', (route) => {
    const name = new URL(route.request().url()).pathname.slice(1);
    const chunk = result!.output.find((one) => one.type === 'chunk' && one.fileName === name);
    return chunk?.type === 'chunk'
      ? route.fulfill({ contentType: 'text/javascript', body: chunk.code })
      : route.fulfill({ contentType: 'text/html', body: '<!doctype html>' });
  });
  await page.goto('http://localhost/');
  return page.evaluate("import('/bench.js').then((module) => module.default())");
}
