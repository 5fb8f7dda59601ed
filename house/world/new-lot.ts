/*
 * Makes a lot out of a kind of object and chance seeded with the lot's id. The estimate comes
 * first, since the starting price and any reserve are taken from it. Photographs are only paths
 * here, and their seeds join the id to an index, so the pictures of one lot differ.
 */
import type { Kind } from './objects';
import { Random } from './random';
import type { Lot, Photo, Sale } from './sale';

const sizes = [
  [1200, 900],
  [900, 1200],
  [1000, 1000],
  [1600, 1067],
] as const;

export const photoOf = (kind: Kind, seed: string, [w, h]: readonly [number, number]): Photo => ({
  path: `${kind.subject}/${w}x${h}/${seed}.svg`,
  w,
  h,
});

/** Two leading digits, as estimates have. */
function rounded(amount: number): number {
  // For 3456 the logarithm floors to 3, so the unit is 100 and the result 3500; small amounts keep
  // a unit of 10, so 347 gives 350.
  const unit = 10 ** Math.max(1, Math.floor(Math.log10(amount)) - 1);
  return Math.max(10, Math.round(amount / unit) * unit);
}

/** A lot as the catalogue first shows it; `end` is when a timed one closes. */
export function makeLot(sale: Sale, num: number, kind: Kind, end = 0): Lot {
  const id = sale.id * 1000 + num;
  const chance = new Random(id);
  const [least, most] = kind.worth;
  const low = rounded(least * (most / least) ** chance.next());
  const high = rounded(low * chance.between(1.25, 1.6));
  const photos = Array.from({ length: sale.id === 601 ? 1 : chance.whole(1, 4) }, (_, index) =>
    photoOf(kind, `${id}-${index}`, sale.id === 601 ? [800, 600] : chance.pick(sizes)),
  );
  const branded = ['watch', 'handbag', 'toy', 'ring'].includes(kind.subject);
  return {
    id,
    sale,
    num,
    kind,
    low,
    high,
    photos,
    attributes: [
      ...(branded ? [{ property: 2, value: chance.whole(1, 9) }] : []),
      { property: 10, value: chance.whole(1, 10) },
    ],
    start: Math.max(10, Math.round((low * 0.5) / 10) * 10),
    reserve: end && num % 4 === 0 ? low : 0,
    price: 0,
    orders: new Map(),
    bids: new Map(),
    end,
    outcome: 'open',
  };
}
