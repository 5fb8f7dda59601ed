import { useTexts } from '#l10n/s';
import { passwordIn } from '#state/typed-password';
import { PasswordInput } from '#theme/controls/password-input';

interface Props {
  /** The one that is to be typed again. */
  password: string;
  value: string;
  onChanged: (text: string) => void;
  label: string;
  enabled?: boolean;
}

/** Guards against a slip in a new password. */
export function PasswordConfirmation({ password, value, ...rest }: Props) {
  const s = useTexts();
  const differs = password !== '' && value !== '' && passwordIn(value) !== passwordIn(password);
  return (
    <PasswordInput
      {...rest}
      value={value}
      isNewPassword
      hasError={differs}
      error={differs ? s.passwordsDoNotMatchError : undefined}
    />
  );
}
