/*
 * Holds the three fields of the password form and carries out the change. updateForm validates
 * each text as it is typed, and updatePassword sends the change and reports a wrong current
 * password by marking that field. Other failures are thrown to the caller.
 */
import { AuthException, PasswordMismatchException } from '#backend/auth_api/exceptions';
import { authServiceProvider } from '#backend/auth-service';
import { FormValue, isValid, textOf, tryGetValueOrNull } from '#state/form-value';
import { BaseNotifier, notifierProvider } from '#state/notifier';
import type { Ref } from '#state/provider';
import { passwordIn } from '#state/typed-password';
import { type PasswordRule, validatePassword } from '#state/validators';

export interface PasswordState {
  readonly currentPassword: FormValue<string>;
  readonly password: FormValue<string, PasswordRule[]>;
  readonly confirmationPassword: FormValue<string, PasswordRule[]>;
}

/**
 * The confirmation is judged only by comparison with the new password, both passed through
 * passwordIn; its own rules are not asked here.
 */
export const passwordFormIsValid = ({ currentPassword, password, confirmationPassword }: PasswordState) =>
  isValid(currentPassword) &&
  isValid(password) &&
  passwordIn(textOf(password)) === passwordIn(textOf(confirmationPassword));

const validators = {
  currentPassword: (text: string) => (text ? FormValue.valid(text) : FormValue.empty),
  password: validatePassword,
  confirmationPassword: validatePassword,
};

export class PasswordNotifier extends BaseNotifier<PasswordState> {
  /** What a change was to set whose answer was lost: it may be the current one by now. */
  private lost: string | undefined;

  constructor(private readonly ref: Ref) {
    super({
      currentPassword: FormValue.empty,
      password: FormValue.empty,
      confirmationPassword: FormValue.empty,
    });
  }

  /**
   * Replaces the field with a new value, which also removes a mark left by a wrong password.
   */
  updateForm(field: keyof PasswordState, text: string) {
    this.state = { ...this.state, [field]: validators[field](text) };
  }

  /** Whether it is changed. A wrong current password stays marked until it is typed anew. */
  async updatePassword(): Promise<boolean> {
    // Kept to tell after the wait whether the field has been typed in since.
    const { currentPassword } = this.state;
    const current = tryGetValueOrNull(currentPassword);
    const password = tryGetValueOrNull(this.state.password);
    if (current === undefined || password === undefined) throw new Error('field must be not null');
    if (await this.change(current, password)) return true;
    // Suppose a change from A to B lost its answer and the user now asks for A to C. If A is
    // refused, B is tried as the current password.
    if (this.lost !== undefined && (await this.change(this.lost, password))) return true;
    // Compared by identity: a value typed during the request is a new object and must not be
    // marked wrong.
    if (this.state.currentPassword === currentPassword) {
      const wrong = FormValue.notValid(current, { type: 'badFormat' } as const);
      this.state = { ...this.state, currentPassword: wrong };
    }
    return false;
  }

  /** False when `current` is not the user's password. */
  private async change(current: string, password: string): Promise<boolean> {
    const service = await this.ref.read(authServiceProvider.future);
    try {
      await service.updatePassword(password, current);
      return true;
    } catch (error) {
      // The kind of failure is read from the cause of the error. A mismatch is an ordinary answer;
      // an AuthException is passed on; after anything else the change may have gone through, so
      // its password is remembered.
      const { cause } = error as Error;
      if (cause instanceof PasswordMismatchException) return false;
      if (!(cause instanceof AuthException)) this.lost = password;
      throw error;
    }
  }
}

export const passwordNotifierProvider = notifierProvider((ref) => new PasswordNotifier(ref));
