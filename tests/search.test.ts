/*
 * Walks through the search: typing with suggestions, filters, opening and swiping lots, links,
 * categories, failures and alerts. Going back and reloading matter as much as going forward, so
 * the tests note a count, a title or a scroll position and compare it after the return. What the
 * server does is changed either by rules of the house or by routes in the browser, and the latter
 * are set before the app opens.
 */
import { expect, test } from 'vitest';
import { openApp } from './app';
import { layersAtRest, swipeToNext } from './swipe';

/**
 * The anchors keep out longer texts that merely contain a count, and the button "Show results",
 * which puts its number last.
 */
const results = /^\d+ Results$/;

test('from a search with a filter to a lot, and back to where the list was left', async () => {
  const { page, house } = await openApp();
  await page.getByRole('button', { name: 'Find an object' }).click();
  const field = page.getByRole('textbox', { name: 'Find an object' });
  // The focus may arrive after the field does, so a single look could come too early.
  await expect.poll(() => field.evaluate((input) => input === document.activeElement)).toBe(true);
  // The same suggestion twice makes duplicates part of the test: both must leave the list once the
  // text changes. It is also why the wait below takes the first match, as Playwright refuses to
  // wait for a locator that finds two elements.
  const twice = { query: ['Vasarely', 'Vasarely'] };
  house.rules.add({ match: 'GET /suggestion', query: { query: 'vas' }, patch: twice });
  await field.fill('vas');
  const suggested = page.getByRole('button', { name: 'Vasarely' });
  await suggested.first().waitFor();
  await field.fill('vase');
  await page.getByRole('button', { name: /^Vases$/ }).waitFor();
  await expect.poll(() => suggested.count()).toBe(0);
  await field.press('Enter');
  const count = page.getByText(results);
  // Reads the digits in front and ignores the rest: "48 Results" gives 48.
  const all = Number.parseInt((await count.textContent())!, 10);

  await page.getByRole('button', { name: 'Filter' }).click();
  await page.getByRole('button', { name: /^Location/ }).click();
  await page.getByRole('radio', { name: /^CITY-CENTRE/ }).click();
  const show = page.getByRole('button', { name: /^Show results/ });
  // The match is an array with one string, which Number turns into its number: "Show results (12)"
  // gives ["12"] and then 12. The count falls below the unfiltered one only when the new answer is
  // there, hence the poll.
  await expect.poll(async () => Number(/\d+/.exec((await show.textContent())!))).toBeLessThan(all);
  const fewer = Number(/\d+/.exec((await show.textContent())!));
  await show.click();
  await page.getByText(`${fewer} Results`, { exact: true }).waitFor();

  const scroller = page.getByRole('list').locator('xpath=..');
  // The filters' page takes all taps until it has gone.
  await page.getByRole('list').and(page.locator(':not([inert] *)')).waitFor();
  // A round number that is easy to recognise after the way back; the click further down lands on
  // whichever lot is drawn there.
  await scroller.evaluate((element) => element.scrollTo(0, 300));
  await layersAtRest(page);
  // Asks for the topmost element at the very point that is clicked next. Until a lot's button lies
  // there, after the jump in the list, the click would hit nothing.
  const isDrawn = () => page.evaluate(() => document.elementFromPoint(100, 400)?.closest('button') != null);
  await expect.poll(isDrawn).toBe(true);
  await page.mouse.click(100, 400);
  await expect.poll(() => page.url()).toMatch(/\/search\/lot\/\d+\?origin=search&selected=\d+&search=vase$/);
  await page.goBack();
  await expect.poll(() => page.url()).toMatch(/\/sales\/search\?search=vase$/);
  await expect.poll(() => scroller.evaluate((element) => element.scrollTop)).toBe(300);
  expect(await count.textContent()).toBe(`${fewer} Results`);
  expect(await field.inputValue()).toBe('vase');
});

test('a reload shows the lot that was swiped to, with the search below it', async () => {
  const { page } = await openApp({ path: '/sales/search?search=vase' });
  await page.getByRole('listitem').first().getByRole('button').first().click();
  await page.getByRole('button', { name: 'Understood' }).click();
  // Leaves out headings inside inert parts, so that one title remains even while other lots are in
  // the document.
  const title = page.getByRole('heading', { name: /^Lot \d/ }).and(page.locator(':not([inert] *)'));
  const first = await title.innerText();
  await swipeToNext(page);
  // Without this wait the title noted next could still be that of the first lot, and the reload
  // would be compared with the wrong one.
  await expect.poll(() => title.innerText()).not.toBe(first);
  const second = await title.innerText();
  await page.reload();
  await expect.poll(() => title.innerText()).toBe(second);
  // The app was opened at the search, so one step back from the lot must lead there, even after
  // the reload.
  await page.goBack();
  await page.getByText(results).waitFor();
});

test('a link brings its text along, and categories lie one above the other', async () => {
  const { page } = await openApp({ path: '/app-friendly/s?query=vase' });
  await page.getByText(results).waitFor();
  const field = page.getByRole('textbox', { name: 'Find an object' });
  expect(await field.inputValue()).toBe('vase');
  // Unlike a tap on "Find an object", a link must leave the focus alone.
  expect(await field.evaluate((input) => input === document.activeElement)).toBe(false);

  // With an empty field the categories take the place of the results.
  await field.fill('');
  await page.getByRole('button', { name: 'Jewellery and precious stones' }).click();
  await page.getByRole('heading', { name: 'Jewellery and precious stones' }).waitFor();
  await page.getByRole('button', { name: 'Rings', exact: true }).click();
  await page.getByRole('heading', { name: 'Rings' }).waitFor();
  await page.goBack();
  await page.getByRole('heading', { name: 'Jewellery and precious stones' }).waitFor();
  await page.goBack();
  await field.waitFor();
});

test('filters that leave nothing stay in sight and can be taken back one by one', async () => {
  const { page } = await openApp({ path: '/sales/search?search=vase' });
  await page.getByRole('button', { name: 'Filter' }).click();
  const location = page.getByRole('button', { name: /^Location/ });
  await location.click();
  const place = page.getByRole('radio', { name: /^CITY-CENTRE/ });
  await place.click();
  await page.getByRole('button', { name: /^Estimate/ }).click();
  // A minimum beyond the estimates of the lots found brings the count to 0.
  await page.getByRole('textbox', { name: 'Minimum estimate' }).fill('9999999');
  await page.getByRole('button', { name: 'Apply' }).click();
  await page.getByRole('button', { name: 'Show results (0)' }).waitFor();
  await location.click();
  // The name and the count stand in separate elements, and textContent joins them without a space.
  await expect.poll(() => place.textContent()).toBe('CITY-CENTRE0');
  // A second tap on the chosen place takes the choice back.
  await place.click();
  await page.goBack();
  await expect.poll(() => location.count()).toBe(0);
});

test('a search that fails can be tried again', async () => {
  // Read anew at each request, so the search stays down however often it is asked for, until the
  // test flips this.
  let isDown = true;
  const { page } = await openApp({
    path: '/sales/search?search=vase',
    async before(page) {
      await page.route('**/lot/search?*', (route) => (isDown ? route.abort() : route.continue()));
    },
  });
  const retry = page.getByRole('button', { name: 'Try again' });
  await retry.waitFor();
  isDown = false;
  await retry.click();
  await page.getByText(results).waitFor();
});

test('a search becomes an alert, once, also when that failed at first', async () => {
  const { page, house } = await openApp({
    account: 'buyer@example.test',
    path: '/sales/search?search=baluster',
    async before(page) {
      // The first request is aborted in the browser and never reaches the house. Two attempts
      // therefore leave one entry in its log, which the check below counts.
      await page.route('**/dozVesko/alert', (route) => route.abort(), { times: 1 });
    },
  });
  const create = page.getByRole('button', { name: 'Create an alert "baluster"' });
  await create.click();
  await page.getByRole('button', { name: 'Try again' }).click();
  await page.getByRole('dialog', { name: 'Alert created' }).waitFor();
  await page.getByRole('button', { name: 'Continue' }).click();
  // The offer must go once the alert exists, or the same search could be saved twice.
  await expect.poll(() => create.count()).toBe(0);
  expect(house.log.read({ match: 'POST /dozVesko/alert' })).toHaveLength(1);

  const field = page.getByRole('textbox', { name: 'Find an object' });
  await field.fill('lamp');
  await field.press('Enter');
  // Another text has no alert yet, so the offer returns.
  await page.getByRole('button', { name: 'Create an alert "lamp"' }).waitFor();
});
