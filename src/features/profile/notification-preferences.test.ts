/*
 * Runs the notice and newsletter notifiers against a house whose rules can fail, delay or hold
 * back single requests. The tests fire changes without waiting, then compare what the app shows
 * with what the house has stored or logged. What they guard is order: changes that overlap each
 * other, a reload or a change of user.
 */
import { beforeEach, expect, test } from 'vitest';
import { authProvider, userDetailsProvider } from '#backend/session';
import { dataOf } from '#state/async';
import type { Container } from '#state/provider';
import { updateUserProvider } from '#stores/user/user';
import type { House } from '../../../house/house';
import { password } from '../../../house/seed/people';
import { gate } from '../../../tests/gate';
import { startApp } from '../../../tests/start-app';
import { newsletterStatusProvider } from './newsletters';
import {
  notificationPreferencesNotifierProvider,
  preferenceForTypeProvider,
} from './notification-preferences';

let house: House;
let app: Container;

// Each test starts from its own startApp, signed in as the buyer, so rules and changes are not
// carried over through these variables.
beforeEach(async () => {
  ({ app, house } = await startApp());
  await app.read(updateUserProvider).signInThenUpdateUser('buyer@example.test', password);
});

/**
 * Reads what the switches would show right now, pending changes included.
 */
const shown = (type: 'newAlert' | 'wonLot') => app.read(preferenceForTypeProvider(type));

test('quick taps all count, and a failure takes back only its own', async () => {
  const provider = notificationPreferencesNotifierProvider;
  const notifier = app.read(provider.notifier);
  // Nothing is known yet, so nothing can be changed.
  await notifier.updateEmailForType('newAlert', false);
  // The early call must resolve without having sent anything.
  expect(house.log.read({ match: 'notification-preferences/update' })).toEqual([]);
  await expect.poll(() => dataOf(app.read(provider))?.get('newAlert')).toBe('BOTH');

  // Updates are sent one at a time in the order of the taps, so the single failure hits the first
  // one, wonLot.
  house.rules.add({ match: 'POST /notification-preferences/update', status: 500, times: 1 });
  // Started together on purpose. For newAlert the second tap must build on the first: BOTH becomes
  // MOBILE, then NONE.
  const changes = [
    notifier.updateMobileForType('wonLot', false),
    notifier.updateEmailForType('newAlert', false),
    notifier.updateMobileForType('newAlert', false),
  ];
  // Checked before any answer is awaited, so this is the state shown at once.
  expect(shown('newAlert')).toEqual({ email: false, mobile: false });
  expect(shown('wonLot')?.mobile).toBe(false);
  await Promise.all(changes);
  // Only the refused change is taken back; both changes to newAlert stand.
  expect(shown('wonLot')?.mobile).toBe(true);
  expect(shown('newAlert')).toEqual({ email: false, mobile: false });
  await notifier.loadPreferences();
  expect(shown('newAlert')).toEqual({ email: false, mobile: false });

  // The rule covers the loads before and after the change. From NONE, the phone switched on gives
  // MOBILE, and the second load must leave it so.
  house.rules.add({ match: 'GET /notification-preferences', behind: 3000, times: 2 });
  await notifier.loadPreferences();
  await notifier.updateMobileForType('newAlert', true);
  await notifier.loadPreferences();
  expect(shown('newAlert')).toEqual({ email: false, mobile: true });

  // An answer that is older than a change must not undo it.
  house.rules.add({
    match: 'GET /notification-preferences',
    patch: { preferences: { newAlert: 'NONE' } },
    delay: 200,
  });
  // Not awaited yet: the load is asked before the change and answered late with NONE.
  const load = notifier.loadPreferences();
  await notifier.updateMobileForType('newAlert', true);
  await load;
  expect(shown('newAlert')?.mobile).toBe(true);
});

test('a choice that waits for another goes to nobody who signs in meanwhile', async () => {
  const provider = notificationPreferencesNotifierProvider;
  const notifier = app.read(provider.notifier);
  await expect.poll(() => app.read(provider).kind).toBe('data');
  // Holds the first update open, so that the second is still queued while the user changes.
  const line = gate();
  house.rules.add({ match: 'POST /notification-preferences/update', until: line.opened, times: 1 });
  void notifier.updateMobileForType('wonLot', false);
  const waiting = notifier.updateEmailForType('newAlert', false);
  await app.read(authProvider.notifier).signOut();
  await app.read(authProvider.notifier).signIn('pro@example.test', password);
  line.open();
  await waiting;
  // The queued change would have turned BOTH into MOBILE had it been sent for the new user.
  expect(house.people.byEmail('pro@example.test')!.preferences.newAlert).toBe('BOTH');
});

test('a newsletter shows what the house has once quick changes have failed', async () => {
  const newsletter = newsletterStatusProvider('brisel');
  app.listen(newsletter, () => {});
  const toggle = () => app.read(newsletter.notifier).toggleNewsletter();
  const readRecord = async () => {
    app.invalidate(userDetailsProvider);
    await app.read(userDetailsProvider.future);
  };
  await expect.poll(() => app.read(newsletter)).toBe(true);
  // One refusal for each of the two taps. They wish for false and then true, and both must report
  // false.
  house.rules.add({ match: 'PATCH /dozVesko/users/{id}', status: 500, times: 2 });
  expect(await Promise.all([toggle(), toggle()])).toEqual([false, false]);
  expect(app.read(newsletter)).toBe(true);
  house.rules.set([{ match: 'GET /dozVesko/users', behind: 3000 }]);
  await readRecord();
  // Left open while the record is read again. The poll makes sure that the house has the change
  // before that read starts.
  const toggled = toggle();
  await expect.poll(() => house.people.byEmail('buyer@example.test')!.record.newsletterKvp).toBe(false);
  await readRecord();
  expect(app.read(newsletter)).toBe(false);
  // This tap wishes for true and is refused, so the display must go back to false, the last value
  // the house took.
  house.rules.add({ match: 'PATCH /dozVesko/users/{id}', status: 500, times: 1 });
  expect(await toggle()).toBe(false);
  expect(app.read(newsletter)).toBe(false);
  expect(await toggled).toBe(true);
  await expect.poll(() => dataOf(app.read(userDetailsProvider))?.newsletterKvp).toBe(false);
});

test('a newsletter switched on by mistake and off again is off at the house at once', async () => {
  const newsletter = newsletterStatusProvider('partners');
  app.listen(newsletter, () => {});
  const toggle = () => app.read(newsletter.notifier).toggleNewsletter();
  await app.read(userDetailsProvider.future);
  const { record } = house.people.byEmail('buyer@example.test')!;
  // Two taps lead back to the starting value, whichever it was.
  const before = record.newsletterPartner ?? false;
  const answer = gate();
  // Holds back the record that is read after a change. Both PATCH requests must still arrive,
  // which shows that the second does not wait for that read.
  house.rules.add({ match: 'GET /dozVesko/users', until: answer.opened });
  void toggle();
  void toggle();
  await expect.poll(() => house.log.read({ match: 'PATCH /dozVesko/users' })).toHaveLength(2);
  await expect.poll(() => record.newsletterPartner).toBe(before);
  answer.open();
  expect(app.read(newsletter)).toBe(before);
});
