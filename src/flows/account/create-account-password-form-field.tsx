import { useTexts } from '#l10n/s';
import { type FormValue, textOf } from '#state/form-value';
import { type PasswordRule, specialCharHint } from '#state/validators';
import { PasswordInput } from '#theme/controls/password-input';

interface Props {
  value: FormValue<string, PasswordRule[]>;
  onChanged: (text: string) => void;
  label: string;
  /** It is what the form waits for. */
  isMissing?: boolean;
}

/** Where a new password is chosen, with the rules that it has to keep. */
export function CreateAccountPasswordFormField({ value, isMissing = false, ...rest }: Props) {
  const s = useTexts();
  const text = textOf(value);
  const broken = value.kind === 'notValid' && (text !== '' || isMissing) ? value.error : undefined;
  const error = text ? (specialCharHint(broken ?? [], s) ?? s.passwordFormErrorHint) : s.errorEmpty;
  return (
    <PasswordInput
      {...rest}
      value={text}
      isNewPassword
      textInputAction="next"
      autofocus={isMissing}
      hasError={broken !== undefined}
      error={broken && error}
    />
  );
}
