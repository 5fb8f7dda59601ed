/*
 * Opens single lots in a browser and checks what can be done from there: swiping on, sharing,
 * following, reporting, opening a document, putting away an alert. The tests work from two ends:
 * they act on the page through its roles and texts, and read or change the house behind it
 * directly as objects. What the app does shows up later in both, so outcomes are polled or waited
 * for. Listeners for requests are in place before the step that sets them off.
 */
import { expect, test } from 'vitest';
import { openApp } from './app';
import { awayFrom } from './away-from';
import { swipeToNext } from './swipe';

test('from a tile a lot opens, the next one is a swipe away, and the list is where it was left', async () => {
  const { page, house } = await openApp({ account: 'buyer@example.test' });
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write']);
  // The collection itself is kept here, and isFollowed goes through it anew on each poll, so a
  // change made in place is seen.
  const { favorites } = house.people.byEmail('buyer@example.test')!;
  // Only list items with a button whose name starts with a digit count, and nth is zero-based, so
  // this is the tenth. A locator is looked up at each use: after the way back it finds the tile in
  // the new state of the list.
  const tile = page
    .getByRole('listitem')
    .filter({ has: page.getByRole('button', { name: /^\d/ }) })
    .nth(9);
  await tile.scrollIntoViewIfNeeded();
  await tile.getByRole('button').first().click();
  await page.getByRole('button', { name: 'Understood' }).click();
  const lotId = Number(new URL(page.url()).searchParams.get('selected'));
  const bar = page.getByRole('region', { name: 'On sale soon' });
  // Headings inside an inert element are left out, so that exactly one lot, the one in front,
  // answers to this locator.
  const title = page.getByRole('heading', { name: /^Lot \d/ }).and(page.locator(':not([inert] *)'));
  const first = await title.innerText();

  await swipeToNext(page);
  // Without this wait, the Share button could still belong to the first lot.
  await expect.poll(() => title.innerText()).not.toBe(first);
  await bar.getByRole('button', { name: 'Share' }).click();
  await page.getByText('Link copied').waitFor();
  const [, shared] = /\/app-friendly\/l\/(\d+)$/.exec(
    await page.evaluate(() => navigator.clipboard.readText()),
  )!;
  expect(Number(shared)).not.toBe(lotId);
  const isFollowed = () => [...favorites].some(({ id }) => id === Number(shared));
  // The lot may or may not be a favorite already, so the test asks for the opposite: false must
  // become true, true must become false.
  const before = isFollowed();
  await bar.getByRole('button', { name: 'Favorites' }).click();
  await expect.poll(isFollowed).toBe(!before);

  await page.goBack();
  await expect.poll(() => page.url()).toMatch(/\/sales$/);
  // The box is measured from the top of the viewport. A tile whose top is at 300 passes; one at
  // -50 or 2000 means that the list has moved.
  const { y } = (await tile.boundingBox())!;
  expect(y).toBeGreaterThan(0);
  expect(y).toBeLessThan(844);
});

test('a link to a lot of a category swipes through that category alone', async () => {
  const searches: URLSearchParams[] = [];
  await openApp({
    before: async (page) => {
      page.on('request', (request) => {
        const url = new URL(request.url());
        if (url.pathname.endsWith('/lot/search')) searches.push(url.searchParams);
      });
    },
    path: '/sales/category/lot/201005?origin=category&categoryId=350&selected=201005',
  });
  await expect.poll(() => searches.map((search) => search.get('cat'))).toContain('350');
  // This would hold for an empty list as well; the poll above makes sure that at least one search
  // was made.
  expect(searches.every((search) => search.get('cat') === '350')).toBe(true);
});

test('swiping on asks for more lots before the list ends', async () => {
  const pages: (string | null)[] = [];
  const { page } = await openApp({
    before: async (page) => {
      page.on('request', (request) => {
        const url = new URL(request.url());
        if (url.pathname.endsWith('/sale/601/lots')) pages.push(url.searchParams.get('page'));
      });
    },
    path: '/sales/details/601/lot/601015?origin=sale&selected=601015&shouldBack=true',
  });
  await page.getByRole('button', { name: 'Understood' }).click();
  const lot = (number: number) =>
    page.getByRole('heading', { name: `Lot ${number} - ` }).and(page.locator(':not([inert] *)'));
  await lot(15).waitFor();
  // Across the photo, too.
  await swipeToNext(page, 0.25);
  await lot(16).waitFor();
  // A look at this moment only: with lot 16 in front, the second page must not have been asked for
  // yet. Lot 17 then brings the request.
  expect(pages).not.toContain('2');
  await swipeToNext(page);
  await lot(17).waitFor();
  await expect.poll(() => pages).toContain('2');
});

test('a lot leads to its sale only while that lasts, also when the phone slept through it', async () => {
  const { page, house } = await openApp({
    path: '/sales/lot/103001',
    // Has to be installed before the app starts, so that its timers and dates follow the clock
    // that is set below.
    before: (page) => page.clock.install(),
  });
  const join = page.getByRole('button', { name: 'Join the sale' });
  // Counted from the real present, not from the last sleep: 25 and then 50 put the page 50 hours
  // ahead, not 75.
  const sleepFor = (hours: number) =>
    awayFrom(page, () => page.clock.setSystemTime(Date.now() + hours * 3_600_000));
  await page.getByRole('button', { name: 'Register' }).waitFor();
  await sleepFor(25);
  await join.waitFor();
  house.live.get(103)!.room.setStatus('CLOSED');
  await sleepFor(50);
  await join.waitFor({ state: 'detached' });
});

test('a signed-in buyer reports a lot with a reason', async () => {
  const { page } = await openApp({ account: 'buyer@example.test', path: '/sales/lot/103021' });
  await page.getByRole('button', { name: 'Understood' }).click();
  await page.getByRole('button', { name: 'Report this lot' }).click();
  const sheet = page.getByRole('dialog', { name: 'Report this lot' });
  const send = sheet.getByRole('button', { name: 'Report this lot' });
  expect(await send.isDisabled()).toBe(true);
  await sheet.getByRole('combobox').selectOption({ label: 'Offensive object' });
  // Looked up after the first choice, so the last box is the one that offers the finer reasons.
  await sheet.getByRole('combobox').last().selectOption({ label: 'Pornography' });
  const request = page.waitForRequest('**/lot/report');
  await send.click();
  expect((await request).postDataJSON()).toEqual({ lotId: 103021, reason: 'SEXUAL' });
  await page.getByText('Thank you for your report').waitFor();
  await sheet.waitFor({ state: 'detached' });
});

test('a document from the app’s own address is saved, where it can’t run as the app', async () => {
  const { page, house } = await openApp();
  const lot = house.sales.allLots.find(({ documents }) => documents)!;
  lot.documents = [{ title: 'Condition report', path: 'reports/page.html' }];
  await page.goto(`/sales/lot/${lot.id}`);
  await page.getByRole('button', { name: 'Understood' }).click();
  const download = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Condition report' }).click();
  expect((await download).suggestedFilename()).toBe('page.html');
  // A single page in the context shows that the document opened no tab of its own.
  expect(page.context().pages()).toHaveLength(1);
});

test('the only lot that an alert has found is put away, and its page closes', async () => {
  const { page, house } = await openApp({ account: 'buyer@example.test', path: '/favorites' });
  const alert = house.people.byEmail('buyer@example.test')!.alerts.find(({ hits }) => hits.length === 1)!;
  const { id } = alert.hits[0]!;
  const query = `origin=singleHitAlert&selected=${id}&query=${alert.query}`;
  await page.goto(`/favorites/alert/${alert.id}/lot/${id}?${query}`);
  await page.getByRole('button', { name: 'Understood' }).click();
  await page.getByRole('heading', { name: alert.query, level: 1 }).waitFor();
  await page.getByRole('button', { name: 'Remove from alerts' }).click();
  await page.getByRole('button', { name: 'Confirm' }).click();
  await expect.poll(() => alert.hits.length).toBe(0);
  await expect.poll(() => page.url()).toMatch(/\/favorites$/);
});
