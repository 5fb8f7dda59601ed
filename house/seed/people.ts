/*
 * Fills a house with accounts and gives its lots a past. `seedPeople` needs the sales to be in
 * place, and its order matters: accounts and registrations come first, then the drawn bids of
 * `seedBids`, then the hand-set lots that overwrite some of those. `sell` closes a lot for both
 * the drawn and the hand-set results. Times are in Unix seconds and count from `now`.
 */
import { isRegistered, remainingLimit } from '../auctions/registrations';
import type { House } from '../house';
import { kinds } from '../world/objects';
import { Random } from '../world/random';
import { type Bidder, isOpen, isTimed, type Lot, nextAmount, stepAt } from '../world/sale';
import type { Sales } from '../world/sales';
import type { Registration, User } from '../world/user';

/** What every seeded account opens with. */
export const password = 'Marteau-27!';

/**
 * The base that most accounts spread and then override, so a change here reaches nearly all of
 * them.
 */
const complete = {
  firstName: 'Camille',
  lastName: 'Bonnard',
  birthDate: '1985-03-14T00:00:00Z',
  address: '18, rue des Lilas',
  zipCode: '75011',
  city: 'Paris',
  country: '75',
  isAddressDelivSameAsAddress: true,
  phone: '33612345678',
  phoneConfirmed: true,
  idCheckStatus: 'VALID',
  professional: false,
  newsletterKvp: true,
  lang: 'FR',
};

const company = {
  professional: true,
  company: 'Galerie du Sablier',
  siret: '901234561',
  activityCode: '47.79Z',
  documents: [{ id: 1, type: 'kbis', status: 'verifiee' }],
};

// biome-ignore format: one account a line
export const accounts = [
  { email: 'buyer@example.test', about: 'a private buyer with everything in place', record: complete },
  { email: 'pro@example.test', about: 'a professional buyer, whom one auctioneer invites also late', record: { ...complete, ...company, firstName: 'Claire', lastName: 'Aubin', vibStatuses: [13] } },
  { email: 'new@example.test', about: 'has confirmed the e-mail address, nothing else', record: {} },
  { email: 'half@example.test', about: 'names and address, but no confirmed phone, identity or card', record: { ...complete, firstName: 'Hugo', phoneConfirmed: false, idCheckStatus: 'INVALID' } },
  { email: 'abroad@example.test', about: 'a professional outside France whose identity was refused', record: { ...complete, ...company, firstName: 'Lotte', lastName: 'Zonneveld', company: 'Atelier Zonneveld', country: '28', city: 'Bruxelles', zipCode: '1000', idCheckStatus: 'REFUSED' } },
  { email: 'pending@example.test', about: 'everything in place, but the identity is still being looked at', record: { ...complete, firstName: 'Inès', idCheckStatus: 'PENDING' } },
  { email: 'cardless@example.test', about: 'everything in place but a card', record: { ...complete, firstName: 'Otto' } },
  { email: 'full@example.test', about: 'has won nothing, and follows 299 lots, of 300 at most', record: { ...complete, firstName: 'Félix' } },
];

/** People, and what they have done with the seeded lots so far. */
export function seedPeople({ sales, people, nextId }: House, now: number): void {
  // `num` counts from 1 as the lots do, so lot 21 is at index 20.
  const lot = (sale: number, num: number): Lot => sales.get(sale).lots[num - 1]!;
  const card = (days: number, description?: string) => {
    const id = nextId();
    return {
      id,
      alias: `card-${id}`,
      date: new Date((now + days * 86_400) * 1000).toISOString(),
      description,
    };
  };

  // The ids follow the order of `accounts`, from 7001 on; an account put in the middle would shift
  // those after it.
  accounts.forEach(({ email, record }, index) => {
    const user = people.add(7001 + index, email, password);
    // Copies the record, so that replacing a field of a user doesn't alter the account that the
    // next reset starts from.
    Object.assign(user, { confirmed: true, record: { ...record } });
    if (['buyer', 'pro', 'pending', 'full'].includes(email.split('@')[0]!))
      user.cards.push(card(700, 'VISA •••• 4242'));
  });
  const [buyer, full] = ['buyer', 'full'].map((name) => people.byEmail(`${name}@example.test`)) as [
    User,
    User,
  ];

  // Replaces the one card given above: two cards share a description but not a date, and one has
  // no description.
  buyer.cards = [
    card(30, 'VISA •••• 4242'),
    card(60, 'VISA •••• 4242'),
    card(45, 'Mastercard •••• 5100'),
    card(90),
    // Not every bank writes a date as others do.
    { ...card(0, 'Mastercard •••• 5100'), date: '31/12/2027' },
  ];
  for (const id of [101, 102, 108, 110, 111, 201, 202, 203, 501]) {
    const sale = sales.get(id);
    const { limit } = sale.admission;
    const registration: Registration = { id: nextId(), sale, askedAt: now - 86_400, limit };
    // The registration goes in before `isRegistered` is asked about the buyer, and the result is
    // then kept on it.
    buyer.registrations.set(id, registration);
    registration.isAnnounced = isRegistered(buyer, sale, now);
  }

  // Has to run before the lots set by hand, as it would put drawn prices and leaders over theirs.
  seedBids(sales, now);
  for (const num of [1, 2, 5]) sell(lot(111, num), num === 5 ? 9002 : buyer.id, now - 80_000);
  for (const num of [1, 2]) sell(lot(203, num), buyer.id, now - 90_000);
  for (const num of [1, 2]) sell(lot(101, num), 9000 + num, now - 120 * num);
  // The buyer took part here, but the lot's leader and result stay as drawn.
  lot(203, 3).bids.set(buyer.id, lot(203, 3).start);

  const order = (one: Lot, amount: number) => one.orders.set(buyer.id, { id: nextId(), amount });
  // Lowers the start when the price is below it, so a start of 100 with a price of 60 becomes 60.
  // A second call for a lot changes the leader but keeps the first bidder's entry: on lot 24 the
  // buyer's 50 stays beside the winning 60.
  const bid = (one: Lot, bidder: Bidder, price: number, reserve = 0) => {
    Object.assign(one, { leader: bidder, price, start: Math.min(one.start, price), reserve });
    one.bids.set(bidder, price);
  };
  // Takes back a price and leader that `seedBids` may have drawn, which leaves a lot nobody leads.
  Object.assign(lot(201, 21), { price: 0, leader: undefined });
  bid(lot(201, 22), buyer.id, 60);
  // The buyer leads at 80, below the reserve of 400.
  bid(lot(201, 23), buyer.id, 80, 400);
  bid(lot(201, 24), buyer.id, 50);
  bid(lot(201, 24), 9001, 60);
  bid(lot(201, 25), buyer.id, 70);
  order(lot(201, 25), 150);
  bid(lot(201, 26), buyer.id, 100);
  // The order is no higher than the buyer's own bid, so the 110 that follows beats both.
  order(lot(201, 26), 100);
  bid(lot(201, 26), 9002, 110);
  // Read only after the buyer's bids and orders on this sale, which weigh on it. Lot 27 already
  // stands at the limit, so one more bid goes over. Lot 28 stands one step below: with 500 left
  // and a step of 20 its price is 480, and the next bid just fits.
  const rest = remainingLimit(buyer, sales.get(201))!;
  bid(lot(201, 27), 9001, rest);
  bid(lot(201, 28), 9001, rest - stepAt(rest - 20));
  bid(lot(201, 29), 9003, 980);
  order(lot(102, 21), 300);
  order(lot(102, 22), 1500);

  for (const one of [
    lot(101, 5),
    lot(102, 21),
    lot(102, 23),
    lot(103, 1),
    lot(201, 22),
    lot(201, 30),
    lot(301, 2),
    lot(111, 1),
    lot(111, 7),
  ])
    buyer.favorites.add(one);
  for (const one of sales.get(601).lots.slice(0, 299)) full.favorites.add(one);

  const everything = sales.allLots.filter(isOpen);
  buyer.alerts = Array.from({ length: 50 }, (_, index) => {
    const kind = kinds[index % kinds.length]!;
    const word = kind.name[1]!.split(/[ ,]/)[0]!;
    // The first four alerts get 0, 1, 2 and 0 hits, the later ones 0 to 3 in turn: index 7 gets 3,
    // index 8 none. Fewer come back when the kind has fewer open lots.
    const hits = everything.filter((one) => one.kind === kind).slice(0, [0, 1, 2, 0][index] ?? index % 4);
    return { id: nextId(), query: index < kinds.length ? word : `${word} ${1900 + index}`, hits };
  });
  // Gives the fourth alert, empty until now, a long list from the sale with 320 lots.
  buyer.alerts[3]!.hits = everything.filter(({ sale }) => sale.id === 601).slice(0, 45);
}

/** Other bidders have been here: some timed lots have a price, and closed sales their results. */
function seedBids(sales: Sales, now: number): void {
  for (const sale of sales.all) {
    for (const one of sale.lots) {
      // Starts from the lot's id, so a lot draws the same fate at each reset.
      const chance = new Random(one.id + 3);
      const bidder = chance.whole(9001, 9003);
      if (sale.status === 'CLOSED') {
        if (chance.next() < 0.75) sell(one, bidder, now - 85_000);
        else one.outcome = 'unsold';
      } else if (isTimed(sale) && chance.next() < 0.6) {
        // Climbs one to nine steps through `nextAmount`, so the price is one that bidding could
        // have reached. Only the last bidder is recorded.
        for (let bids = chance.whole(1, 9); bids > 0; bids--) one.price = nextAmount(one);
        one.leader = bidder;
        one.bids.set(bidder, one.price);
      }
    }
  }
}

/**
 * Keeps a price the lot already has; without one it sells a step above the start, so 100 with a
 * step of 10 gives 110. Selling again changes the winner and the time but not the price.
 */
function sell(lot: Lot, bidder: Bidder, closedAt: number): void {
  Object.assign(lot, {
    outcome: 'sold',
    leader: bidder,
    closedAt,
    price: lot.price || lot.start + stepAt(lot.start),
  });
  lot.bids.set(bidder, lot.price);
}
