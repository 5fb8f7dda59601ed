import type { Locator, Page } from 'playwright';
import type { House } from '../house/house';
import buildApp, { builtApp } from '../tests/build-app';
import { builtFiles } from '../tests/built-files';
import { holdSession } from '../tests/hold-session';
import { closeLater, openBrowser } from './measure';
import { costOf, type TraceEvent } from './trace';

let files: ReturnType<typeof builtFiles> | undefined;

/** The built app, compressed as content networks do. */
export function appFiles() {
  if (!files) {
    buildApp();
    files = builtFiles(builtApp, { quality: 11 });
  }
  return files;
}

export interface Phone {
  page: Page;
  /** How long the page's own thread has worked, in milliseconds, whatever else the machine does. */
  worked(): Promise<number>;
  /** What a tap costs until the first frame in which the selector `shows` finds another element in the top layer. */
  tap(target: Locator, shows?: string): Promise<{ work: number; restyled: number }>;
  /** A bare page that hears what this one hears. */
  openBare(): Promise<Pick<Phone, 'worked'>>;
}

interface PhoneOptions {
  /** The e-mail address of who is signed in. */
  account?: string;
  /** Runs in the page before the app does. */
  script?: () => void;
}

/** The built app, at rest, in a phone whose processor is four times slower than this machine's. */
export async function openPhone(
  house: House,
  path: string,
  { account, script }: PhoneOptions = {},
): Promise<Phone> {
  const address = await house.listen(0, appFiles());
  closeLater(() => house.close());
  const browser = await openBrowser();
  const newPage = async () => {
    const context = await browser.newContext({
      baseURL: address,
      viewport: { width: 390, height: 844 },
      // At 1, Chromium updates the page's layers at every scrolled frame, as on no phone.
      deviceScaleFactor: 3,
      locale: 'en-GB',
      hasTouch: true,
      serviceWorkers: 'block',
    });
    return context.newPage();
  };
  const page = await newPage();
  const lines: { url: string; greeting: number[] }[] = [];
  page.on('websocket', (socket) =>
    socket.once('framesent', ({ payload }) =>
      lines.push({ url: socket.url(), greeting: [...Buffer.from(payload)] }),
    ),
  );
  // The photos of this house are drawings, which take longer to show than real ones.
  const body = await page.screenshot({ type: 'jpeg' });
  await page.route('**/d/image/**', (route) => route.fulfill({ contentType: 'image/jpeg', body }));
  if (account) {
    const token = house.session.issue(house.people.byEmail(account)!, 'refresh');
    await page.addInitScript(holdSession, token.val);
  }
  if (script) await page.addInitScript(script);
  await page.goto(path);
  await page.locator('img[data-loaded]:visible').first().waitFor();
  await page.waitForLoadState('networkidle');
  // The app now fetches what the first taps need.
  await page.waitForTimeout(4000);

  return {
    page,
    worked: await slowDown(page),
    async tap(target, shows = '*') {
      // Whatever stands before it is dealt with first.
      await target.tap({ trial: true });
      await page.evaluate(markChange, shows);
      await browser.startTracing(page, {
        categories: ['toplevel', 'devtools.timeline', 'blink.user_timing'],
      });
      await target.tap();
      await page.waitForFunction(() => performance.getEntriesByName('there').length, undefined, {
        polling: 100,
      });
      await page.waitForTimeout(500);
      const { traceEvents } = JSON.parse(String(await browser.stopTracing()));
      return costOf(traceEvents as TraceEvent[]);
    },
    async openBare() {
      const bare = await newPage();
      await bare.goto('/icon.svg');
      await bare.evaluate(listen, lines);
      return { worked: await slowDown(bare) };
    },
  };
}

async function slowDown(page: Page) {
  const devTools = await page.context().newCDPSession(page);
  await devTools.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  await devTools.send('Performance.enable', { timeDomain: 'threadTicks' });
  return async () => {
    const { metrics } = await devTools.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'TaskDuration')!.value * 1000;
  };
}

/** Marks the time when the selector finds another element in the top layer than now. Runs in the page. */
function markChange(selector: string) {
  const find = () =>
    [...document.querySelectorAll('[data-layer]:not([inert], [aria-hidden])')]
      .at(-1)
      ?.querySelector(selector);
  const before = find();
  performance.clearMarks();
  const observer = new MutationObserver(() => {
    const found = find();
    if (!found || found === before) return;
    performance.mark('there');
    observer.disconnect();
  });
  observer.observe(document, { childList: true, subtree: true, attributeFilter: ['inert', 'aria-hidden'] });
}

/** Runs in the page. */
function listen(lines: { url: string; greeting: number[] }[]) {
  for (const { url, greeting } of lines) {
    const socket = new WebSocket(url);
    socket.binaryType = 'arraybuffer';
    socket.onopen = () => socket.send(new Uint8Array(greeting));
  }
}
