/*
 * Measures how a page showing 300 timed lots keeps up with bids, with its processor slowed four
 * times. The house runs in this process, so a bid is a direct call, while the page records in
 * `drawn` what it has drawn. One bid is followed alone first, then five seconds of steady bidding,
 * and both recordings become the figures.
 */
import { setTimeout as wait } from 'node:timers/promises';
import { createHouse } from '../../house/house';
import { nextAmount } from '../../house/world/sale';
import { type Figure, withModule } from '../measure';
import { median } from '../race';

type TimedLots = typeof import('./pages/timed-lots');

const perSecond = 100;

/** Bids among 3,000 timed lots, 300 of them on a bare page, on a slow phone. */
export default async function timedLots(): Promise<Figure[]> {
  const house = createHouse({ big: true });
  const address = await house.listen();
  const lots = house.sales.get(801).lots.slice(0, 300);
  const keys = lots.map((lot) => ({
    lotId: lot.id,
    saleId: lot.sale.id,
    currentAmount: lot.price,
    currentWinnerHash: '',
    endDate: lot.end,
    hasReachedReservePrice: false,
    nextAmount: nextAmount(lot),
  }));

  const measure = withModule<TimedLots, Figure[]>(
    'scripts/bench/pages/timed-lots.tsx',
    { slowdown: 4 },
    async (module, devTools) => {
      const known = await module.evaluate(({ show }, given) => show(given), { address, lots: keys });
      if (known < 3000) throw new Error(`Only ${known} lots are known`);
      await devTools.send('Performance.enable');
      // Seconds of work since the page began, so only the difference between two readings means
      // anything.
      const busy = async () => {
        const { metrics } = await devTools.send('Performance.getMetrics');
        return metrics.find(({ name }) => name === 'TaskDuration')!.value;
      };
      const drawnBy = async (bids: () => Promise<unknown>) => {
        // Emptied in place, since the page's module holds this same array; `void` keeps the
        // removed entries from being sent back.
        await module.evaluate(({ drawn }) => void drawn.splice(0));
        await bids();
        await wait(500);
        return module.evaluate(({ drawn }) => drawn);
      };

      const one = await drawnBy(async () => house.timed.outbid(lots[7]!));
      if (one[0]?.[0] !== lots[7]!.id) throw new Error('The bid was not drawn');
      const shares: number[] = [];
      const many = await drawnBy(async () => {
        for (let second = 0; second < 5; second++) {
          const [start, before] = [performance.now(), await busy()];
          for (let bid = 1; bid <= perSecond; bid++) {
            // Steps of 7 share no factor with 300, so the hundred bids of a second fall on
            // different lots: bid 1 on lot 7, bid 43 on lot 1.
            house.timed.outbid(lots[(second * perSecond + bid * 7) % lots.length]!);
            // Each bid is due at a time counted from `start`, bid 50 after 500 ms, so late ones
            // don't push back the rest.
            await wait(start + (bid * 1000) / perSecond - performance.now());
          }
          shares.push((((await busy()) - before) * 1000) / (performance.now() - start));
        }
      });
      return [
        { figure: 'prices drawn by one bid, of 300', value: one.length, limit: 1, unit: '' },
        {
          figure: 'from its message to its price',
          value: median(many.map(([, delay]) => delay)),
          limit: 16,
          unit: 'ms',
        },
        {
          figure: `main thread busy with ${perSecond} bids a second`,
          value: median(shares) * 100,
          limit: 50,
          unit: '%',
        },
      ];
    },
  );
  return measure.finally(() => house.close());
}
