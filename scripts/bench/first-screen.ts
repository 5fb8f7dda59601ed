/*
 * Opens the home page on a throttled phone four times, drops the first result and gives the
 * medians of the other three: bytes of code before the first lots, time to those lots, and time to
 * their pictures. `open` gathers from two sides: the browser's protocol counts bytes from outside
 * the page, while a script inside it notes times in `window.seen`. Each opening gets a new browser
 * context, so that files cached by an earlier one don't help it.
 */
import { createHouse } from '../../house/house';
import { closeLater, type Figure, openBrowser } from '../measure';
import { appFiles } from '../phone';
import { median } from '../race';

const kilobyte = 1000;
const rounds = 3;

interface Seen {
  seen: Record<string, number | undefined>;
}

/** The home page on a slow phone in a slow network, opened for the first time. */
async function open(address: string) {
  const context = await (await openBrowser()).newContext({ viewport: { width: 390, height: 844 } });
  const page = await context.newPage();
  const protocol = await context.newCDPSession(page);
  await protocol.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  await protocol.send('Network.enable');
  // Set before `goto`, so that the very first request meets the slow network. Throughput is in
  // bytes a second: 1,600,000 bits make 200,000 bytes.
  await protocol.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: 150,
    downloadThroughput: 1_600_000 / 8,
    uploadThroughput: 750_000 / 8,
  });
  let code = 0;
  const ours = new Set<string>();
  protocol.on('Network.responseReceived', ({ requestId, type }) => {
    // The response tells the type and the finished loading tells the size, so the request id joins
    // the two. Pictures and fetched data stay out of the sum.
    if (['Document', 'Script', 'Stylesheet'].includes(type)) ours.add(requestId);
  });
  protocol.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    if (ours.has(requestId)) code += encodedDataLength;
  });
  // Watched from inside and without asking for frames: the measuring must not slow down what is measured.
  await page.addInitScript(() => {
    const seen: Record<string, number> = {};
    Object.assign(window, { seen });
    new MutationObserver(() => {
      const tiles = [...document.querySelectorAll('li')].slice(0, 4);
      if (tiles.length === 0) return;
      seen.tiles ??= performance.now();
      // `??=` keeps the first time, though the observer runs again on later changes. With fewer
      // than four tiles there, those present must all have their picture.
      if (tiles.every((tile) => tile.querySelector('img[data-loaded]'))) seen.pictures ??= performance.now();
    }).observe(document, { childList: true, subtree: true, attributeFilter: ['data-loaded'] });
  });
  await page.goto(address);
  const wait = (name: string) =>
    page.waitForFunction((name) => (window as unknown as Seen).seen[name], name, { polling: 50 });
  await wait('tiles');
  // Read ahead of the wait for pictures, so that scripts loaded in the meantime don't count.
  const codeBeforeTiles = code;
  await wait('pictures');
  const seen = await page.evaluate(() => (window as unknown as Seen).seen);
  await context.close();
  return { tiles: seen.tiles!, pictures: seen.pictures!, code: codeBeforeTiles };
}

export default async function* firstScreen(): AsyncGenerator<Figure> {
  const house = createHouse();
  const address = await house.listen(0, appFiles());
  closeLater(() => house.close());
  // The first opening compresses the files.
  await open(address);
  const results: Awaited<ReturnType<typeof open>>[] = [];
  for (let round = 0; round < rounds; round++) results.push(await open(address));
  const of = (name: 'tiles' | 'pictures' | 'code') => median(results.map((result) => result[name]));
  yield* [
    {
      figure: 'code, styles and texts before the first lots',
      value: of('code') / kilobyte,
      limit: 150,
      unit: 'kB',
    },
    { figure: 'first lots on a slow phone', value: of('tiles'), limit: 2500, unit: 'ms' },
    { figure: 'their pictures', value: of('pictures'), limit: 3500, unit: 'ms' },
  ];
}
