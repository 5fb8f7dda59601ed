/*
 * Runs the phone notifier inside a started app against a simulated house, and checks both its
 * states and the requests that reach the house. `house.rules` makes chosen requests fail, hang or
 * wait, mostly for one time, and the outbox shows which codes went out. Each test starts with a
 * fresh app and house. Sending can be awaited, but submitting a code returns nothing to wait for,
 * so its outcome is polled.
 */
import { beforeEach, expect, test } from 'vitest';
import { authProvider, userDetailsProvider } from '#backend/session';
import { dataOf } from '#state/async';
import type { Container } from '#state/provider';
import type { House } from '../../../../house/house';
import { password } from '../../../../house/seed/people';
import { gate } from '../../../../tests/gate';
import { startApp } from '../../../../tests/start-app';
import { readPhoneNumber } from './phone-number';
import { phoneValidationProvider } from './phone-validation';

let house: House;
let app: Container;
beforeEach(async () => {
  ({ app, house } = await startApp('new@example.test'));
});

const user = () => house.people.byEmail('new@example.test')!;
const codes = () => house.outbox.letters.filter(({ kind }) => kind === 'sms').map(({ code }) => code!);
const kind = () => app.read(phoneValidationProvider).kind;

async function typed(text: string) {
  const notifier = app.read(phoneValidationProvider.notifier);
  // Awaited, because the end of `initialise` sets the state and would replace a number entered
  // meanwhile.
  await notifier.initialise();
  // With no region given, the first of the list applies: "06 12 34 56 78" is read under FR as
  // +33612345678.
  const { number, isValid } = readPhoneNumber(text);
  notifier.updateNumberPhone(number, isValid);
  return notifier;
}

test('a number is confirmed by the code sent to it, a wrong one first', async () => {
  house.rules.set([{ match: 'GET /dozVesko/users', behind: 1000 }]);
  const notifier = await typed('06 12 34 56 78');
  expect(app.read(phoneValidationProvider)).toMatchObject({ validPhoneNumberInput: true });
  expect(await notifier.sendSMSValidation()).toBe(true);
  expect(house.log.read({ match: 'PATCH /dozVesko/users' })).toMatchObject([
    { body: { newUser: { phone: '+33612345678' } } },
  ]);
  notifier.submitSMSCode('none');
  // The outcome must be in before the next code goes out, since a failed attempt is dropped once a
  // newer one has begun.
  await expect.poll(() => app.read(phoneValidationProvider)).toMatchObject({ otpCodeError: 'invalid' });
  notifier.submitSMSCode(codes()[0]!);
  await expect.poll(kind).toBe('phoneNumberConfirmed');
  expect(user().record).toMatchObject({ phone: '33612345678', phoneConfirmed: true });
  // What comes next goes by what the app knows of it.
  expect(dataOf(app.read(userDetailsProvider))).toMatchObject({ phoneConfirmed: true });
  // A confirmed number answers true without a request, which is why the outbox still holds one
  // code.
  expect(await notifier.sendSMSValidation()).toBe(true);
  expect(codes()).toHaveLength(1);
});

test('a number on record is stored until the house has taken it, and then asked for other codes', async () => {
  // The record leaves out the "+"; the notifier adds it before it compares the two.
  user().record.phone = '33612345678';
  const notifier = app.read(phoneValidationProvider.notifier);
  await notifier.initialise();
  const send = async () => {
    expect(await notifier.sendSMSValidation()).toBe(true);
    return [kind(), codes().length];
  };
  const match = 'PATCH /dozVesko/users/{id}';
  // A code from another day can be at hand.
  house.rules.add({ match, status: 403, times: 1 });
  // The refusal still lets the user go on, because the record already had this number and an
  // earlier code may exist.
  expect(await send()).toEqual(['phoneNumberConfirmationFailed', 0]);
  house.rules.add({ match, cut: true, times: 1 });
  // With its answer lost, the update would count as done if the record showed a new number. This
  // one was there before and so proves nothing.
  expect(await send()).toEqual(['phoneNumberConfirmationFailed', 0]);
  // The first update to succeed brings the first code. From then on the number counts as taken,
  // and the next send uses `resend-sms-code` instead.
  expect(await send()).toEqual(['phoneNumberConfirmation', 1]);
  expect(house.log.read({ match: 'resend-sms-code' })).toEqual([]);
  expect(await send()).toEqual(['phoneNumberConfirmation', 2]);
  expect(house.log.read({ match: 'resend-sms-code' })).toHaveLength(1);

  // With no codes left, the house refuses to resend. The notifier then no longer counts the number
  // as taken, so the send after that stores it again and gets the third code.
  user().codes = {};
  expect(await send()).toEqual(['phoneNumberConfirmationFailed', 2]);
  expect(await send()).toEqual(['phoneNumberConfirmation', 3]);
  // On another device.
  user().record.phoneConfirmed = true;
  // The record is read before anything is sent, so the confirmation is noticed and the count stays
  // at 3.
  expect(await send()).toEqual(['phoneNumberConfirmed', 3]);
});

test('a number that the house refuses can be sent again, and a lost answer to the record holds up no code', async () => {
  const notifier = await typed('+41791234567');
  house.rules.add({ match: 'PATCH /dozVesko/users/{id}', status: 403, times: 1 });
  // Unlike a number already on record, this one leaves no earlier code to hope for, so the user
  // stays on the page.
  expect(await notifier.sendSMSValidation()).toBe(false);
  expect(app.read(phoneValidationProvider)).toMatchObject({ validationCodeError: 'tooManyRequests' });
  house.rules.add({ match: 'GET /dozVesko/users', hang: true, times: 1 });
  void notifier.sendSMSValidation();
  await expect.poll(codes).toHaveLength(1);
});

test("a gateway's page says nothing of the codes, neither that there were too many nor that one is wrong", async () => {
  // The status is that of too many requests, but the body is not the house's own. Each rule
  // applies once, so each of the three endpoints fails on its first call and works on the next.
  const gateway = { status: 403, body: '<html>Are you human?</html>', times: 1 };
  for (const match of [
    'PATCH /dozVesko/users/{id}',
    'POST /dozVesko/users/{id}/resend-sms-code',
    'POST /dozVesko/users/phone/confirm',
  ])
    house.rules.add({ match, ...gateway });
  const notifier = await typed('0612345678');
  expect(await notifier.sendSMSValidation()).toBe(false);
  expect(app.read(phoneValidationProvider)).toMatchObject({ validationCodeError: 'unknow' });
  // This one stores the number, the next meets the page on resending, and the third resends with
  // success: two calls to `resend-sms-code` in all.
  await notifier.sendSMSValidation();
  await notifier.sendSMSValidation();
  expect(app.read(phoneValidationProvider)).toMatchObject({ otpCodeError: 'unknow' });
  await notifier.sendSMSValidation();
  expect(house.log.read({ match: 'resend-sms-code' })).toHaveLength(2);
  notifier.submitSMSCode(codes().at(-1)!);
  // The code is the right one. As the record shows no confirmation and the house itself refused
  // nothing, it must not be called invalid.
  await expect.poll(() => app.read(phoneValidationProvider)).toMatchObject({ otpCodeError: 'unanswered' });
});

test('a number goes to nobody who signs in while the record is still read', async () => {
  const notifier = await typed('0712345678');
  const line = gate();
  house.rules.add({ match: 'GET /dozVesko/users', until: line.opened, times: 1 });
  // Forces a new read of the record, which the rule above holds back until `line.open()`.
  app.invalidate(userDetailsProvider);
  // Left pending on purpose, so that the change of user falls between the start of the send and
  // the answer it waits for.
  const sent = notifier.sendSMSValidation();
  await app.read(authProvider.notifier).signOut();
  await app.read(authProvider.notifier).signIn('buyer@example.test', password);
  line.open();
  expect(await sent).toBe(false);
  expect(house.log.read({ match: 'PATCH /dozVesko/users' })).toEqual([]);
});

test('an answer that is lost after its effect changes nothing for the user', async () => {
  // Here the house acts and only its answer is cut. The notifier reads the record again, finds the
  // new number there, and counts the update as done; the confirmation below is settled in the same
  // way.
  house.rules.add({ match: 'PATCH /dozVesko/users/{id}', cut: true, after: true, times: 1 });
  house.rules.add({ match: 'POST /dozVesko/users/phone/confirm', cut: true, after: true, times: 1 });
  const notifier = await typed('0612345678');
  expect(await notifier.sendSMSValidation()).toBe(true);
  expect(codes()).toHaveLength(1);
  notifier.submitSMSCode(codes()[0]!);
  await expect.poll(kind).toBe('phoneNumberConfirmed');
});

// The first two name CH themselves and override the default FR. "612" is incomplete but still gets
// its international form, and empty text gives no number at all.
test.each([
  ['+41 79 123 45 67', '+41791234567', 'CH', '079 123 45 67'],
  ['0041791234567', '+41791234567', 'CH', '079 123 45 67'],
  ['612', '+33612', 'FR', '612'],
  ['', undefined, 'FR', ''],
])('the number %s', (text, phoneNumber, isoCode, national) => {
  expect(readPhoneNumber(text)).toMatchObject({ number: { phoneNumber, isoCode }, text: national });
});
