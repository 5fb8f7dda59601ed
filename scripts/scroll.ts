import type { Figure } from './measure';
import type { Phone } from './phone';
import { median } from './race';

/** Scrolls on through the lots of the top page; `limit` is the work that a lot may take, in milliseconds. */
export async function* scroll({ page, worked }: Phone, name: string, limit: number): AsyncGenerator<Figure> {
  // On through several pages of lots.
  let { tiles: most } = await page.evaluate(pass, { speed: 600, frames: 60 });
  const works: number[] = [];
  for (let stretch = 0; stretch < 5; stretch++) {
    const before = await worked();
    const { lots, tiles } = await page.evaluate(pass, { speed: 60, frames: 60 });
    works.push(((await worked()) - before) / lots);
    most = Math.max(most, tiles);
  }
  yield { figure: `work of a lot scrolled by in ${name}`, value: median(works), limit, unit: 'ms' };
  yield { figure: `most tiles of ${name} in the page`, value: most, limit: 80, unit: '' };
}

/**
 * Scrolls on by so many pixels in each frame, while further pages come. Gives how many lots passed and the most tiles
 * in the page. Runs in the page.
 */
async function pass({ speed, frames }: { speed: number; frames: number }) {
  const page = [...document.querySelectorAll('[data-layer]:not([inert], [aria-hidden])')].at(-1)!;
  const tiles = () => [...page.querySelectorAll('li[aria-setsize]')];
  const lastLot = () => Number(tiles().at(-1)!.ariaPosInSet);
  let scroller = tiles()[0]!.parentElement!;
  while (getComputedStyle(scroller).overflowY !== 'auto') scroller = scroller.parentElement!;
  const start = lastLot();
  let most = 0;
  for (let frame = 0; frame < frames; frame++) {
    scroller.scrollTop += speed;
    await new Promise(requestAnimationFrame);
    most = Math.max(most, tiles().length);
  }
  return { lots: lastLot() - start, tiles: most };
}
