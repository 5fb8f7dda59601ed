/*
 * Runs the address form against a started app with a pretend house, from typing through saving to
 * the user's record. Most cases go through open(), which prepares the record, signs in and hands
 * back the form with a check of its validity. The draft case starts the app anew several times
 * instead, over one shared storage. Records are changed directly in the house, so the app learns
 * of a change after sign-in once the user's details are invalidated.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import type { DozUser } from '#backend/api/user';
import { userDetailsProvider } from '#backend/session';
import type { Container } from '#state/provider';
import { updateUserProvider } from '#stores/user/user';
import type { House } from '../../../house/house';
import { password } from '../../../house/seed/people';
import { startApp } from '../../../tests/start-app';
import { saveDraft } from '../keep-draft';
import { areValid, deliverToMainAddress, postalAddressFormProvider } from './postal-address-form';

let house: House;
let app: Container;

beforeEach(async () => {
  ({ app, house } = await startApp());
});

/**
 * The record is changed before signing in, so the first details that arrive already contain it.
 * They are awaited before the form is read, because the notifier fills its fields from whatever is
 * loaded when it is built.
 */
async function open(email: string, isDelivery = false, record: Record<string, unknown> = {}) {
  Object.assign(house.people.byEmail(email)!.record, record);
  await app.read(updateUserProvider).signInThenUpdateUser(email, password);
  const user = () => app.read(userDetailsProvider.future) as Promise<DozUser>;
  await user();
  app.listen(postalAddressFormProvider(isDelivery), () => {});
  const form = app.read(postalAddressFormProvider(isDelivery).notifier);
  // Reads the fields and the user anew at each call, so one test can follow the answer through
  // several edits.
  const isValid = async (isForSale = false) =>
    areValid(form.state.fields, await user(), { isDelivery, isForSale });
  return { form, user, isValid };
}

test('the main address is the delivery address too, emptied fields included, until there is another', async () => {
  // The two complements differ in case alone, which must not count as a separate delivery address.
  const record = { additionalAddress: 'Porte 4', additionalAddressDeliv: 'PORTE 4', city: 'Évreux' };
  const { form, user, isValid } = await open('buyer@example.test', false, record);
  // The emptied complement has to be sent as an empty text, or 'Porte 4' would stay in the record.
  // The city isn't typed here and travels along from the record.
  form.updateFields({ adress: '2, quai des Ventes', adressComplement: '' });
  expect(await isValid()).toBe(true);
  await form.send();
  const saved = { address: '2, quai des Ventes', additionalAddress: '', city: 'Évreux' };
  const copied = { addressDeliv: '2, quai des Ventes', additionalAddressDeliv: '', cityDeliv: 'Évreux' };
  expect(await user()).toMatchObject({ ...saved, ...copied, isAddressDelivSameAsAddress: true });

  app.listen(postalAddressFormProvider(true), () => {});
  const delivery = app.read(postalAddressFormProvider(true).notifier);
  delivery.updateFields({ adress: '5, rue du Port' });
  await delivery.send();
  // Saving the delivery form sets the flag to false and leaves the main address as it was.
  const other = { addressDeliv: '5, rue du Port', isAddressDelivSameAsAddress: false };
  expect(await user()).toMatchObject({ ...saved, ...other });

  // The streets now differ, '5, rue du Port' against '2, quai des Ventes', so a new main address
  // no longer takes the delivery address with it.
  form.updateFields({ adress: '3, quai des Ventes' });
  await form.send();
  expect(await user()).toMatchObject({ address: '3, quai des Ventes', ...other });

  // Left unsent on purpose: deliverToMainAddress copies from the user's record, so 'half typ' must
  // not turn up in the delivery address.
  form.updateFields({ adress: 'half typ' });
  await deliverToMainAddress(app, await user());
  const main = { addressDeliv: '3, quai des Ventes', isAddressDelivSameAsAddress: true };
  expect(await user()).toMatchObject({ address: '3, quai des Ventes', ...main });
});

test('what was typed outlives a reload of the record and a failed save', async () => {
  const { form, user } = await open('half@example.test');
  // The street alone is typed. The reload may therefore bring in the new city, but must not
  // overwrite the street.
  form.updateFields({ adress: '2, quai des Ventes' });
  Object.assign(house.people.byEmail('half@example.test')!.record, { city: 'Lyon' });
  app.invalidate(userDetailsProvider);
  await user();
  await expect.poll(() => form.state.fields.city).toMatchObject({ value: 'Lyon' });
  // One save fails with 503. The form then has to leave 'update', or the next updateFields would
  // be ignored, and the street has to stay typed because it is cleared after a success alone.
  house.rules.add({ match: 'PATCH /dozVesko/users/{id}', times: 1, status: 503 });
  await expect(form.send()).rejects.toThrow();
  form.updateFields({ city: 'Paris' });
  // The first send switches to 'update' before it awaits anything, so the second finds the form
  // busy and returns false without a request.
  expect(await Promise.all([form.send(), form.send()])).toEqual([true, false]);
  expect(await user()).toMatchObject({ address: '2, quai des Ventes', city: 'Paris' });
});

test('a reload keeps what was typed for whom it was, not for who has signed in since', async () => {
  const kept = new Map<string, string>();
  vi.stubGlobal('sessionStorage', {
    getItem: (key: string) => kept.get(key) ?? null,
    setItem: (key: string, text: string) => kept.set(key, text),
    removeItem: (key: string) => kept.delete(key),
  });
  onTestFinished(() => void vi.unstubAllGlobals());
  const reload = async (account: string) => {
    // A page that is gone writes no more, but leaves what it kept.
    const left = [...kept];
    // Disposing removes the form's draft from the storage, which a real reload wouldn't do. That
    // is why the entries are copied before and put back after.
    app.dispose();
    for (const [key, text] of left) kept.set(key, text);
    // The same house goes into the next app, so accounts and records carry on.
    ({ app } = await startApp(account, house));
    // The account's steps open before their forms do.
    saveDraft(app, 'steps', {});
    app.listen(postalAddressFormProvider(false), () => {});
    return app.read(postalAddressFormProvider(false).notifier);
  };
  (await reload('buyer@example.test')).updateFields({ adress: '2, quai des Ventes' });
  const typed = { adress: { value: '2, quai des Ventes' } };
  expect((await reload('buyer@example.test')).draft).toMatchObject(typed);
  // The draft's owner is another user now, so it is cleared before the form can take it.
  expect((await reload('pro@example.test')).draft).toEqual({});
  // The text was deleted when the other account came in, not merely hidden, so its writer doesn't
  // get it back either.
  expect((await reload('buyer@example.test')).draft).toEqual({});
});

test('professionals name only what their company does not bring along', async () => {
  const record = { professional: true, documents: [] };
  const { form, user, isValid } = await open('new@example.test', false, record);
  // Without an address or a finished company the country is the one required field, and it is
  // still empty.
  expect(await isValid()).toBe(false);
  form.updateFields({ country: '28' });
  expect(await isValid()).toBe(true);
  // A sale asks for the whole address: street, postal code and city are missing.
  expect(await isValid(true)).toBe(false);
  // '75' is the code the form holds for France, which adds the postal code to what is required.
  form.updateFields({ country: '75' });
  expect(await isValid()).toBe(false);
  form.updateFields({ postalCode: '75009' });
  expect(await isValid()).toBe(true);
  // The city isn't required here, but a wrong text blocks the save even in an optional field.
  form.updateFields({ city: '4' });
  expect(await isValid()).toBe(false);
  form.updateFields({ city: 'Paris' });
  // With the company done nobody else would ask for the street.
  house.people.byEmail('new@example.test')!.record.idCheckStatus = 'VALID';
  app.invalidate(userDetailsProvider);
  await user();
  // The address is no longer left to the company, so the street joins the country and the postal
  // code as required.
  expect(await isValid()).toBe(false);
  form.updateFields({ adress: '9, rue des Enchères' });
  expect(await isValid()).toBe(true);
});
