/*
 * Keeps the state of confirming a new account's address and carries out the steps around it. A
 * code goes from updateEmailValidationCode through confirm to goOn, which drops the password,
 * reports success and stores the consents. A resend can end in goOn as well, when the address
 * turns out to be confirmed already. Signing in with the password from signUpProvider serves as
 * proof of that, so the password has to be kept until goOn.
 */
import {
  ExpiredSignUpCodeException,
  InvalidSignUpCodeException,
  InvalidUserException,
} from '#backend/auth_api/exceptions';
import { authProvider } from '#backend/session';
import { BaseNotifier, notifierProvider } from '#state/notifier';
import type { Ref } from '#state/provider';
import { updateUserProvider } from '#stores/user/user';
import { consentsOf, personalInformationsProvider } from '../personal-informations';
import { emailValue, signUpProvider } from './sign-up';

/**
 * The last one covers any cause other than the two code exceptions, a missing cause included.
 */
export type ValidationCodeError = 'incorrectCode' | 'expiredCode' | 'unknow';

export type EmailVerificationState =
  | {
      readonly kind:
        | 'notStarted'
        | 'emailValidation'
        | 'waitingForEmailValidation'
        | 'successEmailValidation'
        | 'resendSignUpCodeFailed';
    }
  | { readonly kind: 'failedEmailValidation'; readonly emailValidationCodeError: ValidationCodeError };

/** Confirms the address of a new account with the code that was sent there. */
export class EmailVerificationNotifier extends BaseNotifier<EmailVerificationState> {
  /** A code may have been taken without the app knowing. It is refused ever after. */
  private answerWasLost = false;

  constructor(
    private readonly ref: Ref,
    private readonly email: string,
  ) {
    super({ kind: 'notStarted' }, 'EmailVerificationNotifier');
  }

  async updateEmailValidationCode(code: string): Promise<void> {
    // Drops a code while another is being checked or after success. A failed state lets the next
    // one through.
    if (this.isBusyOrDone) return;
    this.state = { kind: 'waitingForEmailValidation' };
    try {
      await this.confirm(code);
    } catch (error) {
      this.state = { kind: 'failedEmailValidation', emailValidationCodeError: reasonOf(error as Error) };
      return;
    }
    // Outside the try, so trouble in the steps after the confirmation is not reported as a failed
    // code.
    await this.goOn();
  }

  /** Tells whether another code is on its way. */
  async resendSignUpCode(captchaToken: string | undefined): Promise<boolean> {
    if (this.isBusyOrDone) return false;
    try {
      await this.ref.read(signUpProvider.notifier).resendSignUpCode(captchaToken);
    } catch (error) {
      // Checked again because a code may have been typed while the request ran; its outcome then
      // stands, and the failed resend is not shown over it.
      if (this.isBusyOrDone) return false;
      // Who has confirmed the address elsewhere needs no code any more.
      if ((error as Error).cause instanceof InvalidUserException) {
        // Blocks typed codes for the time of the sign-in, as isBusyOrDone reads this state.
        this.state = { kind: 'waitingForEmailValidation' };
        if (await this.signIn()) {
          await this.goOn();
          return false;
        }
      }
      this.logger.severe('No other code was sent', error);
      this.state = { kind: 'resendSignUpCodeFailed' };
      return false;
    }
    this.state = { kind: 'emailValidation' };
    return true;
  }

  private get isBusyOrDone() {
    return this.state.kind === 'waitingForEmailValidation' || this.state.kind === 'successEmailValidation';
  }

  private async confirm(code: string) {
    try {
      await this.ref.read(authProvider.notifier).confirmSignUp(code, this.email);
    } catch (error) {
      // Once set, it stays set. Say the first answer is lost and the sign-in fails too: the error
      // goes to the user. If the same code is then refused as incorrect, the sign-in is tried
      // again, and its success counts as a confirmation. A code refused without an earlier loss is
      // reported at once.
      this.answerWasLost ||= reasonOf(error as Error) === 'unknow';
      if (!this.answerWasLost || !(await this.signIn())) throw error;
    }
  }

  /** With the password that was typed for the sign-up; tells whether the house takes it. */
  private async signIn(): Promise<boolean> {
    const { password } = this.ref.read(signUpProvider);
    const signingIn = this.ref.read(authProvider.notifier).signIn(this.email, password.text);
    return signingIn.then(
      () => true,
      () => false,
    );
  }

  /**
   * The password goes first, as no sign-in follows. Success is set before the consents are sent,
   * so listeners can move on without waiting for that request.
   */
  private async goOn() {
    this.ref.read(signUpProvider.notifier).forgetPassword();
    this.state = { kind: 'successEmailValidation' };
    await this.completeRecord();
  }

  private async completeRecord() {
    const { acceptsBriselNewsletter, acceptsPartnerNewsletter } = consentsOf(
      this.ref.read(personalInformationsProvider),
    );
    try {
      await this.ref.read(updateUserProvider).updatePersonalInformationsAfterSignUp({
        newsletterKvp: acceptsBriselNewsletter,
        newsletterPartner: acceptsPartnerNewsletter,
      });
    } catch (error) {
      // Logged only: the account is confirmed by now, and the state remains a success.
      this.logger.severe('The consents of a new user were not stored', error);
    }
  }
}

function reasonOf({ cause }: { cause?: unknown }): ValidationCodeError {
  if (cause instanceof ExpiredSignUpCodeException) return 'expiredCode';
  return cause instanceof InvalidSignUpCodeException ? 'incorrectCode' : 'unknow';
}

/** Begins anew with each address. */
export const emailVerificationProvider = notifierProvider(
  (ref) => new EmailVerificationNotifier(ref, ref.watch(signUpProvider, emailValue)),
  { keepAlive: true },
);
