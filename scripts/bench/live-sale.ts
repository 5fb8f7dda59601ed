import { setTimeout as wait } from 'node:timers/promises';
import { createHouse } from '../../house/house';
import buildApp, { builtApp } from '../../tests/build-app';
import { builtFiles } from '../../tests/built-files';
import { holdSession } from '../../tests/hold-session';
import { type Figure, mediansOf, openBrowser } from '../measure';
import { type Watched, watchPrices } from '../watch-prices';

const [saleId, lotCount] = [101, 1000];
const burst = { perSecond: 100, seconds: 4 };

/** Scrolls on through the lots; gives the longest time between two frames and the most tiles. Runs in the page. */
async function scroll({ speed, distance }: { speed: number; distance: number }) {
  const frame = () => new Promise<number>(requestAnimationFrame);
  const page = document.querySelector('[data-layer]:not([inert], [aria-hidden])')!;
  const scroller = page.querySelector('[role=tablist]')!.parentElement!.parentElement!.parentElement!;
  let [longest, tiles] = [0, 0];
  let last = await frame();
  for (let passed = 0; passed < distance; passed += speed) {
    scroller.scrollTop += speed;
    const next = await frame();
    longest = Math.max(longest, next - last);
    last = next;
    tiles = Math.max(tiles, page.querySelectorAll('li').length);
  }
  scroller.scrollTop = 0;
  return [longest, tiles] as const;
}

/** Following a sale of 1,000 lots on a phone that is four times slower. */
async function run() {
  const house = createHouse();
  const sale = house.sales.get(saleId);
  while (sale.lots.length < lotCount) house.sales.addLot(sale, sale.lots[0]!.kind);
  const { room } = house.live.get(saleId)!;
  const address = await house.listen(0, builtFiles(builtApp));
  const context = await (await openBrowser()).newContext({ viewport: { width: 390, height: 844 } });
  try {
    const page = await context.newPage();
    const buyer = house.people.byEmail('buyer@example.test')!;
    await page.addInitScript(holdSession, house.session.issue(buyer, 'refresh').val);
    await page.addInitScript(watchPrices);
    // Photos, as the real house has them: the drawings of this one take longer to show.
    const body = await page.screenshot({ type: 'jpeg' });
    await page.route('**/d/image/**', (route) => route.fulfill({ contentType: 'image/jpeg', body }));
    await page.goto(`${address}/sales/details/${saleId}`);
    const price = page
      .getByText(/^[\d ]+ €$/)
      .and(page.locator(':not([inert] *)'))
      .first();
    await price.evaluate((element) => (window as unknown as Watched).followPrice(element));
    await page.waitForTimeout(3000);
    const devTools = await context.newCDPSession(page);
    // The time that the page's own thread works, whatever else the machine does.
    await devTools.send('Performance.enable', { timeDomain: 'threadTicks' });
    await devTools.send('Emulation.setCPUThrottlingRate', { rate: 4 });

    for (let bid = 0; bid < 20; bid++) {
      room.take(9001 + (bid % 3));
      await wait(150);
    }
    const bids = await page.evaluate(() => (window as unknown as Watched).seen.bids.splice(0));
    if (bids.length < 19) throw new Error(`Of 20 bids ${bids.length} were drawn`);

    const worked = async () => {
      const { metrics } = await devTools.send('Performance.getMetrics');
      return metrics.find(({ name }) => name === 'TaskDuration')!.value * 1000;
    };
    const before = await worked();
    const start = Date.now();
    for (let sent = 0; sent < burst.perSecond * burst.seconds; ) {
      const due = ((Date.now() - start) * burst.perSecond) / 1000;
      for (; sent < due; sent++) room.take(9001 + (sent % 3));
      await wait(5);
    }
    const share = ((await worked()) - before) / (Date.now() - start);

    const [gap, tiles] = await page.evaluate(scroll, { speed: 60, distance: 15_000 });
    return [Math.max(...bids), share * 100, gap, tiles];
  } finally {
    await context.close();
    await house.close();
  }
}

export default async function liveSale(): Promise<Figure[]> {
  buildApp();
  const [bid, share, gap, tiles] = await mediansOf(run);
  return [
    { figure: 'frames from the message of a live bid to its price', value: bid!, limit: 1, unit: '' },
    { figure: 'the page at work while 100 live bids come a second', value: share!, limit: 50, unit: '%' },
    { figure: 'the longest gap while scrolling 1,000 live lots', value: gap!, limit: 50, unit: 'ms' },
    { figure: 'most tiles of them in the page', value: tiles!, limit: 80, unit: '' },
  ];
}
