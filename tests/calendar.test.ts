/*
 * Walks through the sale calendar in a real browser, against a house whose sales and failures the
 * tests set themselves. The tests wait with `expect.poll` on the level 3 headings, which show what
 * list is on the page. Places are measured before and after a change, to tell whether the list
 * kept its position or began again at the top.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { openApp } from './app';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });
const tab = (page: Page, name: string) => page.getByRole('tab', { name });
/**
 * A snapshot that does not wait, hence the polling wherever a list may still be on its way.
 */
const titles = (page: Page) => page.getByRole('heading', { level: 3 }).allTextContents();

test('from the calendar through a filter to a sale, and back to where the list was', async () => {
  const { page } = await openApp({ path: '/sales/planning' });
  await expect.poll(() => titles(page)).toContain('ALWAYS OPEN');
  await tab(page, 'Hotel Brisel').click();
  await expect.poll(() => titles(page)).not.toContain('ALWAYS OPEN');
  await tab(page, 'All').click();

  await button(page, 'Filter').click();
  // Anchored at the start alone, so the button is found whatever follows these words in its name.
  await button(page, /^Auction Houses/).click();
  await page.getByText('Verlant & Associés').last().click();
  await button(page, 'Show results (5)').click();
  await expect.poll(() => titles(page)).toHaveLength(5);

  const sale = button(page, 'ASIAN ART');
  // Waits until the list has come to rest.
  await sale.click({ trial: true });
  // Measured in the viewport, so the same box after the return means the same scroll position as
  // well as the same sale.
  const place = await sale.boundingBox();
  await sale.click();
  await expect.poll(() => page.url()).toMatch(/\/sales\/planning\/sales\/105\?forceLive=false$/);
  await page.goBack();
  await expect.poll(() => sale.boundingBox()).toEqual(place);

  await button(page, 'Reset: Verlant & Associés').click();
  await expect.poll(() => titles(page)).toContain('ALWAYS OPEN');
});

test('a link leads a buyer to the own registrations', async () => {
  const { page, house } = await openApp({ account: 'buyer@example.test', path: '/sales/planning?myReg=1' });
  await expect.poll(() => titles(page)).toContain('SCULPTURES OF THE 20TH CENTURY');
  expect(await tab(page, 'My registrations').getAttribute('aria-selected')).toBe('true');
  // Fails a single request, so the list breaks on the change of tab and the retry succeeds. Set
  // before the first list had come, the rule would have been used up by that one.
  house.rules.add({ match: 'GET /dozVesko/upcoming-sales', status: 500, times: 1 });
  await tab(page, 'All').click();
  await button(page, 'Try again').click();
  await expect.poll(() => titles(page)).toContain('ALWAYS OPEN');
});

test('the calendar goes on to its last sale, however fast one scrolls; another list begins at its first', async () => {
  const { page, house } = await openApp();
  const sale = house.sales.get(105);
  // Thirty copies that differ from sale 105 in id and title. With the 5 that the filter gave in
  // the first test they make the 35 on the button below.
  for (let id = 901; id <= 930; id++) house.sales.add({ ...sale, id, title: [`Sale ${id}`] });
  await page.goto('/sales/planning');
  await expect
    .poll(async () => {
      // Each round brings the last heading so far into view, which makes the list go on, until the
      // thirtieth copy turns up.
      await page.getByRole('heading', { level: 3 }).last().scrollIntoViewIfNeeded();
      return titles(page);
    })
    .toContain('SALE 930');

  await button(page, 'Filter').click();
  await button(page, /^Auction Houses/).click();
  await page.getByText('Verlant & Associés').last().click();
  await button(page, 'Show results (35)').click();
  await button(page, 'Reset: Verlant & Associés').waitFor();
  await expect.poll(() => titles(page)).toContain('ASIAN ART');
  const scroller = page.getByRole('tablist').locator('xpath=..');
  const place = () => scroller.evaluate((element) => element.scrollTop);
  expect(await place()).toBe(0);

  // Away from the top first, or the 0 at the end would prove nothing.
  await scroller.evaluate((element) => element.scrollTo(0, 1000));
  await page.evaluate(() => {
    // `languages` can't be assigned to, so an own property hides the getter. The browser sends no
    // event for that, which is why it is dispatched by hand.
    Object.defineProperty(navigator, 'languages', { value: ['de'] });
    window.dispatchEvent(new Event('languagechange'));
  });
  await expect.poll(() => titles(page)).toContain('ASIATISCHE KUNST');
  expect(await place()).toBe(0);
});
