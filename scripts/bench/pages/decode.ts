/*
 * Races the app's own decoding against zod on three made-up answers and returns, for each, the
 * time of the own decoder divided by zod's; below 1 the own one is faster. The answers are built
 * as plain objects and turned into text once, outside the timing. `schemaOf` derives the zod
 * schema from the very type that the own decoder reads, so both sides check the same shape. Both
 * start from text, so parsing the JSON counts on either side.
 */
import * as z from 'zod';
import { LiveLotsResponse } from '../../../src/backend/api/live-lot';
import { GetLotCardsResponse } from '../../../src/backend/api/lot-list';
import { standardSerializers } from '../../../src/backend/api/serializers';
import { GetUpcomingSalesResponse } from '../../../src/backend/api/upcoming-sales';
import { parseJson } from '../../../src/platform/json';
import type { Model } from '../../../src/values/model';
import { read } from '../../../src/values/registry';
import type { Type } from '../../../src/values/type';
import { race } from '../../race';

const prose = 'Huile sur toile signée en bas à droite, "vue du port", cadre en bois doré du XIXe siècle. ';
/**
 * Eight hex digits that look random but are the same on each run: 0 gives `00000000` and 1 gives
 * `9e3779b1`. For the small ids used here the product stays far below 2^53, so the remainder is
 * exact.
 */
const code = (id: number) => ((id * 2654435761) % 4294967296).toString(16).padStart(8, '0');
const photo = (id: number) => ({ h: 800 + (id % 200), path: `2027/${code(id)}/${code(id + 1)}.jpg`, w: 900 });
const many = <T>(count: number, make: (id: number) => T) =>
  Array.from({ length: count }, (_, id) => make(id));

const lotCards = {
  cards: many(100, (id) => ({
    attributes: [{ key: 2, type: 0, val: 'Daum' }],
    auctioneerId: 12,
    bidEndDate: 1_800_000_000 + id,
    censorship: 'none',
    currencyId: 'EUR',
    currentBid: 150,
    currentWinner: code(id),
    date: 1_800_000_000,
    description: prose + id,
    highEstim: 300,
    id: 3_100_000 + id,
    lowEstim: 100,
    nextBid: 160,
    num: id,
    photo: photo(id),
    reserveNotReached: false,
    saleFees: 21.6,
    saleId: 7,
    saleStatus: 'IN_PROGRESS',
    saleType: 'ONLINE',
    slug: `huile-sur-toile-${id}`,
    timezone: 'Europe/Paris',
    transportSize: 'S',
  })),
};

const liveLots = {
  lots: many(1000, (id) => ({
    autobidActive: true,
    currencyId: 'EUR',
    date: 1_800_000_000,
    description: prose + id,
    highEstim: 300,
    id: 3_100_000 + id,
    lowEstim: 100,
    num: id,
    photos: [photo(id), photo(id + 1)],
    saleStatus: 'IN_PROGRESS',
    tenderingAmount: 260,
    timezone: 'Europe/Paris',
  })),
};

/**
 * An object keyed by number, as text, with gaps between the keys: 11, 48, 85 and so on.
 */
const ids = (count: number, make: (id: number) => unknown) =>
  Object.fromEntries(many(count, (id) => [String(id * 37 + 11), make(id)]));
const calendar = {
  breakdowns: {
    auctioneer: ids(60, (id) => ({ hits: id, name: `Étude ${code(id)}` })),
    cat: ids(12, (id) => ({ categories: ids(8, (hits) => ({ hits })), hits: id })),
    cities: Object.fromEntries(many(40, (id) => [code(id), id])),
    country: ids(8, (id) => id),
    type: { LIVE: 30, ONLINE: 10 },
  },
  lotsPerSale: ids(40, (id) => id),
  numFound: 812,
  sales: many(40, (id) => ({
    address: { address: '9 rue du Port', city: 'Lyon', country: 75, name: 'Salle 2', zipCode: '69002' },
    auctioneerCard: {
      cpLogoPath: `${code(id)}.png`,
      cpType: 'CP',
      id,
      link: { auctioneerId: id, auctioneerName: 'Étude du Port', auctioneerSlug: 'etude-du-port' },
      paymentSettings: { hasLemonway: false, wordlinePspid: code(id) },
    },
    coverPhoto: photo(id),
    currencyId: 'EUR',
    date: 1_800_000_000,
    description: prose + prose,
    fees: 25,
    registrationConstraints: { maxDate: 1_800_000_000 },
    saleId: id,
    saleSlug: `tableaux-anciens-${id}`,
    status: 'CREATED',
    timeZone: 'Europe/Paris',
    title: 'Tableaux anciens',
    type: 'LIVE',
  })),
};

const plain: Record<string, z.ZodType> = {
  boolean: z.boolean(),
  'date-time': z.string(),
  integer: z.int(),
  JSON: z.unknown(),
  number: z.number(),
  text: z.string(),
};

/** The same shape for zod. */
function schemaOf(type: Type<unknown>, known = new Map<string, z.ZodType>()): z.ZodType {
  const { label, item, fields, values } = type as Model<unknown, unknown> & { values?: readonly unknown[] };
  const found = plain[label] ?? known.get(label);
  if (found) return found;
  // The answer holds values in their written form, so the literals are made with `write` and not
  // from the values in memory.
  if (values) return z.literal(values.map((value) => type.write(value) as string | number));
  if (item) {
    const inner = schemaOf(item, known);
    // Both kinds of collection have an `item`; only the label tells a list from a map, whose keys
    // are text.
    return label.startsWith('list') ? z.array(inner) : z.record(z.string(), inner);
  }
  // Entered before the fields are visited, so that a model containing itself finds this entry
  // instead of recursing without end. `schema` isn't assigned yet at this point; `z.lazy` reads it
  // only on use, when it is.
  known.set(
    label,
    z.lazy(() => schema),
  );
  const schema = z.object(
    Object.fromEntries(
      fields.map(({ key, type: each, required }) => {
        const inner = schemaOf(each, known);
        return [key, required ? inner : inner.optional()];
      }),
    ),
  );
  return schema;
}

/** How long each answer takes, beside zod. */
export default async function decode() {
  const answers = [
    ['a page of 100 lot cards', GetLotCardsResponse, lotCards],
    ['a live sale of 1,000 lots', LiveLotsResponse, liveLots],
    ['a calendar page', GetUpcomingSalesResponse, calendar],
  ] as const;
  const ratios: Record<string, number> = {};
  for (const [name, type, json] of answers) {
    const text = JSON.stringify(json);
    const schema = schemaOf(type);
    // Repeats by amount of text and not by count, so that short and long answers run for a similar
    // time: a text of 60,000 characters is decoded 50 times, one of 1,000,000 three times. Both
    // sides get the same number of passes, which lets their times be divided.
    const repeat = (action: () => unknown) => () => {
      for (let size = 0; size < 3_000_000; size += text.length) action();
    };
    const { own, zod } = await race({
      own: repeat(() => read<unknown>(standardSerializers, type, parseJson(text))),
      zod: repeat(() => schema.parse(JSON.parse(text))),
    });
    ratios[name] = own / zod;
  }
  return ratios;
}
