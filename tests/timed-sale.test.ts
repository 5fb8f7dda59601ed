import { expect, test } from 'vitest';
import { Bid } from '#backend/online_api/bid';
import { OnlineBidsApi } from '#backend/online_api/online-bids-api';
import { nextAmount } from '../house/sales';
import { Visitor } from '../house/visitor';
import { openApp } from './app';

test('two bidders on a timed lot see who leads, and at what price, as it happens', async () => {
  const emails = ['buyer@example.test', 'pro@example.test'] as const;
  const first = await openApp({ account: emails[0] });
  const { house, address } = first;
  const lot = house.sale(201).lots[21]!;
  lot.text = 'Chess automaton';
  const [buyer, rival] = emails.map((email) => new Visitor(house, address, email));
  house.register(rival!.user, lot.sale);
  const bid = (bidder = rival!) =>
    bidder
      .api(OnlineBidsApi, '/online/brisel')
      .bidPost({ body: Bid.build({ lotId: lot.id, amount: nextAmount(lot) }) });
  await bid();
  await bid(buyer);

  const second = await openApp({ account: emails[1], beside: first });
  const tiles = [first, second].map(({ page }) =>
    page.getByRole('listitem').filter({ hasText: 'automaton' }),
  );
  await Promise.all([first, second].map(({ page }) => page.goto('/sales/search?search=automaton')));
  const shown = () => Promise.all(tiles.map((tile) => tile.innerText()));
  const price = () => `€${lot.price}`;
  const standing = (...texts: string[]) =>
    texts.map((text) => expect.stringMatching(`${text}[^]*${price()}`));
  await expect.poll(shown).toEqual(standing('For you', 'Against you'));
  await bid();
  await expect.poll(shown).toEqual(standing('Against you', 'For you'));
  await bid(buyer);
  await expect.poll(shown).toEqual(standing('For you', 'Against you'));
});

test('the app says when timed prices may be out of date, until the connection is back', async () => {
  const { page, house } = await openApp();
  const { line } = house.timed;
  await expect.poll(() => line.clients.size).toBe(1);
  line.levers.refuse = true;
  line.cut();
  const notice = page.getByText('The connection is unstable');
  await notice.waitFor();
  line.levers.refuse = false;
  await notice.waitFor({ state: 'detached', timeout: 20_000 });
  expect(line.clients.size).toBe(1);
});
