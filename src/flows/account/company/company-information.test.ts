/*
 * Drives the company notifier through a started app and checks both its state and the record that
 * the house ends up with. Each test gets a new house; open() prepares the user's record and starts
 * the app, so it has to run before find(), which searches and selects. Rules added to the house
 * slow down or fail a single request, which is how late answers and retries are brought about.
 */
import { beforeEach, expect, test } from 'vitest';
import { authProvider, userDetailsProvider } from '#backend/session';
import { dataOf } from '#state/async';
import type { Container } from '#state/provider';
import { authStepsProvider } from '#stores/user/auth-steps';
import { updateUserProvider } from '#stores/user/user';
import { createHouse, type House } from '../../../../house/house';
import { password } from '../../../../house/seed/people';
import { startApp } from '../../../../tests/start-app';
import { personalInformationsProvider } from '../personal-informations';
import { companyInformationNotifierProvider } from './company-information';

const email = 'new@example.test';
let house: House;
let app: Container;
beforeEach(() => {
  house = createHouse();
});

/**
 * A function, because the house is replaced before each test and the record has to be looked up in
 * the current one.
 */
const record = () => house.people.byEmail(email)!.record;
const state = () => app.read(companyInformationNotifierProvider);
const value = () => dataOf(state());

/**
 * The record is changed before the app starts, so the first details loaded are already those of a
 * professional. They are awaited because the notifier ignores typing until it knows the user's
 * country. Without a country it takes the French form.
 */
async function open(country?: string) {
  Object.assign(record(), { professional: true, country });
  ({ app } = await startApp(email, house));
  await app.read(userDetailsProvider.future);
  return app.read(companyInformationNotifierProvider.notifier);
}

/**
 * The text must match exactly one company, since the poll waits for a list of one. Polling also
 * covers the pause after typing. Object() turns an undefined value into an empty object, so that
 * reading companies doesn't throw before there is a state.
 */
async function find(text: string) {
  const notifier = app.read(companyInformationNotifierProvider.notifier);
  notifier.updateQuery(text);
  await expect.poll(() => Object(value()).companies?.length).toBe(1);
  notifier.selectCompany(Object(value()).companies[0]);
  return notifier;
}

test('a French company is found by its number and brings its whole address along', async () => {
  const notifier = await open();
  // Two characters are below the minimum of three and start no search, so the log holds one
  // request, for the whole number.
  notifier.updateQuery('90');
  const log = () => house.log.read({ match: 'company/search' });
  await find('901234561');
  expect(log()).toHaveLength(1);
  notifier.selectExecutive(Object(value()).executives[1]);
  expect(await notifier.save()).toBe(true);
  expect(record()).toMatchObject({
    ...{
      company: 'Galerie du Sablier',
      siret: '901234561',
      firstName: 'Marc',
      birthDate: '1976-11-03T00:00:00Z',
    },
    ...{ address: '12, rue du Sablier', zipCode: '75003', city: 'Paris', country: '75' },
  });
  // The company's address went into the record with the save, so the user isn't asked for one.
  expect(await app.read(authStepsProvider.future)).not.toContain('address');
  expect(value()).toMatchObject({ kind: 'selected' });

  const corrected = { address: '14, rue du Sablier', addressDeliv: '14, rue du Sablier' };
  await app.read(updateUserProvider).edit(corrected);
  // save() goes by the user's details, so they have to be read again to contain the corrected
  // address. Choosing another executive of the same company must then leave that address alone.
  app.invalidate(userDetailsProvider);
  notifier.selectExecutive(Object(value()).executives[0]);
  expect(await notifier.save()).toBe(true);
  expect(record()).toMatchObject({ firstName: 'Claire', ...corrected });
  await find('verrier');
  notifier.selectExecutive(Object(value()).executives[0]);
  // The record can't be read just now.
  house.rules.add({ match: 'GET /dozVesko/users', status: 500, times: 1 });
  // The next read of the details fails once, and save() falls back on those it had before. That is
  // enough to replace the address with the new company's.
  app.invalidate(userDetailsProvider);
  expect(await notifier.save()).toBe(true);
  expect(record()).toMatchObject({ address: '4, place Verrier', zipCode: '75009' });
  // Where lots went to the main address they still do.
  expect(record()).toMatchObject({ addressDeliv: '4, place Verrier', zipCodeDeliv: '75009' });
});

test('a company without an address leaves users their own', async () => {
  const own = {
    address: '18, rue des Lilas',
    zipCode: '75011',
    city: 'Paris',
    addressDeliv: '3, quai du Port',
  };
  // Set before open(), which loads the details that save() compares with.
  Object.assign(record(), own);
  const notifier = await open();
  await find('orfila');
  notifier.selectExecutive(Object(value()).executives[0]);
  expect(await notifier.save()).toBe(true);
  expect(record()).toMatchObject({ company: 'Cabinet Orfila', ...own });
});

test('the house keeps whom the user chose last, however slow the line is', async () => {
  const notifier = await open();
  await find('sablier');
  notifier.selectExecutive(Object(value()).executives[0]);
  house.rules.add({ match: 'PATCH /dozVesko/users/{id}', delay: 1500, times: 1 });
  // Not awaited: the first save is held up for 1500 ms while another company is found and saved.
  const first = notifier.save();
  await find('verrier');
  notifier.selectExecutive(Object(value()).executives[0]);
  // Both answers are true, as both writes succeeded, though the first no longer has a say in what
  // is shown. The record shows that the second write came last.
  expect(await Promise.all([first, notifier.save()])).toEqual([true, true]);
  expect(record()).toMatchObject({ company: 'Galerie Verrier', lastName: 'Verrier' });
  expect(value()).toMatchObject({ company: { name: 'Galerie Verrier' } });
});

test('the full record of a foreign company is asked for again when it did not come', async () => {
  await open('28');
  house.rules.add({ match: 'GET /dozVesko/users/pro/company/{duns}', status: 500, times: 1 });
  const notifier = await find('zonne');
  // selectCompany() starts loading the executives without waiting for them, so the failure has to
  // be polled for.
  await expect.poll(() => state().kind).toBe('error');
  expect(value()).toMatchObject({ company: { name: 'Atelier Zonneveld' }, executives: undefined });
  // The rule was good for one failure, so this second request gets through.
  await notifier.loadExecutives();
  expect(value()).toMatchObject({ executives: [{ firstName: 'Lotte' }] });
});

test('a search that waits for the end of the typing goes by the method chosen last', async () => {
  const notifier = await open('28');
  notifier.updateQuery('BE0123');
  // Called within the 300 ms pause: the timer set by the typing goes on, and the search reads the
  // method when it fires. Hence one request, by number.
  notifier.setUseRegistrationNumber(true);
  await expect
    .poll(() => Object(value()).companies)
    .toMatchObject([{ company: { name: 'Atelier Zonneveld' } }]);
  expect(house.log.read({ match: 'company/search' })).toHaveLength(1);
  expect(value()).toMatchObject({ useRegistrationNumber: true });
});

test('an answer to an older question changes nothing', async () => {
  const notifier = await open();
  house.rules.add({ match: 'GET /dozVesko/users/pro/company/search', delay: 600, times: 1 });
  notifier.updateQuery('lanoix');
  // Called directly to get the slow request out at once, without the pause after typing.
  void notifier.search();
  await find('sablier');
  // The wait of 700 ms outlasts the delay of 600 ms, so the old answer has had time to arrive and
  // be ignored.
  await new Promise((resolve) => setTimeout(resolve, 700));
  expect(value()).toMatchObject({ kind: 'selected', company: { name: 'Galerie du Sablier' } });

  expect(await notifier.switchToPersonalAccount()).toBe(true);
  expect(record()).toMatchObject({ professional: false, company: '' });
  expect(await app.read(authStepsProvider.future)).toEqual(
    expect.arrayContaining(['personalInformation', 'address']),
  );
});

test('nothing that one user typed is left for the next', async () => {
  await open();
  await find('sablier');
  const person = () => app.read(personalInformationsProvider);
  app.read(personalInformationsProvider.notifier).updatePersonalForm({ firstname: 'Claire' });
  await app.read(authProvider.notifier).signOut();
  expect(person()).toEqual({ kind: 'notStarted' });
  // Entered while nobody is signed in, this has to survive the sign-in that follows, whereas the
  // first name from before the sign-out must be gone.
  app.read(personalInformationsProvider.notifier).updatePersonalForm({ acceptsBriselNewsletter: true });
  await app.read(authProvider.notifier).signIn('pro@example.test', password);
  expect(person()).toMatchObject({ acceptsBriselNewsletter: true, firstname: { kind: 'empty' } });
  // Polled because the form appears only once the new user's details are there.
  await expect.poll(value).toMatchObject({ kind: 'frenchForm', query: { kind: 'empty' } });
});
