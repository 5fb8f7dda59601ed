import { mkdirSync } from 'node:fs';
import { type Browser, chromium, type Page } from 'playwright';
import { afterAll, onTestFinished } from 'vitest';
import { createHouse, type House } from '../house/house';
import { findChromium } from '../scripts/chromium.js';
import { builtApp } from './build-app';
import { builtFiles } from './built-files';
import { holdSession } from './hold-session';

export interface OpenOptions {
  /** Where the app is opened, as from a link. */
  path?: string;
  /** The e-mail address of a seeded account whose session the device still holds. */
  account?: string;
  viewport?: { width: number; height: number };
  /** The languages that the device prefers. */
  locale?: string;
  /** The user has allowed them; without it there is no service worker. */
  notifications?: boolean;
  /** An app that is already open: this one is another device at the same house. */
  beside?: { house: House; address: string };
  /** Runs in the page before the app does. */
  before?: (page: Page) => Promise<void>;
}

let browser: Promise<Browser> | undefined;
let files: ReturnType<typeof builtFiles> | undefined;

afterAll(async () => {
  await (await browser)?.close();
  browser = undefined;
});

/**
 * Opens the built app in Chromium as a buyer would on a phone, with an auction house of its own. Everything
 * closes with the test, which fails when the app left an error uncaught.
 */
export async function openApp({
  path = '/',
  account,
  viewport,
  locale = 'en-GB',
  notifications = false,
  beside,
  before,
}: OpenOptions = {}) {
  files ??= builtFiles(builtApp);
  const house = beside?.house ?? createHouse();
  const address = beside?.address ?? (await house.listen(0, files));
  browser ??= chromium.launch({ executablePath: findChromium() });
  const context = await (await browser).newContext({
    baseURL: address,
    viewport: viewport ?? { width: 390, height: 844 },
    locale,
    hasTouch: true,
    reducedMotion: 'reduce',
    serviceWorkers: notifications ? 'allow' : 'block',
    permissions: notifications ? ['notifications'] : [],
  });
  // A busy machine is slow, not wrong.
  context.setDefaultTimeout(30_000);
  const page = await context.newPage();
  const errors: string[] = [];
  page.on('pageerror', (error) => errors.push(String(error.stack ?? error)));
  // What the page may not load fails without an exception.
  page.on('console', (line) => {
    if (line.text().includes('Content Security Policy')) errors.push(line.text());
  });

  onTestFinished(async ({ task }) => {
    if (task.result?.state === 'fail') {
      const folder = '.cache/journeys';
      mkdirSync(folder, { recursive: true });
      const file = `${folder}/${task.name.replace(/\W+/g, '-').slice(0, 80)}.png`;
      await page.screenshot({ path: file }).catch(() => {});
      console.log(`The last screen: ${file}`);
    }
    await context.close();
    if (!beside) await house.close();
    if (errors.length > 0) throw new Error(`The app left errors uncaught:\n${errors.join('\n')}`);
  });

  if (account) {
    const token = house.session.issue(house.people.byEmail(account)!, 'refresh');
    await page.addInitScript(holdSession, token.val);
  }
  await before?.(page);
  await page.goto(path);
  return { page, house, address, errors };
}
