/*
 * Narrows lots or sales by a URL query and returns one page of them, the total and, when facet is
 * "true", the counts for each facet. Both searches put their tests into a Filters, sharing
 * filterSales for place, auctioneer and date. They then call found() for the hits and found(name)
 * for the counts of one facet, so a name given to add must be the same one that is later given to
 * found.
 */
import { inOrder } from '../wire/protocol';
import type { Language } from '../world/objects';
import { filteredProperties, propertyLabel, valueLabel } from '../world/properties';
import { lotText } from '../world/records';
import type { Lot, Sale } from '../world/sale';

type Test<T> = (item: T) => boolean;

export const pageSize = 20;

/**
 * Pages count from 1, which is also the default: page 2 holds the items at 20 to 39. A page past
 * the end is empty.
 */
export function pageOf<T>(items: readonly T[], query: URLSearchParams): T[] {
  const page = Number(query.get('page') ?? 1);
  return items.slice((page - 1) * pageSize, page * pageSize);
}

/** The catalogue moves on between two pages: each begins with what the one before it ended with. */
function overlappingPageOf<T>(items: readonly T[], query: URLSearchParams): T[] {
  // Each page moves on by 19, not 20: page 1 holds the items at 0 to 19, page 2 those at 19 to 38.
  const start = (Number(query.get('page') ?? 1) - 1) * (pageSize - 1);
  return items.slice(start, start + pageSize);
}

/** Letters without accents and case, so that people find what they type. */
export const plain = (text: string) =>
  text
    .normalize('NFD')
    .replace(/\p{Diacritic}/gu, '')
    .toLowerCase();

/** Filters by the name of the facet they come from; a facet is counted without its own. */
class Filters<T> {
  private readonly tests = new Map<string, Test<T>>();

  constructor(private readonly items: readonly T[]) {}

  /**
   * An empty list of wanted values adds no test, since a test against an empty list would let
   * nothing through. A second test under the same name replaces the first.
   */
  add(facet: string, wanted: readonly unknown[], test: Test<T>): this {
    if (wanted.length) this.tests.set(facet, test);
    return this;
  }

  /**
   * An item must pass all the tests but the one left out. With one auctioneer chosen,
   * found('auctioneer') still holds the others' items, so their counts remain on offer. The array
   * is new, so callers may sort it.
   */
  found(without?: string): T[] {
    const tests = [...this.tests].filter(([facet]) => facet !== without).map(([, test]) => test);
    return this.items.filter((item) => tests.every((test) => test(item)));
  }
}

/** How often each key occurs, the most frequent first. */
function tally<T, K>(items: readonly T[], keysOf: (item: T) => Iterable<K | undefined>): Map<K, number> {
  const counts = new Map<K, number>();
  for (const item of items) {
    // The set counts an item once for a key, however often it yields it: a sale with ten lots of
    // one category is one hit there.
    for (const key of new Set(keysOf(item))) {
      if (key !== undefined) counts.set(key, (counts.get(key) ?? 0) + 1);
    }
  }
  return new Map([...counts].sort((a, b) => b[1] - a[1]));
}

/** Hits of each category, the inner ones under the outer ones. */
function categoryFacet<T>(items: readonly T[], pathsOf: (item: T) => Iterable<readonly number[]>): object {
  // Yields every beginning of a path, so [3, 12] counts for "3" and for "3,12", and an outer
  // category includes its inner ones.
  const hits = tally(items, function* (item) {
    for (const path of pathsOf(item))
      for (let end = 1; end <= path.length; end++) yield path.slice(0, end).join();
  });
  // Picks the paths exactly one level below the prefix. From "3", "3,12" and "31", the empty
  // prefix takes "3" and "31"; the prefix "3," then takes "3,12" under the key "12". The closing
  // comma keeps "31" out of 3.
  const below = (prefix: string): object =>
    inOrder(
      [...hits]
        .filter(([path]) => path.startsWith(prefix) && !path.slice(prefix.length).includes(','))
        .map(([path, count]) => [path.slice(prefix.length), { hits: count, categories: below(`${path},`) }]),
    );
  return below('');
}

const day = 86_400;

function saleFacets<T>(filters: Filters<T>, saleOf: (item: T) => Sale) {
  // Countries and venues are both counted without the country test, because that one test takes
  // the ids of either.
  const atPlaces = filters.found('country');
  const names = new Map<number, string>();
  const auctioneers = tally(filters.found('auctioneer'), (item) => {
    const { id, name } = saleOf(item).auctioneer;
    names.set(id, name);
    return [id];
  });
  // Rounds down to the start of the UTC day, in seconds: 100000 becomes 86400, and its interval
  // runs from 86400 to 172799, both ends included, as in filterSales.
  const days = tally(filters.found('dates'), (item) => [Math.floor(saleOf(item).date / day) * day]);
  return {
    auctioneer: inOrder([...auctioneers].map(([id, hits]) => [id, { hits, name: names.get(id) }])),
    country: inOrder(tally(atPlaces, (item) => [saleOf(item).place.country])),
    specialLocation: inOrder(tally(atPlaces, (item) => [saleOf(item).place.venue?.key])),
    dates: [...days]
      .sort((a, b) => a[0] - b[0])
      .map(([from, hits]) => ({ hits, interval: { from, to: from + day - 1 } })),
  };
}

/**
 * Values of one facet are alternatives. A dateRange is written as "86400-172799", in the seconds
 * of a sale's date.
 */
function filterSales<T>(filters: Filters<T>, query: URLSearchParams, saleOf: (item: T) => Sale): void {
  const numbers = (name: string) => query.getAll(name).map(Number);
  const [places, auctioneers] = [numbers('country'), numbers('auctioneer')];
  const ranges = query.getAll('dateRange').map((range) => range.split('-').map(Number));
  filters
    .add('country', places, (item) => {
      const { country, venue } = saleOf(item).place;
      return places.some((id) => id === country || id === venue?.id);
    })
    .add('auctioneer', auctioneers, (item) => auctioneers.includes(saleOf(item).auctioneer.id))
    .add('dates', ranges, (item) =>
      ranges.some(([from, to]) => saleOf(item).date >= from! && saleOf(item).date <= to!),
    );
}

/**
 * A type may be the sale's own or its auctioneer's. The list is returned with the test because add
 * needs it to see whether anything was asked for.
 */
const wantedTypes = (query: URLSearchParams, name: string) => {
  const types = query.getAll(name);
  return [types, (sale: Sale) => types.includes(sale.type) || types.includes(sale.auctioneer.type)] as const;
};

/**
 * Facets narrow each other, and every word of the text must occur somewhere. The estimates need
 * only overlap the wanted range: a lot at 100 to 200 passes a minimum and a maximum of 150. A lot
 * without an estimate fails either bound.
 */
export function searchLots(lots: readonly Lot[], query: URLSearchParams, language: Language) {
  const filters = new Filters(lots);
  const categories = query.getAll('cat').map(Number);
  const words = plain(query.get('q') ?? '')
    .split(/\s+/)
    .filter(Boolean);
  const [types, ofType] = wantedTypes(query, 'saleType');
  const [least, most] = [query.get('minEstim'), query.get('maxEstim')];
  filterSales(filters, query, (lot) => lot.sale);
  filters
    .add('type', types, (lot) => ofType(lot.sale))
    .add('cat', categories, (lot) => lot.kind.categories.some((id) => categories.includes(id)))
    .add('least', least ? [least] : [], (lot) => (lot.high ?? lot.low ?? -1) >= Number(least))
    .add('most', most ? [most] : [], (lot) => (lot.low ?? lot.high ?? Infinity) <= Number(most))
    .add('text', words, (lot) => {
      const text = plain(`${lotText(lot, language)} ${lot.sale.auctioneer.name}`);
      return words.every((word) => text.includes(word));
    });
  // Each property is a facet of its own: two values of one property widen the search, values of
  // two properties narrow it. The hyphen keeps property 1 from taking the values of 12.
  for (const id of filteredProperties) {
    const values = query.getAll('props').filter((value) => value.startsWith(`${id}-`));
    filters.add(`props ${id}`, values, (lot) =>
      lot.attributes.some(({ property, value }) => values.includes(`${property}-${value}`)),
    );
  }
  const found = filters.found().sort(lotOrder(query.get('triSearch')));
  return {
    lots: pageOf(found, query),
    numFound: found.length,
    breakdowns:
      query.get('facet') === 'true'
        ? {
            cat: categoryFacet(filters.found('cat'), (lot) => [lot.kind.categories]),
            props: filteredProperties.map((id) => ({
              id,
              label: propertyLabel(id, language),
              values: [
                ...tally(filters.found(`props ${id}`), (lot) =>
                  lot.attributes.filter(({ property }) => property === id).map(({ value }) => value),
                ),
              ].map(([value, hits]) => ({
                id: value,
                hits,
                label: valueLabel({ property: id, value }, language),
              })),
            })),
            ...saleFacets(filters, (lot) => lot.sale),
          }
        : undefined,
  };
}

/**
 * Each order falls through to the next key when a difference is 0 and ends with the lot's id, so
 * equal lots keep the same places from page to page.
 */
function lotOrder(order: string | null): (a: Lot, b: Lot) => number {
  const byNumber = (a: Lot, b: Lot) => a.num - b.num || a.id - b.id;
  const byDate = (a: Lot, b: Lot) => a.sale.date - b.sale.date || a.sale.id - b.sale.id || byNumber(a, b);
  const estimate = (lot: Lot) => lot.low ?? lot.high;
  switch (order) {
    case 'num':
      return byNumber;
    case 'dateDesc':
      return (a, b) => b.sale.date - a.sale.date || a.sale.id - b.sale.id || byNumber(a, b);
    case 'ebc':
      // Lots without an estimate come last, here as Infinity and in the descending order as -1.
      // For two of them Infinity - Infinity is NaN, which is falsy, so the date decides.
      return (a, b) => (estimate(a) ?? Infinity) - (estimate(b) ?? Infinity) || byDate(a, b);
    case 'ebd':
      return (a, b) => (estimate(b) ?? -1) - (estimate(a) ?? -1) || byDate(a, b);
    default:
      return byDate;
  }
}

export function searchSales(sales: readonly Sale[], query: URLSearchParams) {
  const filters = new Filters(sales);
  const categories = query.getAll('cat').map(Number);
  const [types, ofType] = wantedTypes(query, 'type');
  // Lots that share one categories array give one path; this only saves work, as tally drops
  // repeated keys anyway.
  const pathsOf = (sale: Sale) => new Set(sale.lots.map((lot) => lot.kind.categories));
  filterSales(filters, query, (sale) => sale);
  filters
    .add('type', types, ofType)
    .add('cat', categories, (sale) =>
      sale.lots.some((lot) => lot.kind.categories.some((id) => categories.includes(id))),
    );
  const found = filters.found().sort((a, b) => a.date - b.date || a.id - b.id);
  // Sales have a fixed order, by date and then id, and their pages overlap. When nothing is found
  // there are no breakdowns, even if asked for.
  return {
    sales: overlappingPageOf(found, query),
    numFound: found.length,
    breakdowns:
      query.get('facet') === 'true' && found.length > 0
        ? { cat: categoryFacet(filters.found('cat'), pathsOf), ...saleFacets(filters, (sale) => sale) }
        : undefined,
  };
}
