/*
 * Opens addresses and pages on a Navigator without a browser and checks the resulting stack of
 * live layers. The first group covers how an address becomes pages with parameters and how the
 * stack becomes an address again. The second covers what is laid over a location, such as sheets
 * and pushed pages, with their results and when they close.
 */
import { describe, expect, test } from 'vitest';
import { Navigator } from './navigator';

const pagesOf = (navigator: Navigator) => navigator.live.map((layer) => [layer.page, layer.params]);

describe('locations', () => {
  test('are stacks of live pages, each with its own parameters', async () => {
    const navigator = new Navigator();
    // Parameters add up along the path, and the nearest value wins: lotId is 12 for the sale and
    // 30 for the last page, which still has saleId 7.
    await navigator.open('/sales/lot/12/sales/7/lot/30');
    expect(pagesOf(navigator)).toEqual([
      ['SalesLayout', {}],
      ['LotDetailsLayout', { lotId: '12' }],
      ['SaleDetailsPage', { lotId: '12', saleId: '7' }],
      ['LotDetailsLayout', { lotId: '30', saleId: '7' }],
    ]);
    const [home, lot] = navigator.live;
    await navigator.open('/sales/lot/12?origin=recommended&selected=3');
    expect(navigator.live).toHaveLength(2);
    // Layers that the new address shares stay open. The lot keeps its id although its query
    // changes, and the id is what followHistory compares with its entries.
    expect(navigator.live[0]).toBe(home);
    expect(navigator.live[1]!.id).toBe(lot!.id);
    expect(navigator.url).toBe('/sales/lot/12?origin=recommended&selected=3');
  });

  // The language part may be left out. Encoded values stay whole: %2F remains inside the lot's id,
  // and vase&a=b goes on as one search text. An empty query is dropped.
  test.each([
    ['/', '/sales'],
    ['/app-friendly', '/sales'],
    ['/app-friendly/xx/recommended', '/sales'],
    ['/app-friendly/fr/l/123', '/sales/lot/123'],
    ['/app-friendly/l/12%2F..', '/sales/lot/12%2F..'],
    ['/app-friendly/en/v/88', '/sales/details/88'],
    ['/app-friendly/s?query=vase%26a=b', '/sales/search?search=vase%26a%3Db'],
    ['/app-friendly/s?query=', '/sales/search'],
    ['/app-friendly/de/account/alerts', '/favorites?defaultTab=2'],
    ['/profile/address/editDeliv', '/sales'],
    ['/cheat-code/theme', '/sales'],
  ])('%s leads to %s', async (from, to) => {
    const navigator = new Navigator();
    await navigator.open(from);
    expect(navigator.url).toBe(to);
  });

  // The address is kept decoded in userEmail and taken out of url, even where the visit ends at
  // /sales.
  test.each([
    ['/favorites?userEmail=a%40b.fr&elsewhere=1', '/favorites'],
    ['/app-friendly/l/123?userEmail=a%40b.fr', '/sales/lot/123'],
    ['/profile/address?userEmail=a%40b.fr', '/sales'],
  ])('%s tells who may sign in there, but not whoever is shown the page', async (from, to) => {
    const navigator = new Navigator();
    await navigator.open(from);
    expect([navigator.url, navigator.userEmail]).toEqual([to, 'a@b.fr']);
  });

  // What cannot be parsed ends on the same page instead of throwing: read as a URL, //a:b/ has a
  // port that is no number, and %ff is not valid UTF-8.
  test.each(['/app-friendly/fr/nothing', '//a:b/', '/sales/lot/%ff'])('%s leads nowhere', async (path) => {
    const navigator = new Navigator();
    await navigator.open(path);
    expect(navigator.top?.page).toBe('UnknownPathPage');
  });

  test.each([
    ['/sales/details/42', false],
    ['/sales/details/42/lot/7', true],
    ['/sales/planning/sales/42', true],
    ['/favorites/sales/42', true],
  ])('%s is without the tab bar: %s', async (path, hidesTabBar) => {
    const navigator = new Navigator();
    await navigator.open(path);
    void navigator.push('filters');
    const [page, filters] = navigator.live.slice(-2);
    expect(page!.frame?.hidesTabBar ?? false).toBe(hidesTabBar);
    // A pushed page without an address takes over the frame of the page below it, the very same
    // object.
    expect(filters!.frame).toBe(page!.frame);
  });

  test('guarded pages wait for the stored session', async () => {
    // The answer comes as a promise, and open waits for it; without isSignedIn the same address
    // ends at /sales.
    const navigator = new Navigator({ isSignedIn: async () => true });
    await navigator.open('/profile/address/editDeliv');
    expect(navigator.top?.page).toBe('DeliveryAddressFormPage');
  });

  test('a page opens over the current one where the table has it there, else at its own place', async () => {
    const navigator = new Navigator();
    await navigator.open('/favorites');
    // Takes functions, not promises, as each page must start from where the one before it ended.
    const steps = async (...pages: (() => Promise<void>)[]) => {
      const urls: string[] = [];
      for (const go of pages) {
        await go();
        urls.push(navigator.url);
      }
      return urls;
    };
    // The alert's lot and its sale go on above favorites; the exhibition has no place there and
    // opens under planning.
    expect(
      await steps(
        () => navigator.goTo('LotDetailsLayout', { lotId: 1, alertId: 4, origin: 'singleHitAlert' }),
        () => navigator.goTo('SaleDetailsPage', { saleId: 2, lotId: 1 }),
        () => navigator.goTo('ExhibitionLayout', { saleId: 7 }),
        () => navigator.goTo('SalesLayout'),
        () => navigator.goTo('SaleDetailsPage', { saleId: 7 }),
      ),
    ).toEqual([
      '/favorites/alert/4/lot/1?origin=singleHitAlert',
      '/favorites/alert/4/lot/1/sales/2?lotId=1',
      '/sales/planning/exhibition/7',
      '/sales',
      '/sales/details/7',
    ]);
  });

  test('the address keeps what a covered page needs after a reload, and follows what a page shows', async () => {
    const navigator = new Navigator();
    await navigator.open('/sales/search?search=vase&elsewhere=1');
    await navigator.goTo('LotDetailsLayout', { lotId: 5, origin: 'search', selected: 5 });
    navigator.update(navigator.top!.id, 'LotDetailsLayout', { selected: 6 });
    // The top page's values come first, then what the covered search needs; after a reload each
    // page takes back only its own.
    expect(navigator.url).toBe('/sales/search/lot/5?origin=search&selected=6&search=vase');
    const reloaded = new Navigator();
    await reloaded.open(navigator.url);
    expect(reloaded.live.map(({ query }) => query.toString())).toEqual([
      '',
      'search=vase',
      'origin=search&selected=6',
    ]);
  });
});

describe('layers', () => {
  test('a page opened from a sheet lies above it; closing gives each result once', async () => {
    const navigator = new Navigator();
    await navigator.open('/sales/lot/5');
    const sheet = navigator.show<string>('sheet');
    await navigator.goTo('SaleDetailsPage', { saleId: 9 });
    expect(navigator.live.map((layer) => layer.kind)).toEqual(['page', 'page', 'overlay', 'page']);
    expect(navigator.pop()).toBe(true);
    // The sheet was still open under the page; the second close finds it gone and changes nothing.
    navigator.close(sheet.id, 'done');
    navigator.close(sheet.id, 'again');
    await expect(sheet.result).resolves.toBe('done');
    expect(navigator.live).toHaveLength(2);
  });

  test('a page laid over another location goes on above it', async () => {
    const navigator = new Navigator();
    await navigator.open('/favorites');
    void navigator.pushWith('SalesPlanningLayout');
    await expect.poll(() => navigator.live).toHaveLength(2);
    // This address goes on from the top layer's /sales/planning, so favorites stays below. The
    // later /sales does not, and replaces the whole stack.
    await navigator.open('/sales/planning/sales/7/lot/30');
    expect(navigator.live.map((layer) => layer.path)).toEqual([
      '/favorites',
      '/sales/planning',
      '/sales/planning/sales/7',
      '/sales/planning/sales/7/lot/30',
    ]);
    await navigator.open('/sales');
    expect(navigator.live.map((layer) => layer.path)).toEqual(['/sales']);
  });

  test('going elsewhere closes what lay over the old location', async () => {
    const navigator = new Navigator();
    await navigator.open('/sales/search');
    const pushed = navigator.push('filters');
    await navigator.open('/favorites');
    await expect(pushed).resolves.toBeUndefined();
    expect(pagesOf(navigator)).toEqual([['FollowedLotsPage', {}]]);
    // The last layer is not popped, and the false is what ends the popping loops in followHistory.
    expect(navigator.pop()).toBe(false);
  });
});
