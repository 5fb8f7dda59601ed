/*
 * Renders the two pages for replacing a forgotten password: one has a code mailed, the other
 * trades that code for a new password. Both put their fields into ResetPage, which owns the
 * loading flag and runs the handler it is given, and both end through useLeave. The second page
 * signs in with the new password after the change was asked for, and that sign-in decides whether
 * the change counts as done.
 */
import { type ReactNode, useState } from 'react';
import { ExpiredSignUpCodeException, InvalidSignUpCodeException } from '#backend/auth_api/exceptions';
import { authProvider } from '#backend/session';
import { useTexts } from '#l10n/s';
import { useLayer, useNavigator, useParams } from '#navigation/react';
import { useContainer } from '#state/react';
import { type PasswordRule, regexpEmail, specialCharHint, validatePassword } from '#state/validators';
import { updateUserProvider } from '#stores/user/user';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { colors } from '#theme/colors';
import { VantorelButton } from '#theme/controls/button';
import { FormTextField } from '#theme/controls/form-text-field';
import { PasswordInput } from '#theme/controls/password-input';
import { digitsOnly } from '#theme/controls/typed-text';
import {
  showSnackBarError,
  showSnackBarOnErrorCallback,
  showSnackBarOnSuccess,
} from '#theme/layers/snack-bar';
import { VantorelAppBar } from '#theme/pages/app-bar';
import { PageFrame } from '#theme/pages/page-frame';
import styles from './password-reset.module.css';

/** Asks for the code that a new password takes. */
export function ForgetPasswordEmailForm() {
  const s = useTexts();
  const container = useContainer();
  const leave = useLeave();
  const [email, setEmail] = useState('');
  // The address is trimmed here as in the isValid test, so what was checked is what is sent. A
  // failure returns before leave, which keeps the page and the typed address for another try.
  const send = async () => {
    try {
      await container.read(authProvider.notifier).resetPassword(email.trim());
    } catch {
      showSnackBarError((texts) => texts.genericError);
      return;
    }
    showSnackBarOnSuccess(
      (texts) => texts.success,
      (texts) => texts.emailSent,
    );
    leave();
  };
  return (
    <ResetPage
      title={s.forgetPassword}
      hint={s.forgetPasswordEmailStep}
      isValid={regexpEmail.test(email.trim())}
      onConfirmed={send}
    >
      <FormTextField
        value={email}
        onChanged={setEmail}
        label={s.email}
        keyboardType="emailAddress"
        textInputAction="next"
        autofillHints={['email']}
      />
    </ResetPage>
  );
}

/**
 * Caps the code field and gates the button: '12345' cannot be confirmed, '123456' can once the
 * password passes too.
 */
const codeLength = 6;

/** Opened from the mail that brings the code. */
export function ForgetPasswordPasswordForm() {
  const s = useTexts();
  const container = useContainer();
  const leave = useLeave();
  const { email } = useParams('ForgetPasswordPasswordForm');
  // Undefined means untouched and '' means emptied, so the empty-field error shows after the user
  // has cleared the field and not on arrival.
  const [code, setCode] = useState<string>();
  const [password, setPassword] = useState('');
  const checked = validatePassword(password);

  const reset = async () => {
    if (!email) throw new Error(s.errorEmpty);
    const auth = container.read(authProvider.notifier);
    // An error from confirmPassword becomes a value here, so that it does not end the method
    // before the sign-in below. The second handler does not cover signOut: if that rejects, reset
    // ends with its error.
    const failure: unknown = await auth.confirmPassword(email, code!, password).then(
      () => auth.signOut(),
      (error) => error,
    );
    try {
      // Also after a failure: the answer to this or an earlier tap may have been lost, and the code is good once.
      await container.read(updateUserProvider).signInThenUpdateUser(email, password);
    } catch (error) {
      // With a mistyped code the sign-in fails as well. The first error is the one that tells
      // about the code, so it is looked at before the sign-in's.
      const { cause } = (failure ?? error) as Error;
      const isWrongCode =
        cause instanceof InvalidSignUpCodeException || cause instanceof ExpiredSignUpCodeException;
      if (!isWrongCode) throw failure ?? error;
      showSnackBarError((texts) => texts.incorrectCode);
      return;
    }
    leave();
  };

  return (
    <ResetPage
      title={s.resetPassword}
      hint={s.forgetPasswordPasswordStep}
      isValid={code?.length === codeLength && checked.kind === 'valid'}
      onConfirmed={showSnackBarOnErrorCallback(reset)}
    >
      <FormTextField
        value={code ?? ''}
        onChanged={setCode}
        label={s.codeByMail}
        keyboardType="number"
        textInputAction="next"
        inputFormatters={[digitsOnly]}
        maxLength={codeLength}
        autofillHints={['oneTimeCode']}
        error={code === '' ? s.errorEmpty : undefined}
      />
      {/* Browsers keep the password under this name. */}
      <input type="email" autoComplete="username" value={email} readOnly hidden />
      <PasswordInput value={password} onChanged={setPassword} label={s.password} isNewPassword />
      {checked.kind === 'notValid' && <BrokenRules rules={checked.error} />}
    </ResetPage>
  );
}

function BrokenRules({ rules }: { rules: readonly PasswordRule[] }) {
  const s = useTexts();
  // The Record type demands a text for each PasswordRule, so a new rule does not compile until it
  // has one here. The special character text depends on the whole list of broken rules and falls
  // back to the general one.
  const texts: Record<PasswordRule, string> = {
    specialChar: specialCharHint(rules, s) ?? s.specialChar,
    lowercase: s.lowercase,
    uppercase: s.uppercase,
    digits: s.number,
    length: s.passwordLength,
  };
  return (
    <div className={styles.rules}>
      {rules.map((rule) => (
        <span key={rule} className={styles.rule}>
          <VantorelIcon icon="cross" color={colors.error} />
          <VantorelLabel text={texts[rule]} size="paragraph500" color={colors.grey200} />
        </span>
      ))}
    </div>
  );
}

/** Back to where the page was opened from, or home. */
function useLeave() {
  const navigator = useNavigator();
  const { id } = useLayer();
  return () => {
    // With a single live layer there is no page beneath to return to, so the sales page is opened
    // instead.
    if (navigator.live.length > 1) navigator.close(id);
    else void navigator.goTo('SalesLayout');
  };
}

interface Props {
  title: string;
  hint: string;
  isValid: boolean;
  /**
   * Has to handle its own errors: a rejection would skip the line that ends the loading state, and
   * the button would go on loading.
   */
  onConfirmed: () => Promise<void>;
  children: ReactNode;
}

function ResetPage({ title, hint, isValid, onConfirmed, children }: Props) {
  const s = useTexts();
  const [isLoading, setLoading] = useState(false);
  const confirm = async () => {
    setLoading(true);
    await onConfirmed();
    setLoading(false);
  };
  return (
    <PageFrame bar={<VantorelAppBar title={title} />}>
      <form className={styles.form} onSubmit={(event) => event.preventDefault()}>
        <VantorelLabel as="p" text={hint} size="paragraph500" />
        {children}
        <div className={styles.action}>
          <VantorelButton
            type="primary"
            size="expanded"
            label={s.resetPassword}
            enabled={isValid}
            loading={isLoading}
            onTap={confirm}
          />
        </div>
      </form>
    </PageFrame>
  );
}
