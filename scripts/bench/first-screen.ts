import { createHouse } from '../../house/house';
import buildApp, { builtApp } from '../../tests/build-app';
import { builtFiles } from '../../tests/built-files';
import { type Figure, openBrowser } from '../measure';
import { median } from '../race';

const kilobyte = 1000;
const rounds = 5;

/** The home page on a slow phone in a slow network, opened for the first time. */
async function open(address: string) {
  const context = await (await openBrowser()).newContext({ viewport: { width: 390, height: 844 } });
  const page = await context.newPage();
  const protocol = await context.newCDPSession(page);
  await protocol.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  await protocol.send('Network.enable');
  await protocol.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: 150,
    downloadThroughput: 1_600_000 / 8,
    uploadThroughput: 750_000 / 8,
  });
  let code = 0;
  const ours = new Set<string>();
  protocol.on('Network.responseReceived', ({ requestId, type }) => {
    if (['Document', 'Script', 'Stylesheet'].includes(type)) ours.add(requestId);
  });
  protocol.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    if (ours.has(requestId)) code += encodedDataLength;
  });
  // Seen from inside the page: what drives it must not wait for a slowed processor.
  await page.addInitScript(() => {
    const seen: Record<string, number> = {};
    Object.assign(window, { seen });
    const look = () => {
      const tiles = [...document.querySelectorAll('li')].slice(0, 4);
      if (tiles.length > 0) seen.tiles ??= performance.now();
      const isShown = tiles.length > 0 && tiles.every((tile) => tile.querySelector('img[data-loaded]'));
      if (isShown) seen.pictures ??= performance.now();
      else requestAnimationFrame(look);
    };
    requestAnimationFrame(look);
  });
  await page.goto(address);
  await page.waitForFunction(() => 'tiles' in (window as unknown as { seen: object }).seen);
  const codeBeforeTiles = code;
  const seen = await page
    .waitForFunction(() => {
      const { seen } = window as unknown as { seen: Record<'tiles' | 'pictures', number> };
      return seen.pictures && seen;
    })
    .then((handle) => handle.jsonValue());
  await context.close();
  return { ...(seen as Record<'tiles' | 'pictures', number>), code: codeBeforeTiles };
}

export default async function firstScreen(): Promise<Figure[]> {
  buildApp();
  const house = createHouse();
  const address = await house.listen(0, builtFiles(builtApp));
  const results: Awaited<ReturnType<typeof open>>[] = [];
  for (let round = 0; round < rounds; round++) results.push(await open(address));
  await house.close();
  const of = (name: 'tiles' | 'pictures' | 'code') => median(results.map((result) => result[name]));
  return [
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
