/*
 * Checks what a user may do in a sale, and how that and the remaining limit hold up when requests
 * fail, overlap or the user changes. The first test goes through a table of cases in a bare
 * container whose session and registration providers are overridden, so it needs no requests. The
 * others run a started app against a simulated house: they add rules that delay or fail requests,
 * or change the house's records, and then read the app's providers. These share `app` and `house`,
 * which are set anew before each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { AuctioneerCard } from '#backend/api/auctioneer';
import { RegistrationInfo, RegistrationInfoStatusEnum } from '#backend/api/registration';
import { DozUser, DozUserIdCheckStatusEnum } from '#backend/api/user';
import { authProvider, isAuthenticatedProvider, userDetailsProvider } from '#backend/session';
import { SaleContext } from '#domain/sale-context';
import { retryDelay } from '#platform/timer';
import { errorMonitoringServiceProvider } from '#services/monitoring';
import { Container, override } from '#state/provider';
import { register, remainingLimit } from '../../../house/auctions/registrations';
import type { House } from '../../../house/house';
import { password } from '../../../house/seed/people';
import { gate } from '../../../tests/gate';
import { hurry } from '../../../tests/hurry';
import { startApp } from '../../../tests/start-app';
import {
  getSaleRegistrationProvider,
  isDepositRequiredProvider,
  isRegistrationValidProvider,
  registrationsProvider,
  saleRegistrationProvider,
} from './registrations';
import { remainingLimitProvider } from './remaining-limit';

const now = Math.floor(Date.now() / 1000);

/**
 * Unchanged, this sale is open for registration: it starts 1000 seconds from now and has no
 * deadline. Each case overrides only what it is about.
 */
const sale = (changes: Partial<SaleContext> = {}) =>
  new SaleContext({
    id: 7,
    title: 'Icons',
    coverPhoto: undefined,
    type: 'live',
    status: 'created',
    date: now + 1000,
    fees: 20,
    auctioneerCard: AuctioneerCard.build({ link: { auctioneerId: 13 } }),
    registrationMaxDate: undefined,
    address: undefined,
    ...changes,
  });
const late = { registrationMaxDate: now - 1 };

/**
 * A complete account. The 'incompleteAccount' cases each spoil one thing in it: the phone, the
 * cards or the identity check.
 */
const person = {
  birthDate: '1985-03-14T00:00:00Z',
  address: '18, rue des Lilas',
  phoneConfirmed: true,
  idCheckStatus: DozUserIdCheckStatusEnum.VALID,
  creditCards: [{ id: 1, alias: 'a', date: '2030-01-01' }],
};
const { VALID, REFUSED, PENDING, INCOMPLETE, WAITING_PAYMENT, PRE_REGISTERED } = RegistrationInfoStatusEnum;

const data = <T>(value: T) => ({ kind: 'data', value, isLoading: false }) as const;

/**
 * Leaving out `user` means signed out, and leaving out `registration` means an empty list. A state
 * without data is returned whole, so an unexpected 'loading' or 'error' fails the comparison
 * instead of passing unnoticed.
 */
function derive(
  changes: Partial<SaleContext>,
  user?: Parameters<typeof DozUser.build>[0],
  registration?: Partial<RegistrationInfo>,
) {
  // Sale 7 is also the default of `sale()`, so a registration counts unless a case moves it: with
  // `saleId: 8` the user gets 'canRegister' in spite of the status VALID.
  const base = { id: 1, saleId: 7, coverage: 20, currency: 'EUR' };
  const all = registration ? [RegistrationInfo.build({ ...base, ...registration })] : [];
  const container = new Container([
    override(isAuthenticatedProvider, () => user !== undefined),
    override(registrationsProvider, () => data(all)),
    override(userDetailsProvider, () => data(DozUser.build(user!))),
  ]);
  const state = container.read(saleRegistrationProvider(sale(changes)));
  return state.kind === 'data' ? state.value : state;
}

test('whether a user may bid follows from the sale, the registration and the account, in this order', () => {
  // Both uses expect an amount of 0, but coverage is active only where the registration names a
  // `remainingLimit`: a limit of 0 is not the same as none.
  const registered = (coverageAmount: number, isCoverageActive: boolean) => ({
    kind: 'alreadyRegistered',
    coverageAmount,
    isCoverageActive,
  });
  // Each row holds the expected result, then the arguments of `derive`; a bare string stands for
  // an object with just that `kind`. Rows that meet several conditions fix which one wins. A
  // closed sale is 'ended' even with a valid registration, and a passed deadline gives 'closed' to
  // a signed-out visitor but leaves a registered bidder registered. Of the late rows with
  // `vibStatuses`, 13 equals the sale's `auctioneerId`, 7 works even without an auctioneer card,
  // and 1 changes nothing.
  const cases: [unknown, ...Parameters<typeof derive>][] = [
    ['ended', { status: 'closed' }, person, { status: VALID }],
    ['ended', { type: 'catalog' }],
    ['notAuthenticated', {}],
    ['closed', late],
    ['notAuthenticated', { ...late, type: 'endless' }],
    [registered(0, false), late, person, { status: VALID }],
    [registered(0, true), {}, {}, { status: VALID, remainingLimit: 0 }],
    ['rejected', late, person, { status: REFUSED }],
    ['awaitingVerification', {}, person, { status: PENDING }],
    ['missingInformations', {}, person, { status: INCOMPLETE }],
    ['waitingPayment', {}, person, { status: WAITING_PAYMENT }],
    [
      { kind: 'alreadyPreRegistered', finalizeStartDate: new Date(now * 1000) },
      {},
      person,
      { status: PRE_REGISTERED, depositStartDate: now },
    ],
    ['awaitingVerification', {}, person, { status: PRE_REGISTERED }],
    ['closed', late, { ...person, vibStatuses: [1] }],
    ['canRegister', late, { ...person, vibStatuses: [7] }],
    ['canRegister', { ...late, auctioneerCard: undefined }, { ...person, vibStatuses: [7] }],
    ['canRegister', late, { ...person, vibStatuses: [13] }],
    ['canRegister', {}, person, { saleId: 8, status: VALID }],
    ['incompleteAccount', {}, { ...person, phoneConfirmed: undefined }],
    ['incompleteAccount', {}, { ...person, creditCards: [] }],
    ['incompleteAccount', {}, { ...person, idCheckStatus: DozUserIdCheckStatusEnum.PENDING }],
  ];
  for (const [expected, ...given] of cases) {
    // The arguments serve as the message, since all rows share one test and a failure would
    // otherwise not tell which row it was.
    expect(derive(...given), JSON.stringify(given)).toEqual(
      typeof expected === 'string' ? { kind: expected } : expected,
    );
  }
});

let house: House;
let app: Container;

beforeEach(async () => {
  ({ app, house } = await startApp('buyer@example.test'));
});
// The spies on `Math.random` and `setTimeout` are global and would otherwise reach into the tests
// that follow.
afterEach(() => {
  vi.restoreAllMocks();
});

const list = 'GET /dozVesko/registrations';
/**
 * Flattens two levels into one word: the loading state's kind until there is data, then the
 * registration's own kind.
 */
const kindFor = (saleId: number) => {
  const state = app.read(saleRegistrationProvider(sale({ id: saleId })));
  return state.kind === 'data' ? state.value.kind : state.kind;
};

test('a bidder stays registered when the list fails to load again, and who asked for it hears of it', async () => {
  hurry();
  const report = vi.spyOn(app.read(errorMonitoringServiceProvider), 'captureException');
  expect(kindFor(201)).toBe('loading');
  await app.read(saleRegistrationProvider(sale({ id: 201 })).future);
  const limit = app.read(remainingLimitProvider(201))!;
  expect(limit).toBeGreaterThan(0);
  // Must stay uncalled to the end of the test: no failure, reload or pushed limit may make the
  // registration's validity flicker.
  const heard = vi.fn();
  app.listen(isRegistrationValidProvider(201), heard);

  house.rules.add({ match: list, status: 500, times: 1 });
  // Pushed before the reload that fails. As no newer list arrives, 5 must still be there
  // afterwards.
  app.read(remainingLimitProvider(201).notifier).hear(5);
  app.invalidate(registrationsProvider);
  expect(kindFor(201)).toBe('alreadyRegistered');
  // The future rejects for whoever awaits this reload, while the state read below keeps the
  // earlier registrations.
  await expect(app.read(registrationsProvider.future)).rejects.toThrow();
  expect(report).toHaveBeenCalledTimes(1);
  expect(kindFor(201)).toBe('alreadyRegistered');
  await expect(app.read(getSaleRegistrationProvider(201).future)).resolves.toMatchObject({ saleId: 201 });
  expect(app.read(remainingLimitProvider(201))).toBe(5);

  // A limit pushed while the list is on its way is newer.
  app.invalidate(registrationsProvider);
  // Taken before 6 is pushed, so that the push falls between the request and its answer.
  const reloaded = app.read(registrationsProvider.future);
  app.read(remainingLimitProvider(201).notifier).hear(6);
  await reloaded;
  await expect.poll(() => app.read(registrationsProvider)).toMatchObject({ kind: 'data', isLoading: false });
  expect(app.read(remainingLimitProvider(201))).toBe(6);

  // A second list that was asked for after the push is newer than both.
  house.rules.add({ match: list, delay: 50, times: 1 });
  // The order is the point here: a list is asked for, 7 is pushed, and a list is asked for again.
  // `times: 1` spends the delay on a single request.
  app.invalidate(registrationsProvider);
  app.read(remainingLimitProvider(201).notifier).hear(7);
  app.invalidate(registrationsProvider);
  await app.read(registrationsProvider.future);
  await expect.poll(() => app.read(remainingLimitProvider(201))).toBe(limit);
  // Moves the value away from the list's, or the last poll would pass before the reloaded list had
  // any effect.
  app.read(remainingLimitProvider(201).notifier).hear(6);

  // The house's list is right again, even where it says the same as before.
  app.invalidate(registrationsProvider);
  await app.read(registrationsProvider.future);
  await expect.poll(() => app.read(remainingLimitProvider(201))).toBe(limit);
  expect(heard).not.toHaveBeenCalled();
  await expect(app.read(isDepositRequiredProvider(201).future)).resolves.toBe(false);
});

test('a bidder whose first list fails is registered without anybody asking again', async () => {
  // Keeps the real timer, as the replacement below would otherwise call itself without end.
  const { setTimeout } = globalThis;
  // Retries are recognised by comparing their wait with a fresh `retryDelay()`, which needs the
  // same random number each time. Only those waits shrink to 50 ms; other timers keep theirs.
  vi.spyOn(Math, 'random').mockReturnValue(0.5);
  vi.spyOn(globalThis, 'setTimeout').mockImplementation(((callback: () => void, wait = 0) =>
    setTimeout(callback, wait === retryDelay() ? 50 : wait)) as typeof setTimeout);
  // Every rule works once, so the list fails in four different ways, the last being a body that
  // isn't valid JSON, before it can load.
  for (const failure of [{ status: 500 }, { status: 429 }, { status: 404 }, { body: '{' }]) {
    house.rules.add({ match: list, times: 1, ...failure });
  }
  house.rules.add({ match: 'GET /dozVesko/users', status: 500, times: 2 });
  // Whoever is known before the list has come counts as not registered.
  const user = gate();
  house.rules.add({ match: 'GET /dozVesko/users', until: user.opened });
  const seen = new Set<string>();
  app.listen(saleRegistrationProvider(sale({ id: 201 })), () => seen.add(kindFor(201)));
  await expect.poll(() => kindFor(201)).toBe('alreadyRegistered');
  user.open();
  await expect.poll(() => kindFor(204)).toBe('canRegister');
  // A set keeps the order of first appearance and drops repeats, so this also shows that
  // 'canRegister' never came up for sale 201 along the way.
  expect([...seen]).toEqual(['error', 'alreadyRegistered']);
});

test('whom the house has identified meanwhile is asked about anew', async () => {
  const user = house.people.byEmail('buyer@example.test')!;
  const { saleId } = (await app.read(registrationsProvider.future))[0]!;
  app.listen(registrationsProvider, () => {});
  await app.read(userDetailsProvider.future);
  user.record.idCheckStatus = 'PENDING';
  Object.assign(user.registrations.get(saleId)!, { patch: { status: 'REFUSED' } });
  // Only the user's details are invalidated, not the registrations. 'rejected' can therefore
  // appear only if the changed identity check makes the app fetch the list again.
  app.invalidate(userDetailsProvider);
  await expect.poll(() => kindFor(saleId)).toBe('rejected');
});

test('nothing of one user is left for the next', async () => {
  await app.read(saleRegistrationProvider(sale({ id: 201 })).future);
  const seen: string[] = [];
  app.listen(saleRegistrationProvider(sale({ id: 201 })), () => seen.push(kindFor(201)));
  expect(app.read(remainingLimitProvider(201))).toBeDefined();
  // Without `times` the rule isn't limited to one request, so the next user's list fails too and
  // can't cover up what the former user left behind.
  house.rules.add({ match: list, status: 500 });
  await app.read(authProvider.notifier).signIn('pro@example.test', password);
  // Read right after signing in: the former user's 'alreadyRegistered' must be gone before
  // anything about the new one has loaded.
  expect(kindFor(201)).toBe('loading');
  expect(app.read(remainingLimitProvider(201))).toBeUndefined();
  await expect.poll(() => kindFor(201)).toBe('canRegister');
  await app.read(authProvider.notifier).signOut();
  expect(kindFor(201)).toBe('notAuthenticated');
  expect(seen).toEqual(['loading', 'canRegister', 'notAuthenticated']);
});

test('who follows another user has a limit of their own', async () => {
  const limit = () => app.read(remainingLimitProvider(201));
  const next = house.people.byEmail('pro@example.test')!;
  register(house, next, house.sales.get(201));
  app.listen(remainingLimitProvider(201), () => {});
  // Waits for the first user's limit, so that signing in has a value to replace while the listener
  // stays in place.
  await expect.poll(limit).toBeDefined();
  await app.read(authProvider.notifier).signIn('pro@example.test', password);
  // The expected number comes from the house's own calculation for the second user, not from a
  // fixed figure.
  await expect.poll(limit).toBe(remainingLimit(next, house.sales.get(201)));
});
