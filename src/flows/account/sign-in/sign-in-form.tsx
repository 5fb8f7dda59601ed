/*
 * Shows the email and password fields and signs the user in. The password field, the button and
 * the form's submit event all lead to signIn, which checks its own preconditions and sorts
 * failures by the cause of the error. What happens after a sign-in, or with an unknown address, is
 * left to the two callbacks of the parent.
 */
import { useRef, useState } from 'react';
import { PasswordMismatchException, UserNotFoundException } from '#backend/auth_api/exceptions';
import { useTexts } from '#l10n/s';
import { useNavigator } from '#navigation/react';
import type { FormValue } from '#state/form-value';
import { useContainer } from '#state/react';
import { passwordIn } from '#state/typed-password';
import { optionalText, regexpEmail } from '#state/validators';
import { updateUserProvider } from '#stores/user/user';
import { VantorelLabel } from '#theme/basics/label';
import { Tap } from '#theme/basics/tap';
import { colors } from '#theme/colors';
import { VantorelButton } from '#theme/controls/button';
import { PasswordInput } from '#theme/controls/password-input';
import { StringFormField } from '#theme/controls/string-form-field';
import { NotificationSnackBar, showSnackBarError } from '#theme/layers/snack-bar';
import styles from './sign-in-form.module.css';

interface Props {
  initialEmail?: string;
  onSignedIn: () => Promise<void>;
  /** With the address that has no account. */
  onUserNotFound: (email: string) => void;
}

const validateEmail = optionalText(regexpEmail);

export function SignInForm({ initialEmail, onSignedIn, onUserNotFound }: Props) {
  const s = useTexts();
  const container = useContainer();
  const navigator = useNavigator();
  const form = useRef<HTMLFormElement>(null);
  const emailField = useRef<HTMLInputElement>(null);
  // The initializer runs once per mount, so a later change of initialEmail has no effect unless
  // the parent remounts the form, which SignInLayout does through its key. An address from the
  // parent wins over the one the navigator holds.
  const [email, setEmail] = useState<FormValue<string>>(() =>
    validateEmail(initialEmail ?? navigator.userEmail ?? ''),
  );
  const [password, setPassword] = useState('');
  const [isLoading, setLoading] = useState(false);
  const [isWrong, setWrong] = useState(false);

  // An invalid address becomes '', which lets signIn refuse invalid and empty input with one test.
  const address = email.kind === 'valid' ? email.value : '';
  const signIn = async () => {
    // The button is not disabled for incomplete input, so this line is what stops an early tap,
    // and also a second one while a sign-in is running.
    if (!address || !passwordIn(password) || isLoading) return;
    setLoading(true);
    setWrong(false);
    try {
      await container.read(updateUserProvider).signInThenUpdateUser(address, password);
      // Awaited inside the try, so the button keeps loading until the parent is done, and an error
      // from the parent is reported below like one from the sign-in.
      await onSignedIn();
    } catch (error) {
      // A wrong password is marked at its field, an unknown address gets a toast that hands it to
      // the parent, and anything else gets a snack bar with a retry.
      const { cause } = error as Error;
      if (cause instanceof PasswordMismatchException) setWrong(true);
      else if (cause instanceof UserNotFoundException) {
        NotificationSnackBar.showAsToast((texts) => texts.errorUserNotFound, 'error', {
          ctaLabel: (texts) => texts.userNotFoundCtaLabel,
          onTap: () => onUserNotFound(address),
        });
      } else
        showSnackBarError((texts) => texts.queryErrorUnknown, {
          // Submitting the form runs the handler of the latest render, so a retry takes the email
          // and password as they stand then. Calling signIn from here would reuse the values of
          // the failed attempt.
          ctaCallBack: () => form.current?.requestSubmit(),
        });
    }
    setLoading(false);
  };

  return (
    <form
      ref={form}
      className={styles.form}
      onSubmit={(event) => {
        event.preventDefault();
        void signIn();
      }}
    >
      <StringFormField
        ref={emailField}
        value={email}
        onChanged={(text) => setEmail(validateEmail(text))}
        label={s.email}
        keyboardType="emailAddress"
        textCapitalization="none"
        textInputAction="next"
        autofillHints={['username']}
        semanticsIdentifier="email"
        onFocusChanged={(focused) => focused && emailField.current?.select()}
      />
      <PasswordInput
        value={password}
        onChanged={setPassword}
        onFieldSubmitted={signIn}
        label={s.password}
        error={isWrong ? s.wrongPassword : undefined}
      />
      <Tap className={styles.forgotten} onTap={() => void navigator.pushWith('ForgetPasswordEmailForm')}>
        <VantorelLabel text={s.forgetPassword} size="paragraph500" underline color={colors.textPrimary} />
      </Tap>
      <VantorelButton
        type="primary"
        size="expanded"
        rounded
        label={s.signIn}
        loading={isLoading}
        onTap={signIn}
      />
    </form>
  );
}
