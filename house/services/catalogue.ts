/*
 * Answers the reading requests for lots, sales, exhibitions and suggestions, none of which asks
 * for a signed-in user. Handlers pick lots or sales from house.sales, narrow them with the search
 * helpers or filters of their own, and turn them into records in the call's language as the last
 * step. Filtering, sorting and paging thus work on the house's own objects, and only what goes
 * into the answer is converted.
 */
import { briselCategories } from '../../src/stores/catalogue/category-tables';
import type { House } from '../house';
import { type Call, Refusal, type Service } from '../wire/answers';
import { inOrder } from '../wire/protocol';
import { inLanguage } from '../world/objects';
import { lotRecord, saleRecord } from '../world/records';
import { isOpen, type Lot, type Sale } from '../world/sale';
import { pageOf, plain, searchLots, searchSales } from './search';

/** What everybody may read: lots, sales, exhibitions, suggestions. */
export function catalogue(house: House): Service {
  const lots = () => house.sales.allLots;
  const cards = (found: readonly Lot[], { language }: Call) => found.map((lot) => lotRecord(lot, language));
  const records = (found: readonly Sale[], { language }: Call) =>
    found.map((sale) => saleRecord(sale, language));
  // Decides what is offered unasked: recommendations, similar lots and suggested names. The search
  // and the lot lists of a sale do not apply it.
  const onDisplay = (lot: Lot) =>
    isOpen(lot) && lot.censorship !== 'unpublished' && ['LIVE', 'ONLINE', 'ENDLESS'].includes(lot.sale.type);

  const exhibitions = () => house.sales.all.filter(({ room, status }) => room && status !== 'CLOSED');
  // Sale dates are in seconds, hence the factor 1000. Without an exhibition date the sale's own
  // date stands in.
  const exhibition = (sale: Sale, { language }: Call) => ({
    room: `Room ${sale.room}`,
    startHour: '11:00',
    endHour: '18:00',
    timeDate: new Date((sale.exhibitions[0]?.startDate ?? sale.date) * 1000).toISOString(),
    v360: sale.v360,
    sale: {
      id: sale.id,
      title: inLanguage(sale.title, language),
      cpId: sale.auctioneer.id,
      cpName: sale.auctioneer.name,
      date: sale.date,
      coverPhoto: sale.cover.path,
      type: sale.type,
      status: sale.status,
    },
  });

  return {
    'GET /vantorel/check-upgrade': () => ({ shouldUpgrade: false }),

    'GET /dozVesko/recommended': (call) => {
      const popular = call.query.get('policyId') === '1';
      const taste = popular ? 7919 : 104_729;
      // The remainder gives a shuffled but repeatable order, so pages fit together between
      // requests. For ids 1, 2 and 3 the factor 7919 leaves 7919, 5865 and 3811, so the order is
      // 3, 2, 1; with 104729 it is 4999, 25 and 5024, so 2, 1, 3. The filter makes a new array,
      // which keeps the sort from reordering the house's list.
      const found = lots()
        .filter(onDisplay)
        .sort((a, b) => ((a.id * taste) % 9973) - ((b.id * taste) % 9973));
      return { lots: cards(pageOf(found, call.query), call), policyId: popular ? 1 : 7 };
    },
    'GET /dozVesko/lot/search': (call) => {
      const { lots: found, ...rest } = searchLots(lots(), call.query, call.language);
      return { ...rest, lots: cards(found, call) };
    },
    'GET /dozVesko/sale/{id}/lots': (call) => {
      const { lots: found, ...rest } = searchLots(
        house.sales.get(call.id('id')).lots,
        call.query,
        call.language,
      );
      return { ...rest, lots: cards(found, call) };
    },
    'GET /dozVesko/lot/{id}': (call) => {
      const lot = house.sales.lot(call.id('id'));
      return { lot: { ...lotRecord(lot, call.language), saleInfo: saleRecord(lot.sale, call.language) } };
    },
    'GET /dozVesko/lot/{id}/similar': (call) => {
      const lot = house.sales.lot(call.id('id'));
      const alike = lots().filter(
        (other) => other !== lot && onDisplay(other) && other.kind.categories[1] === lot.kind.categories[1],
      );
      return { lots: lot.withoutSimilar ? [] : cards(alike.slice(0, 50), call) };
    },

    'GET /dozVesko/sale/{id}': (call) => ({
      sale: saleRecord(house.sales.get(call.id('id')), call.language),
    }),
    'GET /dozVesko/sale/{id}/panel': (call) => ({
      panel: saleRecord(house.sales.get(call.id('id')), call.language),
    }),
    'GET /sale/{id}': (call) => ({ sale: exhibition(house.sales.get(call.id('id')), call).sale }),
    'GET /get-sale-transporters-info/{saleId}/{cpId}': (call) => {
      const { auctioneer, transporters } = house.sales.get(call.id('saleId'));
      return { cpTransporterService: auctioneer.delivery, transporters };
    },
    'GET /dozVesko/sale-cards': (call) => {
      // Ids come as text and must be numbers to match. Unknown ids are left out, and the answer
      // goes by date, not by the order asked for.
      const ids = new Set(call.query.getAll('saleIds').map(Number));
      return {
        sales: records(
          house.sales.all.filter(({ id }) => ids.has(id)).sort((a, b) => a.date - b.date),
          call,
        ),
      };
    },
    'GET /dozVesko/upcoming-sales': (call) => {
      const open = house.sales.all.filter(({ status }) => status !== 'CLOSED');
      const { sales, ...rest } = searchSales(open, call.query);
      return { ...rest, sales: records(sales, call) };
    },
    'GET /dozVesko/live/{id}/lots': (call) => {
      const sale = house.sales.get(call.id('id'));
      return { sale: saleRecord(sale, call.language), lots: cards(sale.lots, call) };
    },

    'GET /expos': (call) => {
      const found = exhibitions();
      // count is taken before paging, so it covers all the exhibitions.
      return { count: found.length, expos: pageOf(found, call.query).map((sale) => exhibition(sale, call)) };
    },
    'GET /expos/rooms': () => ({
      rooms: inOrder(
        exhibitions()
          .filter(({ v360 }) => v360)
          .map((sale) => [sale.id, sale.room]),
      ),
    }),
    'GET /expo/{id}': (call) => {
      const sale = house.sales.get(call.id('id'));
      // Only the room is tested, so a closed sale that had one can still be read here though
      // /expos leaves it out.
      if (!sale.room) throw new Refusal(404, 'expo.not.found');
      return { expo: exhibition(sale, call) };
    },

    'GET /suggestion': (call) => {
      const typed = plain(call.query.get('query') ?? '').trim();
      // The Map keeps one entry per id, so an auctioneer with three sales is suggested once and
      // takes up one of the five places. orderedId carries the order separately from the names.
      // With nothing typed the result is empty.
      const field = <T>(items: readonly T[], entryOf: (item: T) => readonly [id: number, name: string]) => {
        const found = [...new Map(items.map(entryOf))]
          .filter(([, name]) => typed && plain(name).includes(typed))
          .slice(0, 5);
        return { orderedId: found.map(([id]) => id), valueById: inOrder(found) };
      };
      const sales = house.sales.all.filter(({ status }) => status !== 'CLOSED');
      // Keeps the part before the first comma, Western or Chinese, so 'Vase, blue' and 'Vase, red'
      // both become 'Vase' and are merged by the Set below. With nothing typed, the first five
      // names are suggested.
      const names = lots()
        .filter(onDisplay)
        .map(({ kind }) => inLanguage(kind.name, call.language).split(/[,，]/)[0]!);
      return {
        query: [...new Set(names)].filter((name) => plain(name).includes(typed)).slice(0, 5),
        categories: field(
          [...briselCategories.values()].filter(({ isListed }) => isListed),
          ({ categoryId, names }) => [categoryId, names[call.language]!],
        ),
        cp: field(sales, ({ auctioneer }) => [auctioneer.id, auctioneer.name]),
        saleTitle: field(sales, (sale) => [sale.id, inLanguage(sale.title, call.language)]),
      };
    },

    'POST /dozVesko/stats/add': () => ({}),
    'POST /api/qvz/aggregator/views': () => ({}),
  };
}
