import { type Browser, chromium } from 'playwright';
import { build, type Rolldown } from 'vite';
import config from '../vite.config';
import { findChromium } from './chromium.js';

/** One line of the table that `npm run bench` prints; a value above its limit fails the run. */
export interface Figure {
  figure: string;
  value: number;
  limit: number;
  unit: string;
}

let browser: Promise<Browser> | undefined;

export function openBrowser(): Promise<Browser> {
  browser ??= chromium.launch({ executablePath: findChromium() });
  return browser;
}

export async function closeBrowser() {
  await (await browser)?.close();
}

/** Bundles a module as the app is bundled, runs its default export in Chromium and gives what that returns. */
export async function runInBrowser<T>(file: string): Promise<T> {
  const result = (await build({
    configFile: false,
    logLevel: 'error',
    resolve: config.resolve,
    define: { ...config.define, 'process.env.NODE_ENV': '"production"' },
    build: { write: false, target: 'es2022', minify: true, lib: { entry: file, formats: ['es'] } },
  })) as Rolldown.RolldownOutput[];
  const code = result[0]!.output[0].code;
  const page = await (await openBrowser()).newPage();
  try {
    const module = `new Blob([${JSON.stringify(code)}], { type: 'text/javascript' })`;
    return await page.evaluate(`import(URL.createObjectURL(${module})).then((module) => module.default())`);
  } finally {
    await page.close();
  }
}
