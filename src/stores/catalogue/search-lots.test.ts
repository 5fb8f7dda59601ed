/*
 * Runs the lot search notifiers in a container whose lot and suggestion APIs are replaced by
 * fakes. Each call to a fake is recorded with its parameters and stays pending until the test
 * answers it, so a test decides which answer comes first or fails. The usual round is to call the
 * notifier, settle, check the newest request, answer it and settle again before reading the state.
 * Timers are faked, so the pause before suggestions passes only when a test advances the clock.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { searchApiProvider, unauthenticatedLotApiProvider } from '#backend/anonymous-repository';
import { SearchLotsResponse } from '#backend/api/lot-search';
import { standardSerializers } from '#backend/api/serializers';
import { Configuration, configurationSlot } from '#configuration/configuration';
import { speak } from '#platform/languages';
import { itemsOf } from '#state/paginated';
import { Container, override, provider } from '#state/provider';
import { read } from '#values/registry';
import { countryMapProvider } from './countries';
import { emptySelection, LocationFilter } from './lot-filters';
import { saleLotsListProvider, searchLotsProvider, searchLotsProviderFilterProvider } from './search-lots';

type Request = Record<string, unknown> & {
  /**
   * Without `numFound` the total is the number of lots given, so the list counts as complete.
   */
  answer: (lots: number[], numFound?: number, breakdowns?: object) => void;
  fail: () => void;
};
let requests: Request[];
let suggestions: { query: string; answer: (found: string[]) => void }[];
let container: Container;
/**
 * Starts without a map, as if the country names had still to come; a test sets one when it needs
 * labels.
 */
const countries = provider<ReadonlyMap<number, string> | undefined>(() => undefined, { keepAlive: true });

const shared = {
  auctioneerId: 1,
  saleId: 1,
  saleType: 'LIVE',
  saleStatus: 'CREATED',
  slug: '',
  transportSize: '',
};
const card = (id: number) => ({ ...shared, id });
/**
 * Serves both the search and the sale endpoint, so `requests` holds the calls of either in the
 * order they were made.
 */
const ask = (given: object) =>
  new Promise((resolve, fail) => {
    const answer: Request['answer'] = (lots, numFound = lots.length, breakdowns) =>
      resolve({
        data: read(standardSerializers, SearchLotsResponse, { lots: lots.map(card), numFound, breakdowns }),
      });
    requests.push({ ...given, answer, fail: () => fail(new Error('offline')) });
  });
/**
 * Advancing by zero runs the promise callbacks and the timers already due, but leaves the
 * suggestion delay of 300 ms untouched.
 */
const settle = () => vi.advanceTimersByTimeAsync(0);

beforeEach(() => {
  vi.useFakeTimers();
  requests = [];
  suggestions = [];
  const lotApi = { dozVeskoLotSearchGet: ask, dozVeskoSaleIdLotsGet: ask };
  const searchApi = {
    suggestionGet: ({ query }: { query: string }) =>
      new Promise((resolve) => {
        suggestions.push({ query, answer: (found) => resolve({ data: { query: found } }) });
      }),
  };
  container = new Container([
    override(configurationSlot, () => Configuration.briselLive('1', '1')),
    override(unauthenticatedLotApiProvider.future, async () => lotApi as never),
    override(searchApiProvider.future, async () => searchApi as never),
    override(countryMapProvider, (ref) => ref.watch(countries)),
  ]);
});
// The language is set outside the container, so it would carry over into the next test if it
// weren't put back.
afterEach(() => {
  container.dispose();
  speak('en');
  vi.useRealTimers();
});

/**
 * The listener keeps the provider in use for the whole test. `ids` reads the state anew at each
 * call.
 */
function open(target = searchLotsProvider(undefined)) {
  container.listen(target, () => {});
  const notifier = container.read(target.notifier);
  return { notifier, ids: () => itemsOf(notifier.state.lots).map(({ id }) => id) };
}

test('a changed selection is searched for anew, and what was asked before is dropped whole', async () => {
  const { notifier, ids } = open();
  notifier.updateQuery('vase');
  await settle();
  expect(requests[0]).toMatchObject({ q: 'vase', page: 1, facet: true, triSearch: 'score' });
  const location = new LocationFilter(75, 'France', 3);
  notifier.selectFilters({ ...emptySelection, location });
  await settle();
  expect(requests[1]).toMatchObject({ q: 'vase', country: [75], page: 1 });
  // The newer request is answered first. Had the late answer to the older one counted, the lots
  // would be [1] and the total 50.
  requests[1]!.answer([2], 1, { specialLocation: { 'city-centre': 1 } });
  await settle();
  requests[0]!.answer([1], 50, {});
  await settle();
  expect(ids()).toEqual([2]);
  expect(notifier.state.filters.offer).toMatchObject({ totalResults: 1 });

  // Only the hit count of the location differs, 8 instead of 3, which makes no other selection, so
  // no third request goes out. The text lands in the search field alone; the search stays with
  // "vase".
  notifier.selectFilters({
    ...emptySelection,
    location: new LocationFilter(75, 'France', 8),
    textQuery: 'jug',
  });
  expect(notifier.state).toMatchObject({
    currentTyping: 'jug',
    filters: { selected: { textQuery: 'vase' } },
  });
  await settle();
  expect(requests).toHaveLength(2);
  // Dropping the location is a real change, while the text survives the empty selection.
  notifier.selectFilters(emptySelection);
  await settle();
  expect(requests[2]).toMatchObject({ q: 'vase', country: undefined });
  requests[2]!.fail();
  await settle();
  // Never the lots of another selection, nor further pages behind them.
  expect(notifier.state.lots.kind).toBe('initialLoadingFailed');
});

test('loading the same selection anew keeps its lots when that fails', async () => {
  const { notifier, ids } = open();
  notifier.updateQuery('vase');
  await settle();
  requests[0]!.answer([1], 9);
  await settle();
  // The selection is unchanged, so the present list is handed to the load and is still there after
  // the failure.
  void notifier.loadMore(true);
  await settle();
  requests[1]!.fail();
  await settle();
  expect([notifier.state.lots.kind, ids()]).toEqual(['loadingMoreFailed', [1]]);
});

test('a new language asks for all again; the lots stay until as many new ones are there', async () => {
  const { notifier, ids } = open();
  notifier.updateQuery('vase');
  await settle();
  requests[0]!.answer([1, 2], 9);
  await settle();
  void notifier.loadMore();
  await settle();
  requests[1]!.answer([3, 4], 9);
  await settle();
  speak('it');
  await settle();
  expect(requests[2]).toMatchObject({ lang: 'it', page: 1 });
  // Two new lots are fewer than the four on display, so the old ones stay and page 2 is needed as
  // well.
  requests[2]!.answer([1, 5], 9);
  await settle();
  // Asking for more during the renewal adds no request of its own: the fourth is the only one for
  // page 2.
  void notifier.loadMore();
  await settle();
  expect([requests.length, ids()]).toEqual([4, [1, 2, 3, 4]]);
  requests[3]!.answer([2, 3], 9);
  await settle();
  expect(ids()).toEqual([1, 5, 2, 3]);
  // Paging goes on behind the two renewed pages.
  void notifier.loadMore();
  await settle();
  expect(requests[4]).toMatchObject({ page: 3 });
});

test('further pages keep the choices, and an empty one ends the list', async () => {
  const { notifier, ids } = open();
  notifier.updateQuery('vase');
  await settle();
  requests[0]!.answer([1, 2], 9, { country: { 75: 9 } });
  await settle();
  expect(notifier.state.lots).toMatchObject({ kind: 'partiallyLoaded', itemCount: 9 });
  const filters = () => container.read(searchLotsProviderFilterProvider(undefined)).available!;
  const choices = () => filters().locations.map(({ value }) => value.label);
  expect(choices()).toEqual([]);
  // The labels follow the country map by themselves; no new search is needed.
  container.element(countries).set(new Map([[75, 'France']]));
  expect(choices()).toEqual(['France']);
  // Page 2 brings one lot and page 3 none. The second `loadMore` of each round comes while the
  // first is pending and must not ask again. The empty page ends the list at 3 lots, although 9
  // were announced.
  for (const lots of [[3], []]) {
    void notifier.loadMore();
    await settle();
    void notifier.loadMore();
    requests.at(-1)!.answer(lots, 9);
    await settle();
  }
  // Breakdowns are asked for with page 1 only, so the later answers must leave the offer as it is.
  expect(requests.map(({ page, facet }) => [page, facet])).toEqual([
    [1, true],
    [2, false],
    [3, false],
  ]);
  expect(ids()).toEqual([1, 2, 3]);
  expect(choices()).toEqual(['France']);
  expect(filters().totalResults).toBe(9);
  expect(notifier.state.lots.kind).toBe('fullyLoaded');
});

test('nothing is asked without a text; what was typed meanwhile becomes the search', async () => {
  const { notifier } = open();
  // The text and the field are both empty, so the selection stays equal and nothing is sent.
  await notifier.loadMore();
  expect(notifier.state.lots.kind).toBe('notLoaded');
  notifier.typeQuery('jug');
  void notifier.loadMore();
  await settle();
  expect(requests.map(({ q }) => q)).toEqual(['jug']);
  // Outside a category an empty field can't be submitted; it gets back the text that the lots
  // belong to.
  notifier.typeQuery('');
  notifier.updateQueryWithCurrentTyping();
  expect(notifier.state.currentTyping).toBe('jug');
});

test('a category is never left, and a sale has filters of its own', async () => {
  const category = open(searchLotsProvider(12));
  // The provider's argument doesn't lock the category by itself; without this call `cat` would be
  // undefined.
  category.notifier.lockSubcategory(12);
  void category.notifier.loadMore(true);
  await settle();
  expect(requests[0]).toMatchObject({ cat: [12], q: '' });
  // Category 12 lies below 5 and has 9 beneath it. Only the children of the locked category are
  // offered, and the entry "x" yields no choice.
  const cat = { 5: { hits: 3, categories: { 12: { hits: 2, categories: { 9: { hits: 1 }, x: {} } } } } };
  requests[0]!.answer([1], 1, { cat });
  await settle();
  const offered = container.read(searchLotsProviderFilterProvider(12)).available!.categories;
  expect(offered.map(({ value }) => value.id)).toEqual([9]);
  // The blank is trimmed to nothing, which in a locked category is a valid search for all its
  // lots.
  for (const text of ['gold', ' ']) {
    category.notifier.typeQuery(text);
    category.notifier.updateQueryWithCurrentTyping();
    await settle();
  }
  // `splice` also removes these two requests, so the sale's request below is at index 1.
  expect(requests.splice(1).map(({ q }) => q)).toEqual(['gold', '']);

  const sale = open(saleLotsListProvider(7));
  // A sale has neither text nor category here, so without the reset `loadMore` would send nothing.
  void sale.notifier.loadMore(true);
  await settle();
  expect(requests[1]).toMatchObject({ id: 7, triSearch: 'num' });
  expect(requests[1]).not.toHaveProperty('q');
});

test('suggestions come for a text of three letters once the user pauses, and only the newest count', async () => {
  const { notifier } = open();
  // No suggestions are asked for unless the field has the focus.
  notifier.setIsTyping(true);
  // "va" is too short to start the timer, and "vase" restarts the one that "vas" started, so only
  // "vase" is asked for after 300 ms.
  for (const text of ['va', 'vas', 'vase']) notifier.typeQuery(text);
  await vi.advanceTimersByTimeAsync(299);
  expect(suggestions).toHaveLength(0);
  await vi.advanceTimersByTimeAsync(1);
  notifier.typeQuery('vases');
  await vi.advanceTimersByTimeAsync(300);
  expect(suggestions.map(({ query }) => query)).toEqual(['vase', 'vases']);
  suggestions[1]!.answer(['new']);
  await settle();
  // By now the field holds "vases", so the answer for "vase" is dropped.
  suggestions[0]!.answer(['old']);
  await settle();
  expect(notifier.state.searchSuggestions?.query).toEqual(['new']);
  // "l" clears the suggestions at once, and "lam" doesn't bring the old ones back while its own
  // are awaited.
  for (const text of ['l', 'lam']) notifier.typeQuery(text);
  expect(notifier.state.searchSuggestions).toBeUndefined();
});
