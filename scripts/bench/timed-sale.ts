import { createHouse } from '../../house/house';
import { followBids, watchBids } from '../follow-bids';
import type { Figure } from '../measure';
import { openPhone } from '../phone';

/** Bids on the first of 3,000 lots, of which the buyer sees a few. */
export default async function* timedSale(): AsyncGenerator<Figure> {
  const house = createHouse({ big: true });
  const { lots } = house.sales.get(801);
  const phone = await openPhone(house, '/sales/details/801', { script: watchBids });
  const tile = phone.page.locator('li[aria-posinset="1"]').last();
  yield* followBids(phone, 'a timed sale', tile, (bid) => house.timed.outbid(lots[(bid * 7) % 300]!));
}
