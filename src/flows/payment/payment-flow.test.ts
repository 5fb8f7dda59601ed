/*
 * Runs the app against a simulated house and follows payments from the tap to the outcome that the
 * buyer is told. Apps started within a test share one house and the payments kept on the device,
 * so opening a second one acts as a reload or as another tab. A typical test pays, leaves the
 * bank's dialog, lets the house decide, moves the clock and then polls what was told. The books of
 * the house show how many payments it really took, which is how paying twice would come to light.
 * Clock and timers are replaced before each test, and what was kept is cleared after it.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { authProvider } from '#backend/session';
import { navigatorProvider } from '#navigation/react';
import { wait } from '#platform/timer';
import { dataOf } from '#state/async';
import type { Container } from '#state/provider';
import { getSaleRegistrationProvider, registrationsProvider } from '#stores/bidding/registrations';
import { remainingLimitProvider } from '#stores/bidding/remaining-limit';
import { saleProvider } from '#stores/catalogue/sale';
import { register } from '../../../house/auctions/registrations';
import { createHouse, type House } from '../../../house/house';
import { password } from '../../../house/seed/people';
import { gate } from '../../../tests/gate';
import { startApp } from '../../../tests/start-app';
import { keptPayments } from './kept-payment';
import { patience, paymentFor } from './payment-flow';
import { paymentStateOf, pollEvery } from './payment-state';

const account = 'buyer@example.test';
/**
 * The raise that open() pays for. Some tests declare a purchase of their own under the same name,
 * which hides this one inside them.
 */
const purchase = { kind: 'raise', saleId: 201, amount: 100 } as const;

let house: House;
/**
 * Milliseconds added to the app's clock; it may be negative. The mocked Date.now reads it on each
 * call, so a test can move time while a payment is under way.
 */
let skipped = 0;
let isPatient = true;

/** What is asked again and again is asked at once, the clock can jump, and patience can be short. */
beforeEach(() => {
  // Taken before the spy is installed: the mock calls this real timer, and would call itself
  // without end if it looked up the global one.
  const { setTimeout } = globalThis;
  const now = Date.now.bind(Date);
  skipped = 0;
  isPatient = true;
  vi.spyOn(Date, 'now').mockImplementation(() => now() + skipped);
  // Only waits of exactly these lengths are cut to 20 ms; others keep their length. Patience is
  // cut only when a test has set isPatient to false, otherwise payments would turn overdue in the
  // middle of tests that expect them to be open.
  vi.spyOn(globalThis, 'setTimeout').mockImplementation(((callback: () => void, wait = 0) =>
    setTimeout(
      callback,
      wait === pollEvery || (wait === patience && !isPatient) ? 20 : wait,
    )) as typeof setTimeout);
  const screen = { colorDepth: 24, height: 844, width: 390 };
  vi.stubGlobal('window', { location: { origin: 'http://localhost' }, screen });
  vi.stubGlobal('navigator', { language: 'en-GB' });
  house = createHouse();
  // Kept payments outlive an app by design, so one left here would be found by the next test as
  // still open. They are forgotten before the globals and mocks are put back.
  onTestFinished(async () => {
    const { id } = house.people.byEmail(account)!;
    for (const payment of await keptPayments.of(id)) await keptPayments.forget(payment);
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
  });
});

/** The app as it is after a reload, with the form open. */
async function open(cvv = '500') {
  // The house is the one of the running test, while the app is new: it knows of earlier payments
  // only through what the device has kept and what the house answers.
  const { app } = await startApp(account, house);
  const payment = app.read(paymentFor(purchase).notifier);
  const told = vi.fn();
  // Attending starts before anything is paid, so an outcome that arrives early is recorded in told
  // as well.
  const leave = payment.attend(told);
  const { alias } = house.people.byEmail(account)!.cards[0]!;
  const pay = () => payment.pay(purchase, { token: alias, cvv });
  return { app, payment, told, leave, pay };
}

const limitOf = async (app: Container) =>
  (await app.read(getSaleRegistrationProvider(purchase.saleId).future))!.remainingLimit!;

/** Leaves the dialog that waits for the bank. */
async function closeDialog(app: Container) {
  // Notes the page on top at once and waits for another to replace it. It therefore has to be
  // called before the dialog can have opened, right after pay() and without awaiting that: in
  // these tests the payment settles only after the dialog is closed. Called later, it would take
  // the dialog for the old page and wait for yet another.
  const navigator = app.read(navigatorProvider);
  const page = navigator.top?.id;
  await expect.poll(() => navigator.top?.id).not.toBe(page);
  navigator.close(navigator.top!.id);
}

// Goes through four stages with one payment: left open at the bank, found by an app whose clock is
// behind, found again after patience has run out, and finally decided.
test('a payment is open until the bank has decided, and a second try that the house refuses changes nothing', async () => {
  const first = await open();
  const before = await limitOf(first.app);
  const paying = first.pay();
  await closeDialog(first.app);
  await paying;
  expect(first.payment.state).toBe('unknown');
  // Whoever signs in next is not held up by it: theirs is sent, and refused.
  await first.app.read(authProvider.notifier).signIn('pro@example.test', password);
  // Read again after signing in, because the payment now belongs to another user. The first
  // buyer's open payment must not block this one, so the call gets as far as a refusal.
  const next = first.app.read(paymentFor(purchase).notifier);
  await expect(next.pay(purchase, { token: 'none' })).rejects.toThrow();
  first.app.dispose();

  // The clock is set back for a while.
  skipped -= 3_600_000;
  // The kept payment now seems to begin an hour in the future. It has to count as overdue at once;
  // waiting for the clock to catch up would hold the buyer up for that hour.
  const earlier = await open();
  await expect.poll(() => earlier.payment.state).toBe('overdue');
  earlier.app.dispose();

  // Takes back the hour and adds the full patience, so the payment is now overdue by its real age.
  skipped += 3_600_000 + patience;
  const { payment, told, pay } = await open();
  await expect.poll(() => payment.state).toBe('overdue');
  payment.tryAgain();
  await expect(pay()).rejects.toThrow();
  // The refusal concerns the second try alone. The first is still undecided, so the state must not
  // fall back to ready, and nobody is told of a failure.
  expect(payment.state).toBe('overdue');
  expect(told).not.toHaveBeenCalled();

  house.payments.decide(house.payments.books()[0]!.id, true);
  skipped += 5000;
  house.clock.set({});
  // A raise of 100 opens 500 in this sale, so the standing is the limit before plus 500. A single
  // call also shows that the refused try has told nothing.
  await expect.poll(() => told.mock.calls).toEqual([[{ kind: 'paid', standing: before + 500 }]]);
  expect(payment.state).toBe('ready');
  expect(house.payments.books()).toHaveLength(1);
});

test('an answer that takes too long still tells which payment it was', async () => {
  // Has to be set before paying, since the timer mock looks at it when the wait for the answer
  // begins.
  isPatient = false;
  const { app, payment, told, pay } = await open();
  const before = await limitOf(app);
  const answer = gate();
  // The house handles the request and only its answer is held back: the books have an entry below
  // while the gate is still shut.
  house.rules.add({ match: 'POST /coverage', times: 1, after: true, until: answer.opened });
  await pay();
  expect(payment.state).toBe('unknown');
  await expect.poll(() => house.payments.books()).toHaveLength(1);
  // Something else uses up 70 of the limit meanwhile. The raise adds 500, so the standing told is
  // 500 - 70 = 430 above the one before: it is the limit as it really is, not the old one plus
  // what was bought.
  house.people.byEmail(account)!.registrations.get(purchase.saleId)!.limit! -= 70;
  answer.open();
  house.payments.decide(house.payments.books()[0]!.id, true);
  house.clock.set({ shift: 5000 });
  await expect.poll(() => told.mock.calls).toEqual([[{ kind: 'paid', standing: before + 430 }]]);
});

test('only a payment that the bank refuses has failed, and who came last hears of it even after leaving', async () => {
  const { app, payment, told: former, leave, pay } = await open();
  const told = vi.fn();
  // Attends second, leaves first, and is still the one to be told. The former listener must hear
  // nothing, or one outcome would be announced twice.
  const leaveToo = payment.attend(told);
  // A question that fails is only asked again.
  const match = 'GET /status';
  house.rules.add({ match, times: 1, status: 500 });
  const paying = pay();
  await closeDialog(app);
  await paying;
  // More than one question in the log shows that the one answered with 500 was followed by
  // another. The state has to stay unknown, because a failed question says nothing about the
  // payment.
  await expect.poll(() => house.log.read({ match }).length).toBeGreaterThan(1);
  expect(payment.state).toBe('unknown');
  leaveToo();
  leave();
  house.payments.decide(house.payments.books()[0]!.id, false);
  house.clock.set({ shift: 5000 });
  await expect.poll(() => told.mock.calls).toEqual([[{ kind: 'failed' }]]);
  expect(former).not.toHaveBeenCalled();
  expect(payment.state).toBe('ready');
});

test('of three tabs that pay unaware of one another one does', async () => {
  let turn: Promise<unknown> = Promise.resolve();
  // Stands in for the browser's lock manager: each piece of work starts when the one before has
  // settled, whatever name is asked for. The navigator from the common setup has no locks, so the
  // other tests run without them.
  const request = (_name: string, _options: object, work: () => Promise<unknown>) => {
    turn = turn.then(work);
    return turn;
  };
  vi.stubGlobal('navigator', { ...navigator, locks: { request } });
  // The original is taken before the spy replaces it, so the slow version can still call it. Only
  // the first write is delayed, which gives another tab 100 ms in which it could look and find
  // nothing.
  const { write } = keptPayments;
  const slowly: typeof write = (payment) => wait(100).then(() => write(payment));
  vi.spyOn(keptPayments, 'write').mockImplementationOnce(slowly);
  // The house is not to refuse a second payment by itself here, so that a single entry in the
  // books is owed to the tabs.
  house.payments.levers.oneByOne = false;
  // All three are open before anyone pays, so none finds a payment when it starts.
  const tabs = [await open(), await open(), await open()];
  const states = () => tabs.map(({ payment }) => payment.state).sort();
  for (const { pay } of tabs.slice(1)) void pay();
  // The idle tab is ready, the one that got its turn first is sending, and the other has found
  // that payment and treats it as open instead of sending its own.
  await expect.poll(states).toEqual(['ready', 'sending', 'unknown']);
  await tabs[0]!.pay();
  // The idle tab has now tried too, found the same payment and sent nothing. The sender stays as
  // it was because its dialog is never closed.
  expect(states()).toEqual(['sending', 'unknown', 'unknown']);
  const { id } = house.people.byEmail(account)!;
  // Matches a list of exactly one, and polls because the id is added only once the payment service
  // has answered.
  await expect.poll(() => keptPayments.of(id)).toMatchObject([{ paymentId: expect.any(String) }]);
  expect(house.payments.books()).toHaveLength(1);
});

test('a tab that has seen a payment begin in another one hears that the bank has refused it', async () => {
  const { app, pay } = await open();
  const answer = gate();
  house.rules.add({ match: 'POST /coverage', times: 1, until: answer.opened });
  const paying = pay();
  await expect.poll(() => house.log.read({ match: 'POST /coverage' })).toHaveLength(1);
  const other = await open();
  // While the answer is held, the kept payment has no id yet. This tab has to pick the id up later
  // to be able to learn the outcome.
  await expect.poll(() => other.payment.state).toBe('unknown');
  answer.open();
  await closeDialog(app);
  await paying;
  // With the first app gone, the other tab can't owe the outcome to it and has to ask for itself.
  app.dispose();
  house.payments.decide(house.payments.books()[0]!.id, false);
  house.clock.set({ shift: 5000 });
  await expect.poll(() => other.told.mock.calls).toEqual([[{ kind: 'failed' }]]);
  expect(other.payment.state).toBe('ready');
});

test('a tab whose answers were late hears of what another one has paid meanwhile, and pays nothing', async () => {
  const purchase = { kind: 'card' } as const;
  const openTab = async () => {
    const { app } = await open();
    const card = app.read(paymentFor(purchase).notifier);
    const told = vi.fn();
    card.attend(told);
    return { app, told, pay: (token: string) => card.pay(purchase, { token }) };
  };
  const first = await openTab();
  const second = await openTab();
  const paying = first.pay('one.pays.card');
  await closeDialog(first.app);
  await paying;
  // Holds the second tab's look at the user's cards while the first tab's payment completes. The
  // log is cleared first, so the one read counted below is the second tab's.
  const answer = gate();
  const match = 'GET /dozVesko/users';
  house.rules.add({ match, times: 1, until: answer.opened });
  house.log.clear();
  const waiting = second.pay('other.pays.card');
  await expect.poll(() => house.log.read({ match })).toHaveLength(1);
  house.clock.set({ shift: 5000 });
  await expect.poll(() => first.told.mock.calls).toHaveLength(1);
  answer.open();
  await waiting;
  // The second tab hears an outcome although its own token was never sent, and the books still
  // have the first tab's payment alone.
  await expect.poll(() => second.told.mock.calls).toHaveLength(1);
  expect(house.payments.books()).toHaveLength(1);
});

test('a bank whose page opens beside the app holds up nobody', async () => {
  const { payment, told, pay } = await open('300');
  const [addEventListener, removeEventListener] = [vi.fn(), vi.fn()];
  // The wait that begins with it is for a return that never comes.
  const assign = () => void vi.mocked(setTimeout).mockImplementationOnce((back) => setTimeout(back, 20));
  // Used both as the global location and on window, so that code reaching it either way gets the
  // same assign. That function shortens just the next timer; the inner setTimeout then finds the
  // one-time replacement used up and goes through the usual mock, so nothing loops.
  const location = { ...window.location, hostname: 'localhost', assign };
  vi.stubGlobal('location', location);
  vi.stubGlobal('window', { ...window, location, addEventListener, removeEventListener });
  await pay();
  // pay() has settled although the bank's page never led back. The payment is merely overdue, and
  // a later decision is still told in this tab.
  expect(payment.state).toBe('overdue');
  house.payments.decide(house.payments.books()[0]!.id, true);
  house.clock.set({ shift: 5000 });
  await expect.poll(() => told.mock.calls).toHaveLength(1);
});

test('what the house or the payment service refuses is not open, and a deposit is asked for as it is now', async () => {
  const { app, payment, pay } = await open('600');
  await expect(pay()).rejects.toThrow();
  expect(payment.state).toBe('ready');

  const user = house.people.byEmail(account)!;
  const sale = house.sales.get(104);
  register(house, user, sale);
  const deposit = app.read(paymentFor({ kind: 'deposit', saleId: 104 }).notifier);
  const change = gate();
  // The request with 1500 is held on its way while the house raises the deposit to 2000, so the
  // amount sent is out of date when it is dealt with.
  house.rules.add({ match: 'POST /deposit', times: 1, until: change.opened });
  const paying = deposit.pay(
    { kind: 'deposit', saleId: 104, amount: 1500 },
    { token: user.cards[0]!.alias, cvv: '123' },
  );
  await expect.poll(() => house.log.read({ match: 'POST /deposit' })).toHaveLength(1);
  sale.admission = { ...sale.admission, deposit: 2000 };
  change.open();
  await expect(paying).rejects.toThrow();
  expect(deposit.state).toBe('ready');
  // Read without waiting: by the time the payment is rejected, the registrations must already hold
  // the new amount, or the buyer would be offered the old one again.
  expect(dataOf(app.read(getSaleRegistrationProvider(104)))?.deposit).toBe(2000);
});

test('a deposit that the house goes on asking for is paid once in all tabs, also by whoever hears of it days later', async () => {
  // Paid deposits are noted in a store of their own, which the common clean-up doesn't touch. Left
  // there, they would make a later test believe its deposit paid.
  onTestFinished(() => void indexedDB.deleteDatabase('deposits'));
  const sale = house.sales.get(104);
  sale.admission = { deposit: 1600, depositStartDate: house.clock.seconds - 1 };
  const openTab = async (email = account) => {
    const payer = house.people.byEmail(email)!;
    register(house, payer, sale);
    payer.registrations.get(104)!.patch = { status: 2 };
    const { app } = await startApp(email, house);
    const purchase = { kind: 'deposit', saleId: 104, amount: 1600 } as const;
    const payment = app.read(paymentFor(purchase).notifier);
    const told = vi.fn();
    payment.attend(told);
    const pay = (cvv: string) => payment.pay(purchase, { token: payer.cards[0]!.alias, cvv });
    return { app, payment, told, pay };
  };
  const paid = [[expect.objectContaining({ kind: 'paid' })]];
  // Opened before the payment and never reloaded, this tab learns of it only when it tries to pay
  // itself.
  const other = await openTab();
  const first = await openTab();
  const paying = first.pay('500');
  await closeDialog(first.app);
  await paying;
  first.app.dispose();

  // Deposits are kept for 30 days, so after 29 this one is still found. A raise would have been
  // dropped after a single day.
  skipped += 29 * 86_400_000;
  const later = await openTab();
  await expect.poll(() => later.payment.state).toBe('overdue');
  house.payments.decide(house.payments.books()[0]!.id, true);
  // Each poll also moves the clock on by a second, so time passes for as long as the outcome is
  // awaited.
  const calls = (told: typeof later.told) => () => {
    skipped += 1000;
    house.clock.set({});
    return told.mock.calls;
  };
  await expect.poll(calls(later.told)).toEqual(paid);
  // The deposit was noted as paid only seconds ago, well within the hour for which such a note
  // holds even if the house still awaits the money. The tab is told that it is paid and sends
  // nothing.
  await other.pay('123');
  expect(other.told.mock.calls).toEqual(paid);
  expect(house.payments.books()).toHaveLength(1);

  // Another buyer on the same device has paid nothing yet, and is let try.
  const next = await openTab('pro@example.test');
  // Notes of paid deposits are named after the user as well as the sale and the amount, so the
  // first buyer's doesn't count here. The refusal shows that a request was really made.
  await expect(next.pay('600')).rejects.toThrow();
  expect(next.told).not.toHaveBeenCalled();

  // A full device can't note what they then pay.
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw new DOMException('The device is full', 'QuotaExceededError');
  });
  const payingThere = next.pay('123');
  await closeDialog(next.app);
  await payingThere;
  await expect.poll(calls(next.told)).toEqual(paid);
  // Nothing could be stored, so only the note in this app's memory can stop a second charge. Two
  // entries are one for each buyer.
  await next.pay('123');
  expect(house.payments.books()).toHaveLength(2);
});

test('a new card is told of once the registrations know it, too', async () => {
  const { app } = await open();
  // Until a second after the house has stored it.
  house.rules.set([{ match: 'GET /dozVesko/registrations', behind: 66_000 }]);
  // Drops what was loaded before the rule, so that the registrations are read again with the
  // delay.
  app.invalidate(registrationsProvider);
  const purchase = { kind: 'card', saleId: 108 } as const;
  const registration = getSaleRegistrationProvider(purchase.saleId);
  onTestFinished(app.subscribe(registration, () => {}));
  expect((await app.read(registration.future))?.remainingRequirements?.paymentCard).toBe(true);
  const card = app.read(paymentFor(purchase).notifier);
  const told = vi.fn();
  // Records what the registrations say at the very moment of the call. A call that came too early
  // would leave true in the list and fail the test.
  card.attend(() => told(dataOf(app.read(registration))?.remainingRequirements?.paymentCard));
  const paying = card.pay(purchase, { token: 'new.pays.card' });
  await closeDialog(app);
  await paying;

  // The house stores it after it was asked, and before it answers.
  const match = 'GET /dozVesko/users';
  const { cards } = house.people.byEmail(account)!;
  const stored = cards.length;
  const answer = gate();
  house.rules.add({ match, times: 1, until: answer.opened });
  // The shifts of 5000 and 60_000 below add up to 65_000. The card is stored by then, but
  // registrations that run 66_000 behind don't show it yet, so the app has to go on asking before
  // it tells.
  house.payments.levers.lag = 60_000;
  house.log.clear();
  house.clock.set({ shift: 5000 });
  await expect.poll(() => house.log.read({ match })).toHaveLength(1);
  house.clock.set({ shift: 60_000 });
  await expect.poll(() => cards).toHaveLength(stored + 1);
  answer.open();
  await expect.poll(() => told.mock.calls).toEqual([[false]]);
});

test('a payment that can’t even be sent is not open', async () => {
  const { payment, pay } = await open();
  // Replaced only after the app has started. The sole difference from the usual window is the
  // empty screen, so the payment fails while it is being prepared and must leave nothing open.
  vi.stubGlobal('window', { location: { origin: 'http://localhost' }, screen: {} });
  await expect(pay()).rejects.toThrow();
  expect(payment.state).toBe('ready');
});

test('a sale that has failed to load is loaded again for a payment', async () => {
  const { app, payment, pay } = await open();
  // Only the first load fails. Paying has to ask again, since reusing the stored error would
  // reject the payment although the sale can be had.
  house.rules.add({ match: 'GET /dozVesko/sale/{id}', times: 1, status: 503 });
  // Its page shows the failure.
  onTestFinished(app.subscribe(saleProvider(purchase.saleId), () => {}));
  await expect.poll(() => app.read(saleProvider(purchase.saleId)).kind).toBe('error');
  const paying = pay();
  await closeDialog(app);
  await paying;
  expect(payment.state).toBe('unknown');
});

test('bids that move a limit neither pay for it nor keep a payment from being tried again', async () => {
  const registration = house.people.byEmail(account)!.registrations.get(purchase.saleId)!;
  // Each raise opens €266.67.
  registration.sale.admission.coverage = 37.5;
  const { app, payment, told, pay } = await open();
  const before = await limitOf(app);
  // The house takes the payment but its answer is cut off, so the app is left without an id and
  // with a limit that other things move too.
  house.rules.add({ match: 'POST /coverage', times: 1, after: true, cut: true });
  await pay();
  expect(payment.state).toBe('unknown');

  const reads = () => house.log.read({ match: 'GET /dozVesko/registrations' }).length;
  // Waits for at least three further reads. One may have been under way before the limit moved, so
  // a single one wouldn't prove that the change was seen.
  const settle = async () => {
    const count = reads();
    await expect.poll(reads).toBeGreaterThan(count + 2);
  };
  // One move is larger than what the raise opens and the other goes down. Each is taken back
  // before the next, so the limit ends where it began.
  for (const moved of [700, -200]) {
    registration.limit! += moved;
    await settle();
    expect(payment.state).toBe('unknown');
    registration.limit! -= moved;
  }
  expect(told).not.toHaveBeenCalled();

  house.payments.decide(house.payments.books()[0]!.id, true);
  house.clock.set({ shift: 5000 });
  // With a coverage of 37.5 percent, 100 opens 100 / 0.375 = 266.67, which shows in the standing
  // as 267.
  await expect.poll(() => told.mock.calls).toEqual([[{ kind: 'paid', standing: before + 267 }]]);
});

test.each(['the first look', 'a second look', 'a bid'])(
  'a raise that was bought elsewhere while its tap waited is neither charged nor called paid, if only %s tells',
  async (teller) => {
    const { app, payment, told, pay } = await open('123');
    const limit = app.read(remainingLimitProvider(purchase.saleId).notifier);
    const before = await limitOf(app);
    const answer = gate();
    const match = 'GET /dozVesko/registrations';
    house.rules.add({ match, times: 1, after: true, until: answer.opened });
    house.log.clear();
    const paying = pay();
    // Without this wait the limit moves before the first read has got through. With it, the read
    // has already been handled, and the answer held back still carries the old limit.
    if (teller !== 'the first look') await expect.poll(() => house.log.read({ match })).toHaveLength(1);
    house.people.byEmail(account)!.registrations.get(purchase.saleId)!.limit! += 500;
    if (teller === 'a second look') skipped += 2 * pollEvery;
    else limit.hear(before + 500);
    answer.open();
    await paying;
    // The buyer chose the amount with the old limit in view, so the tap is dropped before anything
    // is sent. It isn't called paid either, since this payment didn't bring the change.
    expect(told.mock.calls).toEqual([[{ kind: 'outdated' }]]);
    expect(payment.state).toBe('ready');
    expect(house.payments.books()).toEqual([]);

    // With the new limit before their eyes they may want as much again.
    void pay();
    await expect.poll(() => house.payments.books()).toHaveLength(1);
  },
);

test('a second try is not sent when the first goes through while it is being prepared', async () => {
  const { app, payment, told, pay } = await open();
  const before = await limitOf(app);
  // The house would take a second payment here, so the app itself has to notice in time that the
  // first went through.
  house.payments.levers.oneByOne = false;
  const paying = pay();
  await closeDialog(app);
  await paying;
  payment.tryAgain();

  const match = 'GET /dozVesko/registrations';
  const reads = () => house.log.read({ match }).length;
  // Counted before the second try, so that the poll below waits for a read that comes after it and
  // not for an earlier one.
  const count = reads();
  const answer = gate();
  house.rules.add({ match, times: 1, until: answer.opened });
  void pay();
  await expect.poll(reads).toBeGreaterThan(count);
  const [first] = await keptPayments.of(house.people.byEmail(account)!.id);
  house.payments.decide(first!.paymentId!, true);
  house.clock.set({ shift: 5000 });
  // The app must know of the success before the held read is let go; only then does the second try
  // meet a finished first payment halfway through its preparation.
  await expect.poll(() => app.read(paymentStateOf(first!))).toBe('success');
  answer.open();
  // One outcome is told for both tries, with the 500 of a single raise, and the books have one
  // entry.
  await expect.poll(() => told.mock.calls).toEqual([[{ kind: 'paid', standing: before + 500 }]]);
  expect(house.payments.books()).toHaveLength(1);
});
