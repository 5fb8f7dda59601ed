/*
 * Takes a buyer through the profile pages where something goes wrong on the way: a wrong password,
 * an answer that gets lost, a missing number, a piece of code that does not load. The rules given
 * to the house and the routes laid over the page cause the trouble, and the tests then expect the
 * same form to be completed.
 */
import { expect, test } from 'vitest';
import { openApp } from './app';

test('a buyer changes the password and asks for the deletion of the account', async () => {
  const { page, house } = await openApp({ account: 'buyer@example.test', path: '/profile' });
  // The house may leave the account's number out of the record.
  house.rules.add({ match: 'GET /dozVesko/users', patch: { userId: null } });
  const open = (name: string) => page.getByRole('button', { name }).click();
  await open('ACCOUNT INFORMATION');
  await open('PASSWORD');
  // Not the account's password, so the first try is refused below; 'Marteau-27!' is the right one.
  await page.getByLabel('Current password').fill('Marteau-26!');
  await page.getByLabel('New password', { exact: true }).fill('Enclume-28!');
  const change = page.getByRole('button', { name: 'Change the password' });
  // The button stays off while the new password has not been retyped.
  expect(await change.isEnabled()).toBe(false);
  const again = page.getByLabel('Retype your new password');
  await again.fill('Enclume-27!');
  await page.getByText('Passwords do not match').waitFor();
  await again.fill('Enclume-28!');
  await change.click();
  await page.getByText('Password is invalid').waitFor();
  await page.getByLabel('Current password').fill('Marteau-27!');
  // The answer to the first try is lost after the change.
  house.rules.add({ match: 'POST /tyrn/change-password', cut: true, after: true, times: 1 });
  await change.click();
  await page.getByText('Failed to connect').waitFor();
  // The password was already changed by the try before, so the current one in the form is by now
  // the old one. The repeated request must still end in success, and `times: 1` lets its answer
  // through.
  await change.click();
  await page.getByText('Password changed').waitFor();
  await page.goBack();

  await open('DELETE ACCOUNT');
  // The buyer has won lots, so the support has to look at it.
  await page.getByText('our support will be warned').waitFor();
  // Read from the house, because the record that the page receives has null in its place.
  const { id } = house.people.byEmail('buyer@example.test')!;
  const remove = page.getByRole('button', { name: 'Delete', exact: true });
  // A number that is not the account's must leave the button off.
  await page.getByRole('dialog').getByRole('textbox').fill('0');
  expect(await remove.isEnabled()).toBe(false);
  await page.getByRole('dialog').getByRole('textbox').fill(String(id));
  await remove.click();
  await page.getByText('Our customer support has been informed').waitFor();
  expect(house.log.read({ match: 'GET /anonymize' })).toHaveLength(1);
});

test('an address can be completed once the list of countries was lost, and keeps what was typed', async () => {
  // Firefox asks for a lost piece of code again only when the page is loaded anew.
  let isLost = true;
  const { page } = await openApp({
    path: '/profile/address/editDeliv',
    account: 'buyer@example.test',
    before: async (page) => {
      await page.route('**/countries-*', async (route) => {
        const response = await route.fetch();
        // Several files can match the pattern. Only the one that holds the names of the countries
        // is lost, and the others pass unchanged.
        const isList = (await response.text()).includes('Zimbabwe');
        await (isLost && isList ? route.abort() : route.fulfill({ response }));
      });
    },
  });
  const city = page.getByLabel('City');
  await city.fill('Lyon');
  // The list comes back only when the page's own address is requested again. Trying again
  // therefore has to reload the page, and the city typed before must survive that.
  await page.route('**/editDeliv', (route) => {
    isLost = false;
    return route.continue();
  });
  await page.getByRole('button', { name: 'Try again' }).click();
  await page.getByLabel('Country').waitFor();
  expect(await city.inputValue()).toBe('Lyon');
});
