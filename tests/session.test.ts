/*
 * Checks where the app leads from a link into the profile: to the page itself with a session, home
 * without one, and to signing in when the house refuses to renew it. Each test opens a fresh app
 * and waits until it has settled.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { openApp } from './app';

/** Where the app has settled; the address alone says nothing before it has looked at it. */
const place = (page: Page) => expect.poll(() => page.evaluate(() => history.state && location.pathname));

test('a page for members opens from a link when the device holds a session', async () => {
  const { page } = await openApp({ path: '/profile', account: 'buyer@example.test' });
  await place(page).toBe('/profile');
});

test('it leads home when nobody is signed in', async () => {
  const { page } = await openApp({ path: '/profile' });
  await place(page).toBe('/sales');
});

test('an address of the profile invites to sign in again when the house has ended the session', async () => {
  const refusal = { status: 401, json: { messageCode: 'refresh.error.revoked.token' } };
  const { page } = await openApp({
    path: '/profile/address/editMain',
    account: 'buyer@example.test',
    // Only the refresh is refused; the device still holds its session, which sets this apart from
    // nobody being signed in.
    before: async (opened) => void (await opened.route('**/tyrn/refresh', (route) => route.fulfill(refusal))),
  });
  await page.getByRole('button', { name: 'Sign in' }).waitFor();
});
