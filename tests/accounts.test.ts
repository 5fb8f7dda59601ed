/*
 * Plays whole account journeys in a touch browser against an auction house that runs inside the
 * test process. A test therefore both taps the page and reads or changes the house behind it: its
 * letters, records, clock and rules. `openApp` gives the page and the house, `sheetOf` the layer
 * where the steps take place, and `codeFor` the codes that the house has sent. A rule makes
 * matching requests fail, wait for a gate or lose their answer, so it must be added before the tap
 * that sends them.
 */
import type { Locator, Page } from 'playwright';
import { expect, test } from 'vitest';
import type { House } from '../house/house';
import { openApp } from './app';
import { awayFrom } from './away-from';
import { gate } from './gate';

const password = 'Marteau-28!';

/** The sheet on top. */
const sheetOf = (page: Page) => page.locator('[data-layer=overlay]').last();

/** With a finger and the keyboard: `fill` also reaches a field that people can't. */
async function type(field: Locator, text: string) {
  // The keys go to whatever has the focus, so the tap must come first. Text that is already in the
  // field stays and is added to, which the change of address further down relies on.
  await field.tap();
  await field.page().keyboard.type(text);
}

/** The code of the newest letter to somebody, once there are so many. */
async function codeFor(house: House, to: string, count = 1): Promise<string> {
  // Filters the outbox anew at each call, so that the poll sees letters that arrive while it
  // waits.
  const letters = () => house.outbox.letters.filter((letter) => letter.to === to);
  // The count is the total for this recipient, not the number of new letters: the second code to
  // an address needs 2. With 1 the poll would wait for a number that has passed.
  await expect.poll(() => letters().length).toBe(count);
  return letters()[0]!.code!;
}

/**
 * Fills in the form but does not send it, so that a test can still look at the button before the
 * captcha is ticked.
 */
async function signUp(page: Page, email: string) {
  const sheet = sheetOf(page);
  await sheet.getByRole('button', { name: 'Sign up' }).click();
  await type(sheet.getByLabel('Email Address'), email);
  // Without `exact` the label would also match "Password confirmation", and Playwright refuses to
  // act on two fields.
  await type(sheet.getByLabel('Password', { exact: true }), password);
  await type(sheet.getByLabel('Password confirmation'), password);
  await sheet.getByRole('switch').first().check();
}

test('a stranger creates an account and is registered for the sale they came from', {
  timeout: 120_000,
}, async () => {
  const { page, house } = await openApp({ path: '/sales/details/103' });
  // A locator is looked up again at each use. This one can be made before a sheet is open, and it
  // follows whichever is on top later, also after a reload.
  const sheet = sheetOf(page);
  const button = (name: string) => sheet.getByRole('button', { name, exact: true });
  house.captcha.required = true;
  await page.getByRole('button', { name: 'Register' }).first().click();

  const email = 'stranger@example.test';
  await signUp(page, email);
  // Everything but the captcha is filled in by now, so the captcha alone holds the button back.
  expect(await button('Continue').isDisabled()).toBe(true);
  await sheet.getByLabel('I am a person').check();
  await button('Continue').click();
  const code = await codeFor(house, email);
  // Picks a code that is sure to be wrong: 000000, or 000001 should the real one happen to be
  // 000000.
  await type(sheet.getByLabel('Verification code'), code === '000000' ? '000001' : '000000');
  await page.getByText('The code indicated is incorrect').waitFor();
  // The phone has dropped the page, and with it the password, while the user looked the code up.
  await page.reload();
  // A double tap must not send a letter per tap: further down the newest code is awaited as
  // exactly the second letter to this address.
  await button('Resend code').dblclick();
  await sheet.getByText('This field shouldn').waitFor();
  // Typed without a tap, so this works only if the app has itself put the focus on the password
  // field that it complains about.
  await page.keyboard.type(password);
  await type(sheet.getByLabel('Password confirmation'), password);
  await sheet.getByLabel('I am a person').check();
  await button('Continue').click();
  await type(sheet.getByLabel('Verification code'), await codeFor(house, email, 2));
  await button('Continue to register for the sale').click();
  const user = house.people.byEmail(email)!;

  await sheet.getByRole('checkbox').check();
  await button('Validate').click();
  await button('GB +44, Country: United Kingdom').click();
  await sheet.getByRole('button', { name: 'France +33' }).click();
  await type(sheet.getByLabel('Mobile Phone Number'), '612345678');
  await button('Continue').click();
  // The house addresses a text message by country code and number without a plus: 33 and
  // 612345678.
  const sms = await codeFor(house, '33612345678');
  await type(sheet.getByLabel('Code'), sms === '0000' ? '0001' : '0000');
  await page.getByText('The code indicated is incorrect').waitFor();
  // The house sends no more, but the code is at hand.
  house.rules.add({ match: 'POST /dozVesko/users/{id}/resend-sms-code', status: 403, times: 1 });
  // Going back and on again asks for another message, which meets the 403 of the rule.
  await button('Back').click();
  await button('Continue').click();
  await page.getByText('You have exceeded the quota').waitFor();
  await page.reload();
  // No second message was sent, so the code read before the reload must still be accepted.
  await type(sheet.getByLabel('Code'), sms);

  await button('Personal account').click();
  await type(sheet.getByLabel('Firstname'), 'Anne');
  await type(sheet.getByLabel('Name', { exact: true }), 'Martin');
  // Digits without separators, day first: the 17021981 of the professional below can be read in no
  // other order.
  await type(sheet.getByLabel('Birthdate'), '05111980');
  await button('Continue').click();
  await type(sheet.getByLabel('Address', { exact: true }), '12 rue du Bac');
  await type(sheet.getByLabel('Postal code'), '75007');
  await type(sheet.getByLabel('City'), 'Paris');
  await sheet.getByLabel('Country').selectOption('France');
  await button('Continue').click();

  await button('Verify my identity').click();
  await page.frameLocator('iframe').getByText('My papers are in order').click();
  await sheet.getByText('Documents being verified').waitFor();
  // Moves the house's clock by 30 seconds instead of waiting. It comes after the pending text has
  // been seen, which might otherwise be passed over.
  house.clock.set({ shift: 30_000 });
  await button('Continue').click();
  const card = sheet.frameLocator('iframe');
  await card.getByText('pays', { exact: true }).click();
  await card.locator('#add').click();
  // The house is asked every few seconds how the payment went.
  await sheet.getByText('Congratulations!').waitFor({ timeout: 30_000 });
  // `user` was fetched before these steps, so its record must be the one that the house updates,
  // not a copy.
  expect(user.record).toMatchObject({ firstName: 'Anne', phoneConfirmed: true, city: 'Paris' });
  await button('Continue').click();
  await page.getByText('Registered').first().waitFor();
});

test('whoever taps on before a reload has brought the steps back has them once', async () => {
  const { page, house } = await openApp({ path: '/sales/lot/103003' });
  const register = page.getByRole('button', { name: 'Register' });
  // `includeHidden` also counts a heading that is hidden from assistive technology, such as one in
  // a sheet covered by another. A second set of steps would otherwise go unnoticed.
  const steps = page.getByRole('heading', { name: 'Create your account', includeHidden: true });
  await page.getByRole('button', { name: 'Understood' }).click();
  await register.click();
  await page.getByRole('button', { name: 'Sign up' }).click();
  await steps.waitFor();
  const sale = gate();
  // Holds back the sale, without a limit of times, so that the tap after the reload comes before
  // the app knows the sale.
  house.rules.add({ match: 'GET /dozVesko/sale/{id}', until: sale.opened });
  await page.reload();
  await register.click();
  await steps.waitFor();
  // No longer a double tap.
  await page.waitForTimeout(400);
  sale.open();
  // That nothing more appears can't be awaited, so a second set of steps gets half a second to
  // show up before the count.
  await page.waitForTimeout(500);
  expect(await steps.count()).toBe(1);
});

test('a professional abroad finds the company and proves to be who leads it', {
  timeout: 120_000,
}, async () => {
  const { page, house } = await openApp({ path: '/sales/details/103', account: 'new@example.test' });
  const user = house.people.byEmail('new@example.test')!;
  // The number is confirmed in the house directly, so this journey goes from the conditions
  // straight to the kind of account.
  Object.assign(user.record, { phone: '32470123456', phoneConfirmed: true });
  house.rules.add({ match: 'GET /dozVesko/users', behind: 1000 });
  const sheet = sheetOf(page);
  const button = (name: string) => sheet.getByRole('button', { name, exact: true });
  await page.getByRole('button', { name: 'Register' }).first().click();
  await sheet.getByRole('checkbox').check();
  await button('Validate').click();

  await button('Professional account').click();
  await type(sheet.getByLabel('Firstname'), 'Lotte');
  await type(sheet.getByLabel('Name', { exact: true }), 'Zonneveld');
  await type(sheet.getByLabel('Birthdate'), '17021981');
  await button('Continue').click();
  await sheet.getByLabel('Country').selectOption('Belgium');
  await button('Continue').click();

  // Fails one company lookup only: "Try again" then succeeds, and the second `findCompany` below
  // needs no retry.
  house.rules.add({ match: 'GET /dozVesko/users/pro/company/{duns}', status: 500, times: 1 });
  const findCompany = async () => {
    await type(sheet.getByRole('textbox'), 'zonne');
    await sheet.getByRole('button', { name: 'Atelier Zonneveld' }).click();
    await button('Continue').click();
  };
  await findCompany();
  await button('Try again').click();
  const manager = sheet.getByRole('combobox');
  await manager.selectOption('ZONNEVELD Lotte');
  // Keeps the saving of the manager under way until the field has been seen disabled; without the
  // gate the answer could come too soon to notice.
  const line = gate();
  house.rules.add({ match: 'PATCH /dozVesko/users/{id}', until: line.opened, times: 1 });
  await button('Continue').click();
  await expect.poll(() => manager.isDisabled()).toBe(true);
  line.open();

  await button('Verify identity').waitFor();
  // The names are the steps being left, so three taps lead from the identity check to the address.
  for (const _ of ['identity', 'manager', 'company']) await button('Back').click();
  // Added to the address that came with the company: "8, rue Haute" becomes "8, rue Haute bis", as
  // the record must show at the end.
  await type(sheet.getByLabel('Address', { exact: true }), ' bis');
  // Company and manager are passed without choosing again, so both choices must have outlived the
  // way back.
  for (const _ of ['address', 'company', 'manager']) await button('Continue').click();
  await button('Verify identity').waitFor();
  await page.reload();
  await button('Verify identity').click();
  await page.frameLocator('iframe').getByText('another manager').click();
  await sheet.getByText('The documents do not match').waitFor();
  await button('Choose a manager').click();
  // Papers of another manager lead back to the search for the company, not just to the list of its
  // managers.
  await findCompany();
  await sheet.getByRole('combobox').selectOption('ZONNEVELD Lotte');
  await button('Continue').click();
  await button('Verify identity').click();
  await page.frameLocator('iframe').getByText('My papers are in order').click();
  // The click itself waits until the button can be used, here for at most 15 seconds instead of
  // the 30 set for the context.
  await button('Continue').click({ timeout: 15_000 });
  await sheet.frameLocator('iframe').getByText('pays', { exact: true }).waitFor();
  expect(user.record).toMatchObject({
    company: 'Atelier Zonneveld',
    address: '8, rue Haute bis',
    city: 'Bruxelles',
    country: '28',
  });
});

test('an account whose papers are being looked at gets its card, and no promise yet', async () => {
  const { page, house } = await openApp({ path: '/profile', account: 'cardless@example.test' });
  // Set in the house directly, so the identity check is never played here.
  house.people.byEmail('cardless@example.test')!.record.idCheckStatus = 'PENDING';
  const sheet = sheetOf(page);
  const button = (name: string) => sheet.getByRole('button', { name, exact: true });
  await page.getByRole('button', { name: 'Complete the account' }).click();
  await button('Continue').click();
  const card = sheet.frameLocator('iframe');
  const add = async (kind: string) => {
    await card.getByText(kind, { exact: true }).click();
    await card.locator('#add').click();
  };
  await add('is refused');
  await sheet.locator('button', { hasText: 'Close' }).click();
  // The form must be usable again after a refusal, without reopening the sheet.
  await add('pays');
  await sheet.getByText('Documents being verified').waitFor({ timeout: 30_000 });
  await button('Start exploring').click();
  // The tap is the check: it fails if the profile no longer offers to complete the account.
  await page.getByRole('button', { name: 'Complete the account' }).click();
});

/** As far as what the sale itself asks for. */
async function registerFor(sale: number, before?: (page: Page) => Promise<void>) {
  // `before` is handed on because it must run before the page loads, as a fake clock does.
  const app = await openApp({ path: `/sales/details/${sale}`, account: 'cardless@example.test', before });
  return { ...app, sheet: await register(app.page) };
}

async function register(page: Page) {
  const sheet = sheetOf(page);
  await page.getByRole('button', { name: 'Register' }).first().click();
  await sheet.getByRole('checkbox').check();
  await sheet.getByRole('button', { name: 'Validate' }).click();
  return sheet;
}

test('whoever has confirmed the number on another device is admitted, and told nothing else before', async () => {
  const { page, house } = await openApp({ path: '/sales/details/103', account: 'buyer@example.test' });
  const { record } = house.people.byEmail('buyer@example.test')!;
  record.phoneConfirmed = false;
  // The app has already loaded with a confirmed number; the reload lets it read the changed
  // record.
  await page.reload();
  const sheet = await register(page);
  await sheet.getByText('A verification code will be sent').waitFor();
  // Confirmed behind the app's back, after it has offered to send a code.
  record.phoneConfirmed = true;
  const line = gate();
  house.rules.add({ match: 'GET /dozVesko/registrations', until: line.opened });
  await sheet.getByRole('button', { name: 'Continue' }).click();
  await sheet.getByText('+33612345678').waitFor();
  await sheet.getByRole('button', { name: 'Continue' }).click();
  // While the registrations are held back, the sheet must show that it is busy.
  await sheet.locator('[aria-busy]').waitFor();
  line.open();
  await sheet.getByText('Congratulations!').waitFor();
});

test('whoever waits for an auctioneer’s approval has been asked for one card', async () => {
  const { sheet } = await registerFor(107);
  const card = sheet.frameLocator('iframe');
  await card.getByText('pays', { exact: true }).click();
  await card.locator('#add').click();
  // The card form was filled in once; being asked for another card would keep this text from
  // appearing.
  await sheet.getByText('Your registration is awaiting approval').waitFor({ timeout: 30_000 });
});

test('a newcomer whose deposit is paid elsewhere goes on from there', async () => {
  const { page, house, sheet } = await registerFor(104, (page) => page.clock.install());
  await sheet.getByText('a deposit of €1,500 is required').waitFor();
  await awayFrom(page, async () => {
    // The registration must exist by now, which is why the deposit text is awaited first.
    house.people.byEmail('cardless@example.test')!.registrations.get(104)!.depositPaid = true;
    // Puts the page's clock an hour ahead. This fires no timers, so the news has to come from the
    // app's return to view.
    await page.clock.setSystemTime(Date.now() + 3_600_000);
  });
  await sheet.getByText('Congratulations!').waitFor();
});

test('whoever has forgotten the password is let in with a new one', async () => {
  const email = 'buyer@example.test';
  const { page, house, address } = await openApp({ path: `/my-sales?userEmail=${email}` });
  await page.getByRole('button', { name: 'Sign in' }).click();
  const sheet = sheetOf(page);
  expect(await sheet.getByLabel('Email Address').inputValue()).toBe(email);
  // Whoever shares the page by the browser's own button shares its address.
  expect(page.url()).not.toContain('userEmail');
  // The account must still have another password, since this one has to be refused here and is set
  // as the new one below.
  await type(sheet.getByLabel('Password', { exact: true }), password);
  await sheet.getByRole('button', { name: 'Sign in' }).click();
  await sheet.getByText('Wrong combination').waitFor();

  await sheet.getByText('Forgot password?').click();
  // Looked up within the region, because the sign-in form has an "Email Address" of its own.
  await type(page.getByRole('region', { name: 'Forgot password?' }).getByLabel('Email Address'), email);
  await page.getByRole('button', { name: 'Reset Password' }).click();
  await sheet.getByText('Forgot password?').waitFor();
  const code = await codeFor(house, email);
  // The letter may be read on another device.
  const link = house.outbox.letters[0]!.link!;
  // A browser context of its own, sharing the house but no storage with the first page.
  const { page: other } = await openApp({ path: link, beside: { house, address } });
  await type(other.getByLabel('Code'), code);
  await type(other.getByLabel('Password', { exact: true }), password);
  // Its answer is lost after the code has been taken.
  house.rules.add({ match: 'POST /tyrn/reset-password', cut: true, after: true, times: 1 });
  await other.getByRole('button', { name: 'Reset Password' }).click();
  await other.getByText('My bids').click();
  await expect.poll(() => new URL(other.url()).pathname).toBe('/my-sales');
  // Being on the page is not enough: without this prompt the user is known to be signed in,
  // although the answer to the reset was lost.
  expect(await other.getByText('connect or register').count()).toBe(0);
});
