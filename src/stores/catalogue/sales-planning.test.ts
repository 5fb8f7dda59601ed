/*
 * Runs the sales planning against a simulated house whose rules can delay, fail or patch an
 * answer, with a buyer signed in anew for each test. The tests look both at what the notifier
 * shows and at what the house's log says was asked for. Their main concerns are answers that come
 * too late, paging without gaps or doubles, and sales that must not outlast their selection or
 * user.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { authProvider } from '#backend/session';
import { errorMonitoringServiceProvider } from '#services/monitoring';
import { itemsOf } from '#state/paginated';
import type { Container } from '#state/provider';
import { register } from '../../../house/auctions/registrations';
import type { House } from '../../../house/house';
import { startApp } from '../../../tests/start-app';
import { countryListFutureProvider } from './countries';
import {
  CategoryFilter,
  DateRangeFilter,
  emptySelection,
  LocationFilter,
  OperatorFilter,
} from './lot-filters';
import {
  type SalesPlanningNotifier,
  salesPlanningFilterProvider,
  salesPlanningProvider,
  selectedSalePages,
} from './sales-planning';

let house: House;
let app: Container;
/**
 * Not set by beforeEach: each test fetches it once its rules stand, as the first request goes out
 * by itself. pages and ids can't be used earlier.
 */
let planning: SalesPlanningNotifier;

beforeEach(async () => {
  ({ app, house } = await startApp('buyer@example.test'));
});

const upcoming = 'GET /dozVesko/upcoming-sales';
/**
 * Read afresh on each call, so that polling sees later states.
 */
const pages = () => selectedSalePages(planning.state);
const ids = () => itemsOf(pages()).map(({ id }) => id);
const asked = (match: string) =>
  house.log.read({ match }).map((entry) => new URLSearchParams('query' in entry ? entry.query : ''));
const open = async () => {
  planning = app.read(salesPlanningProvider.notifier);
  // Matches partiallyLoaded and fullyLoaded as well as both kinds of failure, so a test may open a
  // list that is meant to fail.
  await expect.poll(() => pages().kind).toMatch(/lyLoaded|Failed/);
};

test('what is selected decides what is asked for, and an older answer never replaces a newer one', async () => {
  // Holds back only the first answer, so that the selection below overtakes it.
  house.rules.add({ match: upcoming, delay: 200, times: 1 });
  planning = app.read(salesPlanningProvider.notifier);
  await expect.poll(() => asked('upcoming')).toHaveLength(1);
  const selection = {
    ...emptySelection,
    categories: [new CategoryFilter(1, 'Jewellery', 3)],
    location: new LocationFilter(-1, 'HÔTEL BRISEL', 3),
    operator: new OperatorFilter(12, 'Maison Morvan', 2),
    date: new DateRangeFilter(1, 9_999_999_999, 5),
  };
  planning.selectFilters(selection);
  // Differs in the number of hits alone, which filters don't compare, so it must not cause a third
  // request.
  planning.selectFilters({ ...selection, categories: [new CategoryFilter(1, 'Jewellery', 9)] });
  await expect.poll(() => asked('upcoming')).toHaveLength(2);
  expect(Object.fromEntries(asked('upcoming')[1]!)).toMatchObject({
    cat: '1',
    auctioneer: '12',
    country: '-1',
    dateRange: '1-9999999999',
    facet: 'true',
    page: '1',
  });
  await expect.poll(() => pages().kind).toBe('fullyLoaded');
  const found = ids();
  // Longer than the delay of 200 ms: by now the older answer has come and would show if it were
  // let in.
  await new Promise((resolve) => setTimeout(resolve, 300));
  expect(ids()).toEqual(found);

  planning.selectFilters({ ...emptySelection, location: new LocationFilter(75, 'France', 3) });
  await expect.poll(() => asked('upcoming')).toHaveLength(3);
  await planning.selectTab('onSite');
  // This tab asks for the house's own place, -1, although France is selected.
  expect(asked('upcoming').at(-1)!.getAll('country')).toEqual(['-1']);
  // Neither the same tab nor an equal copy of the filters asks again: the four requests are the
  // first, the two selections and the tab.
  await planning.selectTab('onSite');
  planning.selectFilters({ ...planning.state.filters.selected });
  expect(asked('upcoming')).toHaveLength(4);

  house.rules.add({ match: upcoming, status: 500, times: 1 });
  planning.selectFilters(emptySelection);
  await expect.poll(() => pages().kind).toBe('initialLoadingFailed');
});

test('further pages and late country names leave the choices in place', async () => {
  // Promises more sales than the house has, so that a second page is asked for.
  house.rules.add({ match: upcoming, patch: { numFound: 99 } });
  await open();
  const choices = () => app.read(salesPlanningFilterProvider).available!;
  await app.read(countryListFutureProvider.future);
  await expect.poll(() => choices().locations.map(({ value }) => value.label)).toContain('France');
  // Taken after the country names have come, since their arrival builds new choices.
  const before = choices();
  const first = ids();
  expect(before.categories.length).toBeGreaterThan(0);
  await planning.loadSales();
  expect(asked('upcoming').map((query) => [query.get('page'), query.get('facet')])).toEqual([
    ['1', 'true'],
    ['2', 'false'],
  ]);
  // The very same object: a page without facets must not even cause the choices to be built again.
  expect(choices()).toBe(before);
  expect(ids()).toEqual(first);
  // The second page brought nothing new, which ends the list although 99 sales were announced.
  expect(pages().kind).toBe('fullyLoaded');

  house.rules.set([]);
  planning.selectFilters({ ...emptySelection, date: new DateRangeFilter(1, 2, 1) });
  await expect.poll(() => pages().kind).toBe('fullyLoaded');
  // No sale falls between seconds 1 and 2, so the total is 0, but the choices stay for picking
  // something else.
  expect(choices()).toEqual({ ...before, totalResults: 0 });
});

test('the list goes on to its last sale, with each sale once', async () => {
  const sale = house.sales.get(105);
  const added = Array.from({ length: 22 }, (_, index) => 901 + index);
  for (const id of added) house.sales.add({ ...sale, id });
  // Of a kind that can't be shown, it ends the first page and begins the second.
  house.sales.add({ ...house.sales.get(502), id: 903, date: sale.date });
  await open();
  // A failure would end this loop too, hence the check of the kind after it.
  while (pages().kind === 'partiallyLoaded') await planning.loadSales();
  expect(pages().kind).toBe('fullyLoaded');
  expect(ids().filter((id) => id > 900)).toEqual(added.filter((id) => id !== 903));
  expect(ids().at(-1)).toBe(108);
  const all = ids();
  expect(new Set(all).size).toBe(all.length);
  const seen = new Set<number>();
  // Notes each length that listeners get to see. One single value means that the list never
  // shrinks while all its pages are read again.
  planning.addListener(() => seen.add(ids().length));
  await planning.reload();
  expect([ids(), [...seen]]).toEqual([all, [all.length]]);

  // Whoever comes back finds the filters with the first page.
  await planning.selectTab('mySubscriptions');
  house.rules.add({ match: upcoming, query: { page: '2' }, hang: true });
  // Not awaited, as the second page never comes. The offer must therefore stem from the first page
  // alone.
  void planning.selectTab('all');
  await expect.poll(() => planning.state.filters.offer).toBeDefined();
});

test('registered sales are shown from today on; a faulty one is left out, a failed list says so', async () => {
  // Keeps the reports from going out and shows later that the faulty sale was reported.
  const report = vi
    .spyOn(app.read(errorMonitoringServiceProvider), 'captureException')
    .mockResolvedValue(undefined);
  await open();
  house.rules.add({ match: 'GET /dozVesko/registrations', status: 500, times: 1 });
  await planning.selectTab('mySubscriptions');
  expect(pages()).toMatchObject({ kind: 'initialLoadingFailed' });

  // Midnight where the test runs, in seconds. Sale 1 is a minute too early, sale 2 just counts as
  // today and sale 3 has no date, which makes it the faulty one.
  const today = new Date().setHours(0, 0, 0, 0) / 1000;
  const card = { status: 'CREATED', type: 'LIVE' };
  const sales = [
    { ...card, saleId: 1, date: today - 60 },
    { ...card, saleId: 2, date: today },
    { ...card, saleId: 3 },
  ];
  const cards = { match: 'GET /dozVesko/sale-cards', patch: { sales } };
  house.rules.set([cards]);
  await planning.reload();
  // The first rule fails once and the second serves the attempt after it. As a list was already
  // there, this is a failure to load more, not an initial one.
  house.rules.set([{ ...cards, status: 500, times: 1 }, cards]);
  await planning.reload();
  expect(pages().kind).toBe('loadingMoreFailed');
  // As whoever scrolls on does.
  await planning.loadSales();
  expect(ids()).toEqual([2]);
  expect(asked('sale-cards').at(-1)!.getAll('saleIds').length).toBeGreaterThan(0);
  expect(report).toHaveBeenCalled();
  // Registered sales come without anything to filter by.
  expect(planning.state.filters.offer).toBeUndefined();

  // The next user must not see them, not even when nothing can be loaded.
  house.rules.set([{ match: 'GET /dozVesko/sale-cards', status: 500 }]);
  await app.read(authProvider.notifier).signOut();
  await expect.poll(() => pages().kind).toMatch(/Failed/);
  expect(ids()).toEqual([]);
});

test('no tab ever shows the sales of another selection or another user', async () => {
  await open();
  // Both answers come when their tab is no longer the selected one, and too late.
  const slow = { delay: 200, times: 1 };
  house.rules.set([
    { match: upcoming, ...slow },
    { match: 'GET /dozVesko/sale-cards', ...slow },
  ]);
  // Started but not awaited, so both answers are still under way when the next tab is selected.
  const late = [planning.reload(), planning.selectTab('mySubscriptions')];
  await planning.selectTab('onSite');
  planning.selectFilters({ ...emptySelection, operator: new OperatorFilter(12, 'Maison Morvan', 2) });
  await app.read(authProvider.notifier).signOut();
  await Promise.all(late);
  house.rules.set([{ match: 'GET', delay: 100 }]);
  for (const tab of ['all', 'mySubscriptions'] as const) {
    void planning.selectTab(tab);
    // Checked before the delayed answers can arrive, so anything seen here would be left over from
    // before.
    expect(ids()).toEqual([]);
  }
});

test('hundreds of registrations are asked for by the hundred, and stand by date', async () => {
  const buyer = house.people.byEmail('buyer@example.test')!;
  const sale = house.sales.get(105);
  for (let id = 901; id <= 1500; id++) {
    // 7 and 600 share no factor, so the 600 sales get 600 different dates that don't follow their
    // ids: 901 is 307 seconds later than the original, 902 is 314.
    house.sales.add({ ...sale, id, date: sale.date + ((id * 7) % 600) });
    register(house, buyer, house.sales.get(id));
  }
  await open();
  await planning.selectTab('mySubscriptions');
  expect(ids().filter((id) => id > 900)).toHaveLength(600);
  const dates = itemsOf(pages()).map(({ date }) => date);
  expect(dates).toEqual(dates.toSorted((a, b) => a - b));
  const lengths = asked('sale-cards').map((query) => query.getAll('saleIds').length);
  // No request carries more than 400 ids, so the 600 registrations need at least two, and the
  // order by date has to hold across their answers.
  expect(Math.max(...lengths)).toBe(400);
});

test('an answer without sales is a failure', async () => {
  // The request itself succeeds; the missing list must not pass for an empty one.
  house.rules.add({ match: upcoming, body: '{}' });
  await open();
  expect(pages()).toEqual({ kind: 'initialLoadingFailed', error: 'SalesPlanningErrorReason.noData' });
});

test('a room without a number costs only itself', async () => {
  await open();
  // Foyer holds no number and is left out, while 5-6 counts as one. It stands before 10 by number;
  // as text it would come after.
  house.rules.add({ match: 'GET /expos/rooms', body: '{"rooms":{"7":"10","8":"Foyer","9":"5-6"}}' });
  await planning.getCurrentExposWithV360();
  expect([...planning.state.exposSaleIdsByRoom]).toEqual([
    ['9', '5-6'],
    ['7', '10'],
  ]);
});
