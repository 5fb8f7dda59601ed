import { createHouse } from '../../house/house';
import { followBids, watchBids } from '../follow-bids';
import type { Figure } from '../measure';
import { openPhone } from '../phone';
import { scroll } from '../scroll';

/** In the room of a live sale of a thousand lots. */
export default async function* liveSale(): AsyncGenerator<Figure> {
  const house = createHouse();
  const sale = house.sales.get(101);
  while (sale.lots.length < 1000) house.sales.addLot(sale, sale.lots[0]!.kind);
  const { room } = house.live.get(101)!;
  const phone = await openPhone(house, '/sales/details/101', {
    account: 'buyer@example.test',
    script: watchBids,
  });
  const price = phone.page.getByText(/^[\d ]+ €$/).last();
  yield* followBids(phone, 'a live sale', price, (bid) => room.take(9001 + (bid % 3)));
  // One stands below the other there.
  yield* scroll(phone, 'a live sale', 220);
}
