/*
 * Builds plain objects for lots and sales in a chosen language. `lotRecord` first settles whether
 * the lot is timed, open, withdrawn or sold, and those answers decide which dates, amounts and
 * bidder hashes it gives. `saleRecord` joins the smaller records of place and auctioneer with
 * texts made at the call. Lists such as `photos` are handed on, not copied, so changing them in a
 * record changes the lot or sale too.
 */
import { describeObject, inLanguage, type Language, languages } from './objects';
import { propertyLabel, valueLabel } from './properties';
import {
  type Auctioneer,
  hashOf,
  isOpen,
  isTimed,
  type Lot,
  nextAmount,
  type Place,
  type Sale,
} from './sale';

/*
 * How the house writes down what it knows. A record holds every key that any of the app's models of the thing
 * asks for; each model takes its own.
 */

export function lotRecord(lot: Lot, language: Language) {
  const { sale } = lot;
  const timed = isTimed(sale);
  const open = isOpen(lot);
  const withdrawn = lot.censorship === 'withdrawn';
  // The price counts as a result only once the lot is sold; otherwise this is undefined. Timed
  // sales give it as `result`, the others as `tenderingAmount`.
  const sold = lot.outcome === 'sold' ? lot.price : undefined;
  // An open lot of an ENDLESS sale carries its own end, while an open ONLINE lot carries the date
  // of its sale and gives its own end in `bidEndDate`. A closed or withdrawn timed lot gets 0,
  // which `told` lets through even when the lot hides its date.
  const date = timed && !open ? 0 : sale.type === 'ENDLESS' ? lot.end : sale.date;
  // Zero says that a timed lot is over.
  const told = (date: number) => (lot.withoutDate && date ? undefined : date);
  // One of the two spreads at the end adds keys and the other adds none, as spreading false does
  // nothing. For a timed lot at price 200, `nextBid` is 220, because 200 is no longer below the
  // first bound in `steps`; at price 0, `currentBid` is undefined and `nextBid` is the start. A
  // lot sold to `theHall`, number 0, has no `currentWinner`, since `hashOf` gives undefined for 0.
  return {
    id: lot.id,
    saleId: sale.id,
    saleType: sale.type,
    saleStatus: sale.status,
    auctioneerId: sale.auctioneer.id,
    slug: `lot-${lot.id}`,
    transportSize: 'M',
    num: lot.num,
    sous: lot.sous,
    date: told(date),
    timezone: 'Europe/Paris',
    description: lotText(lot, language),
    originalDescription: lotText(lot, 'fr'),
    categories: lot.kind.categories,
    censorship: lot.censorship ?? 'none',
    currencyId: lot.withoutCurrency ? undefined : sale.currency,
    lowEstim: lot.low,
    highEstim: lot.high,
    fees: sale.fees,
    saleFees: sale.fees,
    forProsOnly: lot.prosOnly ?? false,
    autobidActive: true,
    photo: lot.photos[0],
    photos: lot.photos,
    documents: lot.documents,
    transporters: sale.transporters,
    attributes: lot.attributes.map((attribute) => ({
      propertyID: attribute.property,
      propertyLabel: propertyLabel(attribute.property, language),
      value: attribute.text ?? valueLabel(attribute, language),
      type: attribute.text ? 4 : 0,
      key: attribute.property,
      val: attribute.text ?? attribute.value,
    })),
    ...(timed && {
      bidEndDate: told(open ? lot.end : 0),
      reserveNotReached: lot.price < lot.reserve,
      currentBid: withdrawn ? undefined : lot.price || undefined,
      nextBid: withdrawn ? undefined : nextAmount(lot),
      currentWinner: withdrawn ? undefined : hashOf(lot.leader),
      result: sold,
    }),
    ...(!timed && { tenderingAmount: sold, currentWinner: sold ? hashOf(lot.leader) : undefined }),
  };
}

/**
 * The lot's own `text` comes back unchanged whatever the language, even when empty, since `??`
 * gives way only to a missing one.
 */
export const lotText = (lot: Lot, language: Language) =>
  lot.text ?? describeObject(lot.kind, lot.id, language);

/**
 * Of the venue, only its presence goes out, as `hotel`; its key and number stay behind.
 */
const placeRecord = (place: Place) => ({
  id: place.id,
  name: place.name,
  hotel: place.venue !== undefined,
  address: place.street,
  zipCode: place.zip,
  city: place.city,
  country: place.country,
});

const auctioneerRecord = (auctioneer: Auctioneer) => ({
  id: auctioneer.id,
  cpType: auctioneer.type,
  link: {
    auctioneerId: auctioneer.id,
    auctioneerName: auctioneer.name,
    auctioneerSlug: `a-${auctioneer.id}`,
  },
  telephone: auctioneer.telephone,
  emailContact: auctioneer.email,
  transporterService: auctioneer.delivery,
});

export function saleRecord(sale: Sale, language: Language) {
  // Each exhibition trades its `place` for an `address` record, which is undefined when it names
  // no place. `conditionLang` is fixed because `conditions` takes no language.
  return {
    saleId: sale.id,
    saleSlug: `sale-${sale.id}`,
    type: sale.type,
    status: sale.status,
    date: sale.date,
    timeZone: 'Europe/Paris',
    title: inLanguage(sale.title, language),
    description: saleText(sale, language),
    conditions: conditions(sale),
    conditionLang: 'fr',
    currency: sale.currency,
    currencyId: sale.currency,
    fees: sale.fees,
    coverPhoto: sale.cover,
    address: placeRecord(sale.place),
    retrievalAddress: placeRecord(sale.place),
    auctioneerCard: auctioneerRecord(sale.auctioneer),
    cpType: sale.auctioneer.type,
    paymentSettings: { wordlinePspid: sale.auctioneer.pspid },
    registrationConstraints: { maxDate: sale.registrationDeadline },
    transporters: sale.transporters,
    published: true,
    v360: sale.v360,
    expos: sale.exhibitions.map(({ place, ...hours }) => ({
      ...hours,
      address: place && placeRecord(place),
    })),
  };
}

/**
 * Must keep the order of `languages`, since `saleText` picks by index.
 */
const introductions = [
  (title: string, lots: number) =>
    `<p>${title}: ${lots} lots from private collections, on view before the sale.</p>`,
  (title: string, lots: number) =>
    `<p>${title} : ${lots} lots de collections privées, exposés avant la vente.</p>`,
  (title: string, lots: number) =>
    `<p>${title}: ${lots} Lose aus Privatbesitz, vor der Auktion zu besichtigen.</p>`,
  (title: string, lots: number) =>
    `<p>${title}: ${lots} lotes de colecciones privadas, expuestos antes de la venta.</p>`,
  (title: string, lots: number) =>
    `<p>${title}: ${lots} lotti da collezioni private, esposti prima dell’asta.</p>`,
  (title: string, lots: number) => `<p>${title}：${lots}件私人藏品，拍卖前公开展出。</p>`,
];

/**
 * Counts the lots at each call, so one added by `Sales.addLot` shows in the next text.
 */
const saleText = (sale: Sale, language: Language) =>
  introductions[languages.indexOf(language)]!(inLanguage(sale.title, language), sale.lots.length);

/** Sale 103 shows that text from outside can carry more than text. */
const conditions = (sale: Sale) =>
  `<h3>Conditions de vente</h3><p>La vente est faite au comptant et conduite en ${sale.currency}. Les acquéreurs paieront en sus des enchères <b>${sale.fees} % TTC</b>.</p><ul><li>L’ordre du catalogue sera suivi.</li><li>Les lots sont vendus en l’état.</li></ul><p><a href="/cgu">Conditions générales</a></p>${
    sale.id === 103
      ? `<script>document.title = 'unsafe'</script><img src="/missing.png" onerror="document.title = 'unsafe'"><iframe src="/cgu"></iframe><a href="javascript:document.title = 'unsafe'">Extrait</a>`
      : ''
  }`;
