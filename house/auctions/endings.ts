/*
 * Ends lots and sales. finish() settles one lot and tells a winner; closeSale() closes the whole
 * sale and, if the house runs by itself, has a copy of it opened a minute later under a new id.
 */
import type { House } from '../house';
import { makeLot } from '../world/new-lot';
import { isTimed, type Lot, type Sale } from '../world/sale';

/** The hammer falls. */
export function finish({ clock, outbox, people }: House, lot: Lot, sold: boolean): void {
  lot.outcome = sold && lot.price > 0 ? 'sold' : 'unsold';
  lot.closedAt = clock.seconds;
  // Leaders who are not among the people of the house, such as the hall, get no message.
  const winner = lot.outcome === 'sold' && people.get(lot.leader ?? 0);
  if (winner) {
    outbox.notify(winner, 'wonLot', `Lot ${lot.num} is yours for ${lot.price} ${lot.sale.currency}`, {
      type: 'TENDERING',
      deepLinkUriEnum: 'my-sales',
    });
  }
}

export function closeSale(house: House, sale: Sale): void {
  sale.status = 'CLOSED';
  if (house.auto) house.clock.after(60_000, () => reopen(house, sale));
}

/** Puts the same catalogue up for sale again, so that there is always something to bid for. */
function reopen(house: House, sale: Sale): void {
  // Ids of copies start above 1000: with sales 5 and 12 the copy becomes 1001, and the next one
  // 1002.
  const id = Math.max(1000, ...house.sales.all.map((one) => one.id)) + 1;
  const date = house.clock.seconds + 60;
  const again: Sale = { ...sale, id, status: 'CREATED', date, lots: [] };
  again.lots = sale.lots.map(({ num, kind, photos, low, high }) => {
    // Timed lots close a minute apart. Lot 3 ends 240 seconds after the reopening: 60 until the
    // date and 180 for its number.
    const end = isTimed(sale) ? date + num * 60 : 0;
    return { ...makeLot(again, num, kind, end), photos, low, high };
  });
  // The sale has to be added first, because planClosing() below finds the new lots through
  // `house.sales`.
  house.sales.add(again);
  for (const { registrations } of house.people.values()) {
    const before = registrations.get(sale.id);
    if (before) registrations.set(id, { ...before, id: house.nextId(), sale: again });
  }
  house.live.open(again);
  house.timed.planClosing();
}
