import { beforeEach, expect, test } from 'vitest';
import { authProvider, isAuthenticatedProvider, userDetailsProvider } from '#backend/session';
import { wait } from '#platform/timer';
import { notificationsServiceProvider } from '#services/notifications';
import { sharedPreferencesProvider, VantorelPreferenceKey } from '#services/preferences';
import type { Container } from '#state/provider';
import type { House } from '../../../house/house';
import { password } from '../../../house/seed/people';
import { severeRecords } from '../../../tests/severe';
import { startApp } from '../../../tests/start-app';
import { getSaleRegistrationProvider } from '../bidding/registrations';
import { authStepsProvider } from './auth-steps';
import { updateUser } from './update-user';
import { updateUserProvider } from './user';
import { shouldDisplayMatureProvider } from './viewer';

let house: House;
let app: Container;

beforeEach(async () => {
  ({ app, house } = await startApp());
});
const signIn = (email: string) => app.read(updateUserProvider).signInThenUpdateUser(email, password);
const requests = (match: string) => house.log.read({ match }) as { body?: unknown }[];

test('after signing in everything is the user’s at once, with or without pushes', async () => {
  const reports = severeRecords();
  await app.read(sharedPreferencesProvider).setBool(VantorelPreferenceKey.shouldDisplayMatureContent, true);
  await expect(signIn('nobody@example.test')).rejects.toThrow();
  expect(reports).toEqual([]);
  expect(await app.read(getSaleRegistrationProvider(201).future)).toBeUndefined();

  await signIn('buyer@example.test');
  expect(app.read(isAuthenticatedProvider)).toBe(true);
  expect(await app.read(getSaleRegistrationProvider(201).future)).toMatchObject({ saleId: 201 });
  expect(reports).toHaveLength(1);
  await expect
    .poll(() => app.read(shouldDisplayMatureProvider))
    .toMatchObject({ value: false, isLoading: false });

  app.read(notificationsServiceProvider).token = 'this device';
  await signIn('buyer@example.test');
  expect(requests('endpoint/update')).toMatchObject([{ body: { channel: 'GCM', token: 'this device' } }]);
});

test('what one user allowed to be shown is hidden from the next, also from a new one', async () => {
  await signIn('buyer@example.test');
  await app.read(shouldDisplayMatureProvider.future);
  const preferences = app.read(sharedPreferencesProvider);
  await preferences.setBool(VantorelPreferenceKey.shouldDisplayMatureContent, true);
  await app.read(authProvider.notifier).signOut();
  await expect
    .poll(() => preferences.maybeGetBool(VantorelPreferenceKey.shouldDisplayMatureContent))
    .toBe(false);
});

test('the record takes only what a step asked for', async () => {
  await signIn('new@example.test');
  const edits = () => requests('PATCH /dozVesko/users').map(({ body }) => body);
  const update = app.read(updateUserProvider);
  await update.updatePersonalInformationsAfterSignUp({ newsletterKvp: true, newsletterPartner: false });
  expect(edits()).toEqual([{ newUser: { lang: 'EN', newsletterKvp: true, newsletterPartner: false } }]);

  await app.read(userDetailsProvider.future);
  const names = { firstName: 'Zoé', lastName: 'Marchand', professional: false };
  await updateUser(app, { ...names, birthDate: '1980-11-05T00:00:00.000Z' });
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
  await app.read(userDetailsProvider.future);
  const names = { firstName: 'Zoé', professional: true, birthDate: '1980-11-05T00:00:00.000Z' };
  await updateUser(app, names);
  await updateUser(app, { city: 'Lyon' });
  expect(await app.read(userDetailsProvider.future)).toMatchObject({ firstName: 'Zoé', city: 'Lyon' });
  expect(await app.read(authStepsProvider.future)).toContain('companyInformation');

  // A house that writes names in capitals, and answers a change with nothing of the record.
  const patch = { firstName: 'ZOÉ' };
  house.rules.set([
    { match, patch },
    { match: 'PATCH /dozVesko/users/{id}', after: true, body: '{}' },
  ]);
  await updateUser(app, names);
  house.log.clear();
  // Nor does the register of companies know every birth date.
  await updateUser(app, { ...names, birthDate: undefined });
  expect(house.log.read({ match }).length).toBeLessThan(3);
  expect((await app.read(userDetailsProvider.future))?.birthDate).toMatch('1980-11-05');
});

test('one lost answer to the record holds up the next step for some seconds only', async () => {
  await signIn('half@example.test');
  await app.read(userDetailsProvider.future);
  house.rules.add({ match: 'GET /dozVesko/users', hang: true });
  await Promise.race([updateUser(app, { city: 'Lyon' }), wait(8000).then(() => Promise.reject())]);
});
