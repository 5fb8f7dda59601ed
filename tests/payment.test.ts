/*
 * Pays deposits, raises of a limit and cards in the app, and counts in the books of the house what
 * was really paid. The code typed for a card, or the course picked in the card page, decides how a
 * payment goes: through, refused, undecided or over the page of the bank. Between choosing and
 * paying, the tests change the sale, reload, go back or hold answers, and then look for two
 * things: the page must say where the payment stands, and the books must hold no payment too many.
 * Tests that come in as guests sign in on the way.
 */
import type { Page } from 'playwright';
import { expect, test, vi } from 'vitest';
import { register } from '../house/auctions/registrations';
import { password } from '../house/seed/people';
import { openApp } from './app';
import { gate } from './gate';
import { holdSession } from './hold-session';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

// Payments take their time, the more so on a busy machine.
vi.setConfig({ testTimeout: 120_000 });

/**
 * A wait that gets stuck gives up after 30 seconds, well within the 120 of the test, so the
 * failure names the step that hung.
 */
async function open(path: string) {
  const app = await openApp({ path, account: 'buyer@example.test' });
  app.page.setDefaultTimeout(30_000);
  return app;
}

/**
 * Taps twice on purpose: wherever the books are counted afterwards, a doubled tap must have made
 * one payment.
 */
async function payWithCode(page: Page, code: string) {
  await page.getByLabel('Security code').fill(code);
  await button(page, 'Continue with this card').dblclick();
}

/** Goes on to the cards, in the sheet that raises a limit. */
async function choose(page: Page) {
  await page.getByLabel('Deposit').fill('1000');
  await button(page, 'Confirm').click();
  await page.getByText('a security deposit of €1,000 is requested').waitFor();
}

test('a deposit is paid once: after a refusal, with a lost answer, and over a reload', async () => {
  const { page, house } = await open('/sales/details/104');
  // Gives lines such as “deposit 2000 INVALID”, the newest payment first.
  const payments = () =>
    house.payments.books().map(({ kind, euros, status }) => `${kind} ${euros} ${status}`);
  await button(page, 'Register').click();
  await page.getByText('I have read and fully accepted').click();
  await button(page, 'Validate').dblclick();
  await page.getByText('a deposit of €1,500 is required').waitFor();
  const cards = page.getByLabel('Select a bank card');
  const another = 'Mastercard •••• 5100 (31/12/2027)';
  await expect.poll(() => cards.locator('option').allTextContents()).toContain(another);

  // The auctioneer changes it while a new card is typed in. A code typed before doesn't pay it either.
  const code = page.getByLabel('Security code');
  await code.fill('123');
  await page.getByText('Add a card').click();
  const card = page.frameLocator('iframe');
  await card.getByText('pays', { exact: true }).click();
  const sale = house.sales.get(104);
  // The deposit goes from 1,500 to 2,000 while the card page is open. Adding the card must lead
  // back to the new amount, and every payment below is over 2,000.
  sale.admission = { ...sale.admission, deposit: 2000 };
  await card.getByText('Add this card').click();
  await page.getByText('a deposit of €2,000 is required').waitFor();
  // The 123 was typed when 1,500 was asked for, so it has to be typed again.
  expect(await code.inputValue()).toBe('');

  const failure = page.getByRole('alert').getByText('Error confirming');
  // This refusal comes at once, as an alert, and leaves nothing in the books. The one for 400
  // comes after a wait, as a status, and is booked as INVALID; hence the single entry below.
  await payWithCode(page, '600');
  await failure.waitFor();
  await payWithCode(page, '400');
  await page.getByText('Waiting for authorization confirmation').waitFor();
  // The alert of the first try must not stand beside the second, which is still running.
  expect(await failure.count()).toBe(0);
  await page.getByRole('status').getByText('Error confirming').waitFor();
  await page.locator('button', { hasText: 'Close' }).click();
  expect(payments()).toEqual(['deposit 2000 INVALID']);

  // This one waits until the house decides.
  house.rules.add({ match: 'POST /deposit', times: 1, after: true, status: 503 });
  // The house books this payment but answers with an error, so the app can't tell whether it was
  // made. It must say so, and still know it after the reload, instead of offering to pay again.
  await cards.selectOption(another);
  await payWithCode(page, '500');
  await page.getByText('We don’t know yet').waitFor();
  await page.reload();
  await button(page, 'Finalize').click();
  await page.getByText('We don’t know yet').waitFor();
  // The undecided payment is the newest, hence the first entry.
  house.payments.decide(house.payments.books()[0]!.id, true);
  await page.getByText('Congratulations!').waitFor();
  await button(page, 'Continue').click();
  await page.getByText('Registered').waitFor();
  expect(payments()).toEqual(['deposit 2000 VALID', 'deposit 2000 INVALID']);

  const sent = house.log.read({ match: 'POST /deposit' }) as { body: Record<string, unknown> }[];
  const { body } = sent.at(-1)!;
  // The order of the fields is checked too: JSON keeps it, and Object.keys gives string keys in
  // the order in which they came.
  expect(Object.keys(body).slice(0, 5)).toEqual(['token', 'cvv', 'amount', 'pspid', 'saleId']);
  const { cards: stored } = house.people.byEmail('buyer@example.test')!;
  // The stored card is found by its date, which its label in the list contains.
  const { alias: token } = stored.find(({ date }) => another.includes(date))!;
  // The amount goes out in cents: 2,000 euros are 200,000.
  expect(body).toMatchObject({ token, amount: 200_000, pspid: 'castel', platform: 'brisel' });
});

test('a deposit for a sale that takes no payments leads to its auctioneer', async () => {
  const { page, house } = await open('/sales/details/104');
  const sale = house.sales.get(104);
  // Puts a changed copy in place for this sale alone; other sales that hold the same auctioneer
  // object keep theirs.
  sale.auctioneer = { ...sale.auctioneer, pspid: undefined };
  await page.reload();
  await button(page, 'Register').click();
  await page.getByText('I have read and fully accepted').click();
  await button(page, 'Validate').click();
  await page.getByText('a deposit of €1,500 is required').waitFor();
  await page.getByText('Please contact the auction house').waitFor();
  await page.getByRole('link', { name: sale.auctioneer.email }).last().waitFor();
  expect(await button(page, 'Continue with this card').count()).toBe(0);
});

test('a deposit that is due is paid on the way from “Register”, though the house still says “pre-registered”', async () => {
  const { page, house } = await openApp({ path: '/sales/details/105' });
  const user = house.people.byEmail('buyer@example.test')!;
  register(house, user, house.sales.get(105));
  // The clock of the house counts seconds, and 86,400 of them make a day, so the deposit has been
  // due since yesterday.
  const yesterday = house.clock.seconds - 86_400;
  Object.assign(user.registrations.get(105)!, { patch: { status: 5, depositStartDate: yesterday } });
  await button(page, 'Register').click();
  // The user comes as a guest, so the way from “Register” has to go on after signing in, right to
  // the deposit.
  await page.getByRole('textbox', { name: 'Email Address' }).fill(user.email);
  await page.getByLabel('Password', { exact: true }).fill(password);
  await button(page, 'Sign in').click();
  await page.getByText('a deposit of €5,000 is required').waitFor();
  await payWithCode(page, '123');
  await page.getByText('You are preregistered for the sale !').waitFor();
  expect(await page.getByText('you can place your deposit').count()).toBe(0);
});

test('where the auctioneer admits by hand a deposit is paid once, until another one is asked for', async () => {
  // Installed before the app starts, for the jump of 25 hours further down.
  const before = (page: Page) => page.clock.install();
  const { page, house } = await openApp({ path: '/sales/details/104', before });
  const user = house.people.byEmail('buyer@example.test')!;
  const sale = house.sales.get(104);
  sale.admission = { deposit: 5000, depositStartDate: house.clock.seconds - 86_400 };
  register(house, user, sale);
  const registration = user.registrations.get(104)!;
  // This one object serves twice, before the first payment and after the second, so the house
  // gives the same status both times.
  const awaitsApproval = { status: 2 };
  registration.patch = awaitsApproval;
  const comeFromSale = async () => {
    await button(page, 'Register').click();
    await page.getByRole('textbox', { name: 'Email Address' }).fill(user.email);
    await page.getByLabel('Password', { exact: true }).fill(password);
    await button(page, 'Sign in').click();
  };
  await comeFromSale();
  await page.getByText('a deposit of €5,000 is required').waitFor();
  await payWithCode(page, '123');
  const outcome = page.getByText('Your registration is awaiting approval');
  await outcome.waitFor();
  await button(page, 'Continue').click();
  await outcome.waitFor({ state: 'detached' });

  // Logging out and coming back a day later must not make the app forget the payment: the status
  // from the house is the same as before it, and asking again would charge twice.
  await page.goto('/profile');
  await page.getByText('Logout').click();
  await page.waitForURL('**/sales');
  await page.goto('/sales/details/104');
  await page.clock.setSystemTime(Date.now() + 25 * 3_600_000);
  await comeFromSale();
  await outcome.waitFor();
  expect(house.payments.books()).toHaveLength(1);
  // The house gives it back, and waits for another.
  Object.assign(registration, { patch: { status: 4, deposit: 5000 } });
  // Nobody touches the page here; it has to notice by itself that the deposit is wanted again.
  await page.getByText('a deposit of €5,000 is required').waitFor();
  await payWithCode(page, '123');
  await expect.poll(() => house.payments.books()).toHaveLength(2);
  registration.patch = awaitsApproval;
  // Now 6,000 is asked for and 5,000 was paid, so the earlier payment no longer counts as the one
  // that is due.
  sale.admission.deposit = 6000;
  await page.getByText('a deposit of €6,000 is required').waitFor();
});

// Each row names a moment, the course to pick in the card page, and what happens then. Only the
// first goes into the title. Both rows must end at the same message, on the page of the sale.
test.each<[when: string, course: string, interrupt: (page: Page) => Promise<unknown>]>([
  ['at the bank', 'asks the bank', (page) => page.getByText('Confirm', { exact: true }).click()],
  [
    'before a reload',
    'pays',
    async (page) => {
      await page.getByText('Your registration is awaiting approval').waitFor();
      await page.reload();
    },
  ],
])('a deposit paid with a new card %s leads on to the registration', async (_, course, interrupt) => {
  const path = '/sales/details/104';
  // Without a stored card, the sheet goes straight to the card page.
  const { page, house } = await openApp({ path, account: 'cardless@example.test' });
  Object.assign(house.sales.get(104).admission, { reviews: true });
  await button(page, 'Register').click();
  await page.getByText('I have read and fully accepted').click();
  await button(page, 'Validate').click();
  await page.getByText('a deposit of €1,500 is required').waitFor();
  const card = page.frameLocator('iframe');
  await card.getByText(course, { exact: true }).click();
  await card.getByText('Add this card').click();
  await interrupt(page);
  await page.getByText('Your registration is awaiting approval').waitFor();
  expect(new URL(page.url()).pathname).toBe(path);
});

test('a limit that is too low at a lot is raised from there, over the page of the bank', async () => {
  const place = '/sales/lot/201027';
  const { page, house } = await open(place);
  // With the code 300 the payment goes over the page of the bank, so the app is left and has to
  // pick up the thread on return.
  const pay = async () => {
    await choose(page);
    await payWithCode(page, '300');
  };
  await button(page, 'Understood').click();
  await page.getByText('Increase my bidding limit').click();
  await pay();
  await page.getByText('Lose the payment').waitFor();
  // Leaving the bank this way brings no answer. The app can't know whether money was taken, so it
  // warns before a second try.
  await page.goBack();
  await page.getByText('Increase my bidding limit').click();
  await page.getByText('you may be charged twice').waitFor();
  await button(page, 'Try again').click();
  // Only the way back says by which name the house knows it.
  house.rules.add({ match: 'POST /coverage', times: 1, patch: { paymentId: 'another' } });
  await pay();
  await page.getByText('Confirm', { exact: true }).click();
  await page.getByText('Waiting for authorization confirmation').waitFor();
  // The reload falls into the wait for the bank's decision; the app has to go on waiting, then
  // lead back to the lot.
  await page.reload();
  await page.getByText('You can now bid up to your limit').waitFor();
  await page.getByText('Bid for €').waitFor();
  expect(new URL(page.url()).pathname).toBe(place);
  // Newest first: the second try was confirmed, the one left at the bank came to nothing.
  expect(house.payments.books()).toMatchObject([
    { kind: 'raise', euros: 1000, status: 'VALID' },
    { kind: 'raise', euros: 1000, status: 'INVALID' },
  ]);
});

test('two tabs that have waited for the same answers pay once', async () => {
  const place = '/sales/lot/201027';
  const { page, house } = await open(place);
  house.payments.levers.oneByOne = false;
  const other = await page.context().newPage();
  // The second tab gets a session of its own. It is put in by an init script, which runs before
  // the scripts of the page and therefore has to be added before goto.
  const token = house.session.issue(house.people.byEmail('buyer@example.test')!, 'refresh');
  other.setDefaultTimeout(30_000);
  await other.addInitScript(holdSession, token.val);
  await other.goto(place);
  const answers = gate();
  // Both tabs are brought to the choice of a card before any answer is held back, as they need the
  // house to get there.
  for (const tab of [page, other]) {
    await button(tab, 'Understood').click();
    await tab.getByText('Increase my bidding limit').click();
    await choose(tab);
  }
  const match = 'GET /dozVesko/registrations';
  // Every read of the registrations now hangs until the gate opens.
  house.rules.add({ match, until: answers.opened });
  const reads = () => house.log.read({ match }).length;
  for (const tab of [page, other]) {
    // Counted anew for each tab, so that the second waits for its own read and not for that of the
    // first. Once both hang, neither has seen the other pay.
    const before = reads();
    await payWithCode(tab, '123');
    await expect.poll(reads).toBeGreaterThan(before);
  }
  answers.open();
  await Promise.all([page, other].map((tab) => tab.getByText('You can now bid up to your limit').waitFor()));
  // Both tabs report the new limit, though only one of them has paid.
  expect(house.payments.books()).toHaveLength(1);
});

test('a raise that was bought elsewhere since its amount was chosen leads back to the new limit', async () => {
  const { page, house } = await open('/sales/lot/201027');
  await button(page, 'Understood').click();
  await page.getByText('Increase my bidding limit').click();
  await choose(page);
  await page.getByText('Add a card').click();
  const card = page.frameLocator('iframe');
  await card.getByText('pays', { exact: true }).click();
  house.people.byEmail('buyer@example.test')!.registrations.get(201)!.limit! += 5000;
  // With the next bid everybody hears their limit.
  house.timed.outbid(house.sales.lot(201_024));
  // The page must have heard of the new limit before the card is added, or the test would be a
  // race. Being attached is enough, as the sheet is still open.
  await page.getByText('Limit €5,710').waitFor({ state: 'attached' });
  await card.getByText('Add this card').click();
  await page.getByText('€10,710').waitFor();
  // The limit has already risen, so the raise chosen before must not be bought on top of it.
  expect(house.payments.books()).toEqual([]);
});

test('a sale gets a card that outlives it, typed into the page of the payment service', async () => {
  const { page, house } = await open('/sales/details/108');
  // Four ways for the card page to fail: it doesn't load, its template doesn't load, the template
  // has no form, or the form throws when it is used.
  const lacking = [
    { match: 'GET /app-card.html', status: 503 },
    { match: 'GET /mobile-template', status: 503 },
    { match: 'GET /mobile-template', body: '<p>Not found</p>' },
    {
      match: 'GET /mobile-template',
      body: '<script>translateButton = () => {}; tokenize = () => { throw Error("No form") }</script>',
    },
  ];
  // Each rule is used up by one request, so the three for the template take effect one after
  // another. Four failures need four taps on “Try again”, and the fifth load works.
  for (const rule of lacking) house.rules.add({ ...rule, times: 1 });
  await button(page, 'Finalize').click();
  for (const _ of lacking) await button(page, 'Try again').click();
  const card = page.frameLocator('iframe');
  const add = async (kind: string, clickCount = 2) => {
    await card.getByText(kind, { exact: true }).click();
    await card.getByText('Add this card').click({ clickCount });
  };
  // Holds back the answer about the card, to show that the card page goes away as soon as the card
  // is sent and not only once it is accepted.
  const answer = gate();
  house.rules.add({ match: 'POST /alias', times: 1, until: answer.opened });
  await add('expires next month', 1);
  await page.locator('iframe').waitFor({ state: 'detached' });
  answer.open();
  await page.getByText('must be later than the date of the sale').waitFor();
  // The bank takes it, but leads back without a word about which payment it was.
  await add('asks the bank');
  await page.getByText('Lose the payment').click();
  await page.getByText('Waiting for authorization confirmation').waitFor();
  house.payments.decide(house.payments.books()[0]!.id, true);
  await page.getByText('Congratulations!').waitFor();
  // Two cards were typed in and two entries are booked; the double tap on the second adds none.
  expect(house.payments.books()).toMatchObject([{ kind: 'card' }, { kind: 'card' }]);
});

test('the card page obeys the app, and tells nobody else what was typed in', async () => {
  const { page, address } = await openApp();
  // Browsers keep the pages of other sites from what runs on this machine.
  await page.route('https://house.example/**', async (route) => {
    // Only the path is taken over: the content comes from the local address, while the browser
    // sees it as coming from the other site.
    const { pathname } = new URL(route.request().url());
    await route.fulfill({ response: await route.fetch({ url: address + pathname }) });
  });
  // This page embeds the card page, notes each message from it and answers “loaded” with a new
  // name for the button. Whether that name appears shows whether the card page has obeyed.
  const framing = `<iframe src="https://house.example/payment/app-card.html"></iframe><script>
    heard = [];
    onmessage = ({ data, source }) => {
      heard.push(data.text ?? data.cardPage);
      if (data.cardPage === 'loaded') source.postMessage({ button: 'Obeyed', tokenization: 'x/1' }, '*');
    };
  </script>`;
  const open = async (site: string) => {
    await page.route(site, (route) => route.fulfill({ contentType: 'text/html', body: framing }));
    await page.goto(site);
    await page.frameLocator('iframe').locator('#add').waitFor();
    // The first frame is the page itself, the second the card page. The message is sent only once
    // its button is there.
    await page.frames()[1]!.evaluate('SuccessChannel.postMessage("a card")');
  };
  const outcome = async () => [
    await page.frameLocator('iframe').locator('#add').textContent(),
    ...(await page.evaluate<string[]>('heard')),
  ];
  await open('https://localhost/');
  // Here the card page takes the name it was given and hands over the card.
  await expect.poll(outcome).toEqual(['Obeyed', 'loading', 'loaded', 'a card']);
  await open('https://stranger.example/');
  await expect.poll(outcome).toContain('failed');
  // That nothing more is said can't be polled for. The pause gives a late message time to arrive
  // before the whole list is compared: the button has kept its name, and the card was not passed
  // on.
  await page.waitForTimeout(300);
  expect(await outcome()).toEqual(['Add this card', 'loading', 'loaded', 'failed']);
});
