/*
 * Checks the way between pages: what Back leads to, who is sent home, and what happens when the
 * code of a page can't be fetched. Addresses are polled, since the app changes them after the step
 * that causes it. The offline tests depend on holdPictures, which is set before the app opens and
 * keeps other code from being fetched ahead of the tap.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { openApp } from './app';

test('Back leads from a linked lot to its sale, its lot and home', async () => {
  const { page } = await openApp({ path: '/sales/lot/12/sales/7/lot/30' });
  // Counted from zero, so this waits for four layers: home and the three pages of the path.
  // Attached is enough, as the covered ones need not be visible.
  await page.locator('[data-layer]').nth(3).waitFor({ state: 'attached' });
  for (const path of ['/sales/lot/12/sales/7', '/sales/lot/12', '/sales']) {
    await page.evaluate(() => history.back());
    await expect.poll(() => new URL(page.url()).pathname).toBe(path);
  }
});

test('an unknown address leads home, in the language of the device', async () => {
  const { page } = await openApp({ path: '/app-friendly/fr/nothing', locale: 'fr-CA' });
  // Playwright refuses to click when several elements match, so this also demands that the page
  // has a single button.
  await page.getByRole('button').click();
  await expect.poll(() => new URL(page.url()).pathname).toBe('/sales');
  expect(await page.evaluate(() => document.documentElement.lang)).toBe('fr');
});

test('a reload leaves a signed-in user on the profile; guests are led home', async () => {
  const account = 'buyer@example.test';
  const { page } = await openApp({ path: '/profile/address/editDeliv', account });
  // The session has to outlive the reload, and the page must not take the user for a guest before
  // it is restored.
  await page.reload();
  await page.locator('[data-layer]').nth(2).waitFor({ state: 'attached' });
  expect(new URL(page.url()).pathname).toBe('/profile/address/editDeliv');
  const guest = await openApp({ path: '/profile/address/editDeliv' });
  await expect.poll(() => new URL(guest.page.url()).pathname).toBe('/sales');
});

test('the terms of use can be read', async () => {
  const { page } = await openApp({ path: '/profile/cgu', account: 'buyer@example.test' });
  await page.locator('canvas').first().waitFor();
});

/** The code of other pages is fetched only once the pictures are there. */
const holdPictures = async (page: Page) => void (await page.route('**/d/image/**', () => {}));

test('a page that cannot be fetched leads back, and is there with the network', async () => {
  // The handler of holdPictures neither answers nor aborts, so the pictures stay pending and the
  // code for the calendar isn't there when the network goes.
  const { page, errors } = await openApp({ path: '/sales', before: holdPictures });
  const calendar = page.getByRole('button', { name: 'Calendar' });
  await page.getByRole('listitem').first().waitFor();
  await page.context().setOffline(true);
  await calendar.click();
  const retry = page.getByRole('button', { name: 'Try again' });
  await retry.click();
  await page.getByText('not connected to the internet').waitFor();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect.poll(() => new URL(page.url()).pathname).toBe('/sales');
  // The failed page must be gone before the second try, or the wait for the button below would be
  // met by the old one.
  await retry.waitFor({ state: 'detached' });
  await calendar.click();
  await retry.waitFor();
  await page.context().setOffline(false);
  await retry.click();
  await page.getByRole('tab').first().waitFor();
  // The failed fetches were provoked here, so whatever they left in the list is dropped.
  errors.length = 0;
});

test('code that a tap needs and that does not arrive is blamed on the network only when there is none', async () => {
  const { page } = await openApp({ path: '/sales', before: holdPictures });
  const retry = page.getByRole('button', { name: 'Try again' });
  await page.getByRole('listitem').first().waitFor();
  await page.context().setOffline(true);
  await page.getByRole('button', { name: 'Account information' }).click();
  await page.getByText('An error has occured').waitFor();
  await retry.click();
  await page.getByText('not connected to the internet').waitFor();
  await page.context().setOffline(false);
  // Repeats what the first tap wanted: the dialog opens without another tap on the button.
  await retry.click();
  await page.getByRole('dialog').waitFor();
});

test('the first tap on a sale, the calendar or a heart waits for no code', async () => {
  const { page } = await openApp({ path: '/sales' });
  const pieces = ['sales-planning-layout', 'sale-details-page', 'sign-in-layout', 'registration-dialog'];
  // The entries are named by address, so a piece counts as fetched when some address contains its
  // name. All four must be there before the next step.
  await page.waitForFunction((pieces) => {
    const loaded = performance.getEntriesByType('resource').map(({ name }) => name);
    return pieces.every((piece) => loaded.some((name) => name.includes(piece)));
  }, pieces);
  // From here on no asset arrives, so the taps below work only with code that is already loaded.
  await page.route('**/assets/**', (route) => route.abort());
  await page.getByRole('button', { name: 'Favorites' }).first().click();
  await page.getByRole('textbox', { name: 'Email' }).waitFor();
  await page.getByRole('button', { name: 'Close' }).last().click();
  await page.getByRole('button', { name: 'Calendar' }).click();
  await page.getByRole('button', { name: 'WIDE CHOICE ONLINE' }).click();
  await page.getByRole('tab', { name: 'Lots (60)' }).waitFor();
});
