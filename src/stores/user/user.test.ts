/*
 * Follows accounts through signing in, switching, signing out and editing, against a house whose
 * answers the tests can delay, alter or withhold. The tests share two concerns: that nothing of
 * one user reaches the next, and that the user's record shows a change at once whatever the house
 * answers. The app starts as a guest, so each test signs in by itself, and requests are checked
 * through the house's log.
 */
import { beforeEach, expect, test } from 'vitest';
import { authProvider, isAuthenticatedProvider, userDetailsProvider } from '#backend/session';
import { wait } from '#platform/timer';
import { notificationsServiceProvider } from '#services/notifications';
import { sharedPreferencesProvider, VantorelPreferenceKey } from '#services/preferences';
import { type AsyncValue, dataOf } from '#state/async';
import type { Container, Provider } from '#state/provider';
import type { House } from '../../../house/house';
import { password } from '../../../house/seed/people';
import { severeRecords } from '../../../tests/severe';
import { startApp } from '../../../tests/start-app';
import { getBiddedLotsProvider } from '../bidding/bidded-lots';
import { getSaleRegistrationProvider } from '../bidding/registrations';
import { userBidsNotifierProvider } from '../bidding/user-bids';
import { orderBySalesInformationProvider, wonBidsProvider } from '../bidding/won-lots';
import { myLotsForSaleProvider } from '../catalogue/sale';
import { authStepsProvider } from './auth-steps';
import { favoritesIdProvider } from './favorites';
import { favoritesByPeriodProvider } from './followed-lots';
import { updateUser } from './update-user';
import { updateUserProvider } from './user';
import { shouldDisplayMatureProvider, viewerProvider } from './viewer';

let house: House;
let app: Container;

beforeEach(async () => {
  ({ app, house } = await startApp());
});
const signIn = (email: string) => app.read(updateUserProvider).signInThenUpdateUser(email, password);
const requests = (match: string) => house.log.read({ match }) as { body?: unknown }[];

test('after signing in everything is the user’s at once, with or without pushes', async () => {
  const reports = severeRecords();
  // Set while still a guest, so that the check after signing in can show that the choice is not
  // carried over to the account.
  await app.read(sharedPreferencesProvider).setBool(VantorelPreferenceKey.shouldDisplayMatureContent, true);
  await expect(signIn('nobody@example.test')).rejects.toThrow();
  // A refused sign-in is left to the caller as a rejection and is not logged as severe.
  expect(reports).toEqual([]);
  expect(await app.read(getSaleRegistrationProvider(201).future)).toBeUndefined();

  await signIn('buyer@example.test');
  expect(app.read(isAuthenticatedProvider)).toBe(true);
  expect(await app.read(getSaleRegistrationProvider(201).future)).toMatchObject({ saleId: 201 });
  // The device has no token yet, so updateUserEndpoint throws inside its own try and logs once,
  // while the sign-in still succeeds.
  expect(reports).toHaveLength(1);
  await expect
    .poll(() => app.read(shouldDisplayMatureProvider))
    .toMatchObject({ value: false, isLoading: false });

  app.read(notificationsServiceProvider).token = 'this device';
  await signIn('buyer@example.test');
  // Exactly one request for two sign-ins: the first stopped at the absent token before it reached
  // the house.
  expect(requests('endpoint/update')).toMatchObject([{ body: { channel: 'GCM', token: 'this device' } }]);
});

test('what one user allowed to be shown is hidden from the next, also from a new one', async () => {
  await signIn('buyer@example.test');
  const preferences = app.read(sharedPreferencesProvider);
  await preferences.setBool(VantorelPreferenceKey.shouldDisplayMatureContent, true);
  const isShown = () => app.read(viewerProvider).showsMature;
  await expect.poll(isShown).toBe(true);
  await app.read(authProvider.notifier).signOut();
  // Read without polling: mature content must be hidden as soon as signOut resolves, while the
  // stored preference may follow a little later.
  expect(isShown()).toBe(false);
  await expect
    .poll(() => preferences.maybeGetBool(VantorelPreferenceKey.shouldDisplayMatureContent))
    .toBe(false);
});

test('nothing of one user shows to the next until their own has loaded', async () => {
  await signIn('buyer@example.test');
  const own: Record<string, Provider<AsyncValue<unknown>>> = {
    bids: userBidsNotifierProvider,
    biddedLots: getBiddedLotsProvider,
    biddedLotsBySale: orderBySalesInformationProvider,
    followedLots: favoritesByPeriodProvider('future'),
    hearts: favoritesIdProvider,
    lotsOfSale: myLotsForSaleProvider(201),
    purchases: wonBidsProvider,
    record: userDetailsProvider,
  };
  // Listening keeps these providers in use across the change of user, so that values left over
  // from the buyer would be found.
  for (const one of Object.values(own)) app.listen(one, () => {});
  const known = () => Object.keys(own).filter((name) => dataOf(app.read(own[name]!)) !== undefined);
  await expect.poll(known).toEqual(Object.keys(own));
  // Goes straight from one user to the other with no sign-out between, so no guest state clears
  // things on the way.
  await app.read(authProvider.notifier).signIn('pro@example.test', password);
  // Not polled on purpose: a later look could find the new user's own data, which is allowed.
  expect(known()).toEqual([]);
});

test('the record takes only what a step asked for', async () => {
  await signIn('new@example.test');
  const edits = () => requests('PATCH /dozVesko/users').map(({ body }) => body);
  const update = app.read(updateUserProvider);
  await update.updatePersonalInformationsAfterSignUp({ newsletterKvp: true, newsletterPartner: false });
  // Besides the two newsletter choices only the language goes along; a field nobody asked to
  // change would make this comparison fail.
  expect(edits()).toEqual([{ newUser: { lang: 'EN', newsletterKvp: true, newsletterPartner: false } }]);

  await app.read(userDetailsProvider.future);
  const names = { firstName: 'Zoé', lastName: 'Marchand', professional: false };
  await updateUser(app, { ...names, birthDate: '1980-11-05T00:00:00.000Z' });
  // The date was sent with ".000" and is expected without it: changeUser prefers the value in the
  // house's answer to the one it sent.
  expect(await app.read(userDetailsProvider.future)).toMatchObject({
    ...names,
    birthDate: '1980-11-05T00:00:00Z',
  });
});

test('a change shows in the record at once, though the house’s answers lag behind or say little', async () => {
  await signIn('half@example.test');
  const match = 'GET /dozVesko/users';
  house.rules.set([{ match, behind: 3000 }]);
  app.invalidate(userDetailsProvider);
  // Loads the record under the lagging rule before any change, so later reads may still get this
  // older state.
  await app.read(userDetailsProvider.future);
  const names = { firstName: 'Zoé', professional: true, birthDate: '1980-11-05T00:00:00.000Z' };
  await updateUser(app, names);
  await updateUser(app, { city: 'Lyon' });
  // The second update must not lose the first. Changes are noted by field name, so firstName and
  // city are both laid over a late answer.
  expect(await app.read(userDetailsProvider.future)).toMatchObject({ firstName: 'Zoé', city: 'Lyon' });
  // The account steps are worked out from the same record, so professional: true has to count
  // there as well.
  expect(await app.read(authStepsProvider.future)).toContain('companyInformation');

  // A house that writes names in capitals, and answers a change with nothing of the record.
  const patch = { firstName: 'ZOÉ' };
  // With "{}" as the answer, changeUser finds no value for a name and falls back to the one it was
  // given.
  house.rules.set([
    { match, patch },
    { match: 'PATCH /dozVesko/users/{id}', after: true, body: '{}' },
  ]);
  await updateUser(app, names);
  // Cleared here so that the count below covers the last update alone.
  house.log.clear();
  // Nor does the register of companies know every birth date.
  await updateUser(app, { ...names, birthDate: undefined });
  // The house keeps saying "ZOÉ" where "Zoé" was sent, so reading until both agree would never
  // end; the limit shows that the reads stop early.
  expect(house.log.read({ match }).length).toBeLessThan(3);
  // An undefined birthDate is skipped when changes are noted, so the date from the update before
  // still stands.
  expect((await app.read(userDetailsProvider.future))?.birthDate).toMatch('1980-11-05');
});

test('one lost answer to the record holds up the next step for some seconds only', async () => {
  await signIn('half@example.test');
  await app.read(userDetailsProvider.future);
  house.rules.add({ match: 'GET /dozVesko/users', hang: true });
  // The edit gets its answer and only the reading hangs. readUser gives up after 5000 ms, so
  // updateUser resolves before the 8000 ms timer can reject.
  await Promise.race([updateUser(app, { city: 'Lyon' }), wait(8000).then(() => Promise.reject())]);
});
