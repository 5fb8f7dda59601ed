import { setTimeout as wait } from 'node:timers/promises';
import type { Locator } from 'playwright';
import type { Figure } from './measure';
import type { Phone } from './phone';
import { median } from './race';

const burst = { perSecond: 100, seconds: 5 };

/**
 * Looks at a sale while nothing happens, then while bids come: a hundred a second, and one by one. `take` has the
 * house take them; number 0 is for the lot whose price is given. The page must have run `watchBids`.
 */
export async function* followBids(
  phone: Phone,
  name: string,
  price: Locator,
  take: (bid: number) => void,
): AsyncGenerator<Figure> {
  const bare = await phone.openBare();
  /** What the page works more than one that only hears the messages, as a share of the time. */
  const workDuring = async (action: () => Promise<unknown>) => {
    const more = async () => (await phone.worked()) - (await bare.worked());
    const [start, before] = [performance.now(), await more()];
    await action();
    return (((await more()) - before) / (performance.now() - start)) * 100;
  };

  const atRest = await workDuring(() => wait(3000));
  yield { figure: `work in ${name} while nothing happens`, value: atRest, limit: 5, unit: '%' };

  const busy = await workDuring(async () => {
    const start = performance.now();
    for (let bid = 1; bid <= burst.perSecond * burst.seconds; bid++) {
      take(bid);
      await wait(start + (bid * 1000) / burst.perSecond - performance.now());
    }
  });
  yield {
    figure: `work in ${name} with ${burst.perSecond} bids a second, without that of only hearing them`,
    value: busy,
    limit: 50,
    unit: '%',
  };

  await price.evaluate((element) => (window as unknown as Watched).followPrice(element));
  for (let bid = 0; bid < 10; bid++) {
    take(0);
    await wait(200);
  }
  const frames = await phone.page.evaluate(() => (window as unknown as Watched).frames);
  // The first may stand at the starting price, which is there already.
  if (frames.length < 9) throw new Error(`Of 10 bids ${frames.length} were drawn`);
  yield {
    figure: `frames from the message of a bid in ${name} to its price`,
    value: median(frames),
    limit: 1,
    unit: '',
  };
}

interface Watched {
  /** How many frames each bid took from its message to its price. */
  frames: number[];
  followPrice(price: Element): void;
}

/** Runs in the page before the app does. */
export function watchBids() {
  const frames: number[] = [];
  let observer: MutationObserver | undefined;
  let frame = 0;
  let next = 0;
  const count = () => {
    frame++;
    next = requestAnimationFrame(count);
  };
  class Socket extends WebSocket {
    constructor(url: string) {
      super(url);
      this.addEventListener('message', () => {
        if (!observer) return;
        cancelAnimationFrame(next);
        frame = 0;
        next = requestAnimationFrame(count);
      });
    }
  }
  const followPrice = (price: Element) => {
    observer = new MutationObserver(() => {
      cancelAnimationFrame(next);
      frames.push(frame);
    });
    observer.observe(price, { characterData: true, childList: true, subtree: true });
  };
  Object.assign(window, { frames, followPrice, WebSocket: Socket });
}
