/*
 * Checks that what people type, paste or let the browser fill in reaches the house in plain form.
 * A row of the table names a page, what the account already holds, the entries to make and the
 * fields to be sent. The helpers turn an entry into a function of the page, so a row can list its
 * entries before there is a page. The test runs them in order and then searches the log of the
 * house for a request with those fields.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { openApp } from './app';

/**
 * One step of input. It is awaited before the next begins; its result is not used.
 */
type Entry = (page: Page) => Promise<unknown>;

const tapped =
  (name: string): Entry =>
  (page) =>
    page.getByRole('button', { name }).click();

const chosen =
  (list: string, label: string): Entry =>
  (page) =>
    page.getByLabel(list).selectOption(label);

const typed =
  (field: string, text: string): Entry =>
  async (page) => {
    // The keyboard types into whatever has the focus, so the tap must come first. `exact` keeps
    // out fields whose names merely contain this one.
    await page.getByRole('textbox', { name: field, exact: true }).tap();
    await page.keyboard.type(text);
  };

/** Over what stands there. */
const pasted =
  (field: string, text: string): Entry =>
  async (page) => {
    // Needs the clipboard permissions that the test grants before the first entry.
    await page.evaluate((copied) => navigator.clipboard.writeText(copied), text);
    await page.getByRole('textbox', { name: field, exact: true }).tap();
    // Selects what is in the field, so that pasting replaces it.
    await page.keyboard.press('ControlOrMeta+A');
    await page.keyboard.press('ControlOrMeta+V');
  };

/** As a browser does it: without a key, and by what the field asks for. */
const filledIn =
  (asked: string, text: string): Entry =>
  (page) =>
    page.locator(`[autocomplete="${asked}"]`).evaluate((input: HTMLInputElement, value) => {
      // The setter of the prototype goes past one that a library such as React puts on the element
      // itself to track its value; through that one the event below could pass for no change.
      Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')!.set!.call(input, value);
      input.dispatchEvent(new Event('input', { bubbles: true }));
    }, text);

/**
 * Each of these records contains the one before. What is already filled in decides at which step
 * "Complete the account" begins: an empty record at the phone number, `reached` at the name,
 * `named` at the address, `leading` at the company.
 */
const reached = { phone: '33612345678', phoneConfirmed: true };
const named = { ...reached, firstName: 'Anne', lastName: 'Martin', birthDate: '1990-02-01T00:00:00Z' };
const leading = { ...named, professional: true, address: '12 rue du Bac', zipCode: '75007', country: '75' };
const steps = tapped('Complete the account');

// The entries carry what keyboards and clipboards bring along: thin and no-break spaces,
// typographic dashes and quotes, ligatures, trailing blanks. So 3.4.1980 must arrive as 3 April,
// day first, and "901 234 561 00012 " as its first nine digits, 901234561.
test.each<[what: string, path: string, record: object, entries: Entry[], gets: object]>([
  [
    'a phone number',
    '/profile',
    {},
    [steps, pasted('Mobile Phone Number', ' (+33) 6\u200912\u200934\u200956\u200978'), tapped('Continue')],
    { phone: '+33612345678' },
  ],
  [
    'who one is',
    '/profile',
    reached,
    [
      steps,
      tapped('Personal account'),
      typed('Firstname', 'Anne–Laure '),
      filledIn('family-name', 'Lacœur\u00a0Noe\u0308l'),
      typed('Birthdate (dd/mm/yyyy)', '3.4.1980'),
      tapped('Continue'),
    ],
    { firstName: 'Anne-Laure', lastName: 'Lacoeur Noël', birthDate: '1980-04-03T00:00:00.000Z' },
  ],
  [
    'an address',
    '/profile',
    named,
    [
      steps,
      filledIn('street-address', '12 rue de l’Abbaye, Apt 3'),
      filledIn('postal-code', '93200'),
      filledIn('address-level2', 'Saint‑Denis'),
      typed('City', ' '),
      chosen('Country', 'France'),
      tapped('Continue'),
    ],
    { address: "12 rue de l'Abbaye, Apt 3", additionalAddress: '', city: 'Saint-Denis' },
  ],
  [
    'an address with both lines open',
    '/profile',
    named,
    [
      steps,
      tapped('Address add-in'),
      filledIn('address-line1', '12 rue de l’Abbaye'),
      filledIn('address-line2', 'Apt 3'),
      filledIn('postal-code', '1000'),
      filledIn('address-level2', 'Bruxelles'),
      chosen('Country', 'Belgium'),
      tapped('Continue'),
    ],
    { address: "12 rue de l'Abbaye", additionalAddress: 'Apt 3' },
  ],
  [
    'a company',
    '/profile',
    leading,
    [
      steps,
      tapped('Continue'),
      typed('SIREN number or company name', '901 234 561 00012 '),
      tapped('Galerie du Sablier'),
    ],
    { frSearch_q: '901234561' },
  ],
  [
    'estimates',
    '/sales/search?search=vase',
    {},
    [
      tapped('Filter'),
      tapped('Estimate'),
      typed('Minimum estimate', '1 000'),
      typed('Maximum estimate', '2.000'),
      tapped('Apply'),
    ],
    { minEstim: '1000', maxEstim: '2000' },
  ],
  ['an alert', '/sales/search?search=“vase”', {}, [tapped('Create an alert')], { query: '"vase"' }],
])('the house gets %s plainly written', async (_, path, record, entries, gets) => {
  const { page, house } = await openApp({ path, account: 'new@example.test' });
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write']);
  // Changes the house's own record in place, so it has to happen before the entries start.
  Object.assign(house.people.byEmail('new@example.test')!.record, record);
  for (const enter of entries) await enter(page);
  const sent = () =>
    house.log.read().map((entry) => {
      const { query = '', body } = entry as { query?: string; body?: { newUser?: object } };
      // Lays query and body into one flat object, so that a row need not say where a field
      // travels. `?minEstim=1000&maxEstim=2000` gives two strings, not numbers; a body with
      // `newUser` is replaced by what that holds, and a missing one adds nothing.
      return { ...Object.fromEntries(new URLSearchParams(query)), ...(body?.newUser ?? body) };
    });
  // One matching request anywhere in the log is enough, and its other fields don't matter.
  await expect.poll(sent).toContainEqual(expect.objectContaining(gets));
});
