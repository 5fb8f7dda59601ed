/*
 * Holds the form for a new account and sends it through the session's signUp. Edits come in
 * through updatePersonalForm; signUpAndSendEmail then takes the state from `personalForm` or
 * `failedToSendValidationCode` through `waitingToSendValidationCode` to `signUpComplete`, or to a
 * failure that can be tried again. A captcha token serves one sending, and when one is known to be
 * required but lacking, the form waits until updateCaptchaToken brings it. Another code can be
 * asked for only from `signUpComplete`.
 */
import { InvalidCaptchaException, InvalidUserException } from '#backend/auth_api/exceptions';
import { authProvider } from '#backend/session';
import { HttpFailure } from '#platform/http';
import { dataOf } from '#state/async';
import { FormValue, tryGetValue, tryGetValueOrNull } from '#state/form-value';
import { BaseNotifier, notifierProvider } from '#state/notifier';
import type { Ref } from '#state/provider';
import { passwordIn } from '#state/typed-password';
import { regexpEmail, requiredText, validatePassword } from '#state/validators';
import { Secret } from '#values/secret';
import { keepDraft } from '../../keep-draft';
import { requiresCaptchaProvider } from './captcha';

export type EmailSendCodeError = 'userExist' | 'invalidCaptcha' | 'unknow';

interface Form {
  readonly email: FormValue<string>;
  readonly password: Secret;
  readonly confirmPassword: Secret;
  readonly acceptsCGU: boolean;
  readonly captchaToken?: string;
  /** The password went with a reload. */
  readonly hasLostPassword: boolean;
}

export type SignUpState =
  /** `signUpComplete`: the account waits for the code that was sent. */
  | ({ readonly kind: 'personalForm' | 'waitingToSendValidationCode' | 'signUpComplete' } & Form)
  | ({
      readonly kind: 'failedToSendValidationCode';
      readonly emailSendCodeError: EmailSendCodeError;
    } & Form);

/**
 * Has neither password nor captcha token, and just two kinds, so a restored draft cannot claim
 * that a request is still running.
 */
type Draft = Pick<Form, 'email' | 'acceptsCGU' | 'hasLostPassword'> & {
  readonly kind: 'personalForm' | 'signUpComplete';
};

const nothing = new Secret('');
const emptyForm: SignUpState = {
  kind: 'personalForm',
  email: FormValue.empty,
  password: nothing,
  confirmPassword: nothing,
  acceptsCGU: false,
  hasLostPassword: false,
};

const validateEmail = requiredText(regexpEmail);

export const emailValue = ({ email }: SignUpState) => tryGetValueOrNull(email) ?? '';

/**
 * Both sides go through passwordIn, so a space that a keyboard adds does not count: `Marteau-28! `
 * matches `Marteau-28!`.
 */
const isConfirmed = ({ password, confirmPassword }: SignUpState) =>
  passwordIn(password.text) === passwordIn(confirmPassword.text);

const hasAccount = (state: SignUpState) =>
  state.kind === 'failedToSendValidationCode' && state.emailSendCodeError === 'userExist';

/** Whether all is there that an account takes, but for the captcha. */
export const isValidStep3 = (state: SignUpState) =>
  !hasAccount(state) &&
  state.acceptsCGU &&
  isConfirmed(state) &&
  state.email.kind === 'valid' &&
  validatePassword(state.password.text).kind === 'valid';

/**
 * A field left undefined stays as it is; an empty string or `false` counts as a change, so a field
 * can be cleared.
 */
interface Changes {
  email?: string;
  password?: string;
  confirmPassword?: string;
  acceptsCGU?: boolean;
}

/** What a new account is made of. It outlives its page, not its user. */
export class SignUpNotifier extends BaseNotifier<SignUpState> {
  /** "Try again" was tapped while the captcha was still making another token. */
  private waitsForCaptcha = false;

  constructor(private readonly ref: Ref) {
    super(emptyForm, 'SignUpNotifier');
  }

  /** The password has to be typed again. */
  get draft(): Draft {
    const { kind, email, acceptsCGU, password, hasLostPassword } = this.state;
    // A failed or unfinished sending is kept as `personalForm`, to be sent anew. hasLostPassword
    // turns true once a password was typed, because the draft leaves the password out.
    return {
      kind: kind === 'signUpComplete' ? kind : 'personalForm',
      email,
      acceptsCGU,
      hasLostPassword: hasLostPassword || password.text !== '',
    };
  }

  set draft(draft: Draft) {
    this.state = { ...this.state, ...draft };
  }

  updatePersonalForm({ email, password, confirmPassword, acceptsCGU }: Changes) {
    const { state } = this;
    // Edits are dropped while a request runs, so its answer belongs to the form that the state
    // shows.
    if (state.kind === 'waitingToSendValidationCode') return;
    // After an edit, a token that arrives must not send the form by itself.
    this.waitsForCaptcha = false;
    this.state = {
      ...state,
      kind: 'personalForm',
      ...(email !== undefined && { email: validateEmail(email) }),
      ...(password !== undefined && { password: new Secret(password), hasLostPassword: false }),
      ...(confirmPassword !== undefined && { confirmPassword: new Secret(confirmPassword) }),
      ...(acceptsCGU !== undefined && { acceptsCGU }),
    };
  }

  updateCaptchaToken(captchaToken: string | undefined) {
    // The token has to be in the state before signUpAndSendEmail reads it there.
    this.state = { ...this.state, captchaToken };
    if (captchaToken && this.waitsForCaptcha) void this.signUpAndSendEmail();
  }

  async signUpAndSendEmail(): Promise<void> {
    const { state } = this;
    if (state.kind !== 'personalForm' && state.kind !== 'failedToSendValidationCode') return;
    // Only a requirement known to be `true` holds the form back; as long as dataOf gives anything
    // else, the request goes out even without a token.
    this.waitsForCaptcha = dataOf(this.ref.read(requiresCaptchaProvider)) === true && !state.captchaToken;
    if (this.waitsForCaptcha) return;
    const { email, password, confirmPassword, acceptsCGU, hasLostPassword } = state;
    // A token is good once.
    const form = { email, password, confirmPassword, acceptsCGU, hasLostPassword };
    this.state = { kind: 'waitingToSendValidationCode', ...form };
    try {
      // Taken from the state as it was at the start, since the current one was rebuilt without the
      // token. A new token that arrives during the request survives, because the result is spread
      // over this.state.
      await this.send(state.captchaToken);
      this.state = { ...this.state, kind: 'signUpComplete' };
    } catch (error) {
      this.state = {
        ...this.state,
        kind: 'failedToSendValidationCode',
        emailSendCodeError: reasonOf(error),
      };
    }
  }

  /** The password went with a reload, and nothing else is asked for but the code. */
  get isOnlyCodeMissing() {
    return this.state.kind === 'signUpComplete' && this.state.password.text === '';
  }

  /** Has another code sent. */
  async resendSignUpCode(captchaToken: string | undefined): Promise<void> {
    if (this.state.kind !== 'signUpComplete') throw new Error('Cannot resend code if not signed up');
    // The state keeps its kind here; a failure reaches the caller as an exception.
    await this.send(captchaToken);
  }

  /** Nobody needs it once the user is signed in. */
  forgetPassword() {
    this.state = { ...this.state, password: nothing, confirmPassword: nothing };
  }

  private async send(captchaToken: string | undefined) {
    const email = tryGetValue(this.state.email);
    const password = tryGetValue(validatePassword(this.state.password.text));
    try {
      await this.ref.read(authProvider.notifier).signUp({ captchaToken, email, password });
    } catch (error) {
      // It may be demanded only since the app asked.
      if (reasonOf(error) === 'invalidCaptcha') this.ref.invalidate(requiresCaptchaProvider);
      throw error;
    }
  }
}

function reasonOf(error: unknown): EmailSendCodeError {
  // The exceptions that matter arrive as the cause of an HttpFailure; whatever else goes wrong,
  // such as a cut connection, ends as `unknow`.
  const cause = error instanceof HttpFailure ? error.cause : undefined;
  if (cause instanceof InvalidUserException) return 'userExist';
  return cause instanceof InvalidCaptchaException ? 'invalidCaptcha' : 'unknow';
}

export const signUpProvider = notifierProvider((ref) => keepDraft(ref, 'signUp', new SignUpNotifier(ref)), {
  keepAlive: true,
});
