/*
 * Measures the built app on a lot's page, in two parts that share one browser page. The script
 * `watchPrices` collects frame times and bids in `window.seen`, and `run` reads them after each
 * swipe and after the bids. Each run has its own house and browser context, closed even when a
 * step throws. The app is built once, before the runs whose medians are reported.
 */
import { createHouse } from '../../house/house';
import buildApp, { builtApp } from '../../tests/build-app';
import { builtFiles } from '../../tests/built-files';
import { swipeToNext } from '../../tests/swipe';
import { type Figure, mediansOf, openBrowser } from '../measure';
import { type Watched, watchPrices } from '../watch-prices';

/**
 * Swiping from lot to lot and being outbid, on a phone four times slower. Gives the longest time between two frames
 * and the most frames that a bid took.
 */
async function run() {
  const house = createHouse();
  const address = await house.listen(0, builtFiles(builtApp));
  const context = await (await openBrowser()).newContext({
    viewport: { width: 390, height: 844 },
    hasTouch: true,
  });
  try {
    const page = await context.newPage();
    await page.addInitScript(watchPrices);
    await page.goto(`${address}/sales/details/201/lot/201010?origin=sale&selected=201010`);
    await page.getByRole('button', { name: 'Understood' }).click();
    const title = (number: number) => page.getByRole('heading', { name: `Lot ${number} - ` });
    await title(10).waitFor();
    await page.waitForTimeout(1000);
    const devTools = await context.newCDPSession(page);
    // The processor is slowed only once the page stands still, so that loading it neither takes
    // longer nor counts.
    await devTools.send('Emulation.setCPUThrottlingRate', { rate: 4 });

    const gaps: number[] = [];
    for (let number = 11; number <= 14; number++) {
      // Empties the list in place before each swipe, so that a gap belongs to one lot only. `void`
      // keeps the removed times from being sent back as a result.
      await page.evaluate(() => void (window as unknown as Watched).seen.frames.splice(0));
      await swipeToNext(page);
      // What asks the page for elements would itself hold frames up.
      await page.waitForTimeout(2000);
      const frames = await page.evaluate(() => (window as unknown as Watched).seen.frames);
      await title(number).and(page.locator(':not([inert] *)')).waitFor();
      // Each time less the one before it: frames at 0, 16 and 50 give gaps of 16 and 34, of which
      // 34 is kept.
      gaps.push(Math.max(...frames.slice(1).map((time, index) => time - frames[index]!)));
    }

    // Index 13 is the fourteenth lot, matching the heading on which the last swipe ended.
    const lot = house.sales.get(201).lots[13]!;
    const price = page.getByText(/^[\d ]+ €$/).and(page.locator(':not([inert] *)'));
    await price.evaluate((element) => (window as unknown as Watched).followPrice(element));
    // The first may stand at the starting price, which is there already.
    for (let bid = 0; bid < 6; bid++) {
      house.timed.outbid(lot);
      await page.waitForTimeout(500);
    }
    const { bids } = await page.evaluate(() => (window as unknown as Watched).seen);
    // Six bids are sent and one may go undrawn. With fewer than five the maximum would rest on too
    // little, so the run fails.
    if (bids.length < 5) throw new Error(`Of 5 bids ${bids.length} were drawn`);
    return [Math.max(...gaps), Math.max(...bids)];
  } finally {
    await context.close();
    await house.close();
  }
}

export default async function lotPage(): Promise<Figure[]> {
  buildApp();
  const limits = [50, 1] as const;
  const [gap, bid] = await mediansOf(run);
  return [
    {
      figure: 'the longest gap between frames of a swipe to the next lot',
      value: gap!,
      limit: limits[0],
      unit: 'ms',
    },
    { figure: 'frames from the message of a bid to its price', value: bid!, limit: limits[1], unit: '' },
  ];
}
