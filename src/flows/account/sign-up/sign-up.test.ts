/*
 * Runs the sign-up flow against an app and a test backend, `house`, both started anew before each
 * test. The tests drive the notifiers of the app container and read the results back from the
 * providers, while the house supplies mailed codes, captcha tokens, a shifted clock and cut
 * requests. filledIn brings the form to the point where it can be sent, and each test goes on from
 * there.
 */
import { beforeEach, expect, test } from 'vitest';
import { authProvider, isAuthenticatedProvider } from '#backend/session';
import type { Container } from '#state/provider';
import type { House } from '../../../../house/house';
import { startApp } from '../../../../tests/start-app';
import { personalInformationsProvider } from '../personal-informations';
import { requiresCaptchaProvider } from './captcha';
import { emailVerificationProvider } from './email-verification';
import { isValidStep3, signUpProvider } from './sign-up';

let house: House;
let app: Container;
beforeEach(async () => {
  ({ app, house } = await startApp());
});

const email = 'stranger@example.test';
const password = 'Marteau-28!';
const codes = () => house.outbox.letters.filter(({ to }) => to === email).map(({ code }) => code!);
const state = () => app.read(signUpProvider);
const verification = () => app.read(emailVerificationProvider);

function filledIn() {
  const form = app.read(signUpProvider.notifier);
  // Keyboards add the spaces.
  form.updatePersonalForm({ email: `${email} `, password: `${password} `, confirmPassword: password });
  // Only the consent is lacking here: the passwords already match in spite of the trailing space,
  // since isValidStep3 compares what passwordIn makes of both.
  expect(isValidStep3(state())).toBe(false);
  form.updatePersonalForm({ acceptsCGU: true });
  expect(isValidStep3(state())).toBe(true);
  return form;
}

test('an account is confirmed by its code, gets the consents, and leaves nothing to the next user', async () => {
  app.read(personalInformationsProvider.notifier).updatePersonalForm({ acceptsPartnerNewsletter: true });
  await filledIn().signUpAndSendEmail();
  const notifier = app.read(emailVerificationProvider.notifier);
  await notifier.updateEmailValidationCode('wrong');
  expect(verification()).toMatchObject({ emailValidationCodeError: 'incorrectCode' });
  // 16 * 60_000 is 960,000 milliseconds, or sixteen minutes, which is enough for the right code to
  // come back as expired.
  house.clock.set({ shift: 16 * 60_000 });
  await notifier.updateEmailValidationCode(codes()[0]!);
  expect(verification()).toMatchObject({ emailValidationCodeError: 'expiredCode' });
  expect(await notifier.resendSignUpCode(undefined)).toBe(true);
  await notifier.updateEmailValidationCode(codes()[0]!);
  expect(verification().kind).toBe('successEmailValidation');
  expect(app.read(isAuthenticatedProvider)).toBe(true);
  expect(house.people.byEmail(email)!.record).toMatchObject({
    newsletterKvp: false,
    newsletterPartner: true,
  });
  expect(state().password.text).toBe('');

  await app.read(authProvider.notifier).signOut();
  // signUpProvider is kept alive, so signing out has to clear it; otherwise the next user would
  // find this address in the form.
  expect(state()).toMatchObject({ kind: 'personalForm', email: { kind: 'empty' }, acceptsCGU: false });
  expect(verification().kind).toBe('notStarted');
  expect(app.read(personalInformationsProvider)).toEqual({ kind: 'notStarted' });
});

test('an answer that is lost after its effect strands nobody', async () => {
  // With `after` the request does its work and just the answer is lost; the sign-in below is cut
  // without it. Each rule strikes once.
  house.rules.add({ match: 'POST /tyrn/sign-up', cut: true, after: true, times: 1 });
  house.rules.add({ match: 'POST /tyrn/confirm-with-code', cut: true, after: true, times: 1 });
  house.rules.add({ match: 'POST /tyrn/sign-in', cut: true, times: 1 });
  const form = filledIn();
  await form.signUpAndSendEmail();
  expect(state()).toMatchObject({ emailSendCodeError: 'unknow' });
  // A failed state lets the same form go out again, and the account made by the first try must not
  // turn this one into `userExist`.
  await form.signUpAndSendEmail();
  expect(state().kind).toBe('signUpComplete');

  const notifier = app.read(emailVerificationProvider.notifier);
  const [code] = codes();
  await notifier.updateEmailValidationCode(code!);
  expect(verification()).toMatchObject({ emailValidationCodeError: 'unknow' });
  await notifier.updateEmailValidationCode(code!);
  expect(verification().kind).toBe('successEmailValidation');
});

test('each captcha token is sent once, and trying again waits for the next', async () => {
  house.captcha.required = true;
  // signUpAndSendEmail looks at the requirement without awaiting it, so it has to be loaded before
  // the form is sent.
  await app.read(requiresCaptchaProvider.future);
  const form = filledIn();
  form.updateCaptchaToken('made up');
  await form.signUpAndSendEmail();
  expect(state()).toMatchObject({ emailSendCodeError: 'invalidCaptcha' });
  expect(state().captchaToken).toBeUndefined();
  // The refused token is gone from the state, so this call sends nothing and only remembers that a
  // token is awaited.
  await form.signUpAndSendEmail();
  expect(codes()).toHaveLength(0);
  form.updateCaptchaToken(house.captcha.issue());
  // updateCaptchaToken starts the sending without handing out its promise, hence the polling.
  await expect.poll(() => state().kind).toBe('signUpComplete');
  expect(house.log.read({ match: 'sign-up' })).toHaveLength(2);
});

test('a captcha that is demanded only since is noticed when another code is asked for', async () => {
  await filledIn().signUpAndSendEmail();
  expect(await app.read(requiresCaptchaProvider.future)).toBe(false);
  house.captcha.required = true;
  // The refusal of this request makes the app drop the `false` it had read, so the next read asks
  // again.
  expect(await app.read(emailVerificationProvider.notifier).resendSignUpCode(undefined)).toBe(false);
  expect(await app.read(requiresCaptchaProvider.future)).toBe(true);
});

test('asking for another code lets in whoever has confirmed the address elsewhere meanwhile', async () => {
  await filledIn().signUpAndSendEmail();
  const user = house.people.byEmail(email)!;
  // Stands for a confirmation in another place: the account is confirmed and no code is left that
  // could match.
  Object.assign(user, { confirmed: true, codes: {} });
  const notifier = app.read(emailVerificationProvider.notifier);
  await notifier.updateEmailValidationCode('123456');
  expect(verification()).toMatchObject({ emailValidationCodeError: 'incorrectCode' });
  house.rules.add({ match: 'POST /tyrn/sign-in', cut: true, times: 1 });
  await notifier.resendSignUpCode(undefined);
  expect(verification().kind).toBe('resendSignUpCodeFailed');
  await notifier.resendSignUpCode(undefined);
  expect(verification().kind).toBe('successEmailValidation');
  expect(app.read(isAuthenticatedProvider)).toBe(true);
});

test('an address with an account is refused, and not sent again until something changes', async () => {
  filledIn().updatePersonalForm({ email: 'buyer@example.test' });
  await app.read(signUpProvider.notifier).signUpAndSendEmail();
  expect(state()).toMatchObject({ emailSendCodeError: 'userExist' });
  // The state still holds the password, but Secret keeps it out of the serialized text.
  expect(JSON.stringify(state())).not.toContain(password);
  expect(isValidStep3(state())).toBe(false);
  app.read(signUpProvider.notifier).updatePersonalForm({ email });
  expect(isValidStep3(state())).toBe(true);
});
