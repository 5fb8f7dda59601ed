import { authServiceProvider } from '#backend/auth-service';
import { FormValue, isValid, tryGetValueOrNull } from '#state/form-value';
import { BaseNotifier, notifierProvider } from '#state/notifier';
import type { Ref } from '#state/provider';
import { type PasswordRule, validatePassword } from '#state/validators';

export interface PasswordState {
  readonly currentPassword: FormValue<string>;
  readonly password: FormValue<string, PasswordRule[]>;
  readonly confirmationPassword: FormValue<string, PasswordRule[]>;
}

export const passwordFormIsValid = ({ currentPassword, password, confirmationPassword }: PasswordState) =>
  isValid(currentPassword) &&
  isValid(password) &&
  tryGetValueOrNull(password) === tryGetValueOrNull(confirmationPassword);

const validators = {
  currentPassword: (text: string) => (text ? FormValue.valid(text) : FormValue.empty),
  password: validatePassword,
  confirmationPassword: validatePassword,
};

export class PasswordNotifier extends BaseNotifier<PasswordState> {
  constructor(private readonly ref: Ref) {
    super({
      currentPassword: FormValue.empty,
      password: FormValue.empty,
      confirmationPassword: FormValue.empty,
    });
  }

  updateForm(field: keyof PasswordState, text: string) {
    this.state = { ...this.state, [field]: validators[field](text) };
  }

  async updatePassword(): Promise<void> {
    const current = tryGetValueOrNull(this.state.currentPassword);
    const password = tryGetValueOrNull(this.state.password);
    if (current === undefined || password === undefined) throw new Error('field must be not null');
    const service = await this.ref.read(authServiceProvider.future);
    await service.updatePassword(password, current);
  }
}

export const passwordNotifierProvider = notifierProvider((ref) => new PasswordNotifier(ref));
