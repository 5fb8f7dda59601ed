/*
 * Lets the user change the password. The three fields hold no text of their own: what is typed
 * goes to the notifier's updateForm and comes back through the watched state. The button watches
 * the same state, but only for whether the form is valid, and starts the update. If that succeeds,
 * the layer of the page closes; if the current password turns out to be notValid, its field shows
 * the error and takes the focus.
 */
import { useEffect, useRef, useState } from 'react';
import { CreateAccountPasswordFormField } from '#flows/account/create-account-password-form-field';
import { PasswordConfirmation } from '#flows/account/password-confirmation';
import { useTexts } from '#l10n/s';
import { useLayer, useNavigator } from '#navigation/react';
import { textOf } from '#state/form-value';
import { useContainer, useWatch } from '#state/react';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelButton } from '#theme/controls/button';
import { PasswordInput } from '#theme/controls/password-input';
import { showSnackBarOnSuccessOrErrorCallback } from '#theme/layers/snack-bar';
import { passwordFormIsValid, passwordNotifierProvider } from './password';
import styles from './profile.module.css';
import { ProfilePage } from './profile-page';

export function UpdatePasswordPage() {
  const s = useTexts();
  const form = useContainer().read(passwordNotifierProvider.notifier);
  const { currentPassword, password, confirmationPassword } = useWatch(passwordNotifierProvider);
  const currentField = useRef<HTMLInputElement>(null);
  const isWrong = currentPassword.kind === 'notValid';
  // On a low screen it is out of sight.
  useEffect(() => {
    // Focusing brings the field back into view. The effect depends on the flag alone, so typing in
    // the other fields while the error stands doesn't pull the focus away from them.
    if (isWrong) currentField.current?.focus();
  }, [isWrong]);
  // Submitting the form, as with the Enter key, would make the browser load the page anew, so the
  // form stops the event. The update runs from the button's onTap.
  return (
    <ProfilePage title={s.passwordAppBarTitle}>
      <form className={styles.form} onSubmit={(event) => event.preventDefault()}>
        <VantorelLabel text={s.passwordTextIndication} size="paragraph500" as="p" />
        <PasswordInput
          ref={currentField}
          label={s.currentPassword}
          textInputAction="next"
          value={textOf(currentPassword)}
          error={isWrong ? s.incorrectPassword : undefined}
          onChanged={(text) => form.updateForm('currentPassword', text)}
        />
        <VantorelLabel text={s.passwordChooseAnother} size="paragraph500" as="p" />
        <CreateAccountPasswordFormField
          label={s.newPassword}
          value={password}
          onChanged={(text) => form.updateForm('password', text)}
        />
        <PasswordConfirmation
          label={s.reTypedNewPassword}
          password={textOf(password)}
          value={textOf(confirmationPassword)}
          onChanged={(text) => form.updateForm('confirmationPassword', text)}
        />
        <div className={styles.end}>
          <UpdatePasswordButton />
        </div>
      </form>
    </ProfilePage>
  );
}

function UpdatePasswordButton() {
  const s = useTexts();
  const form = useContainer().read(passwordNotifierProvider.notifier);
  const navigator = useNavigator();
  // Closing by this id takes away the layer this page is in, rather than whichever happens to be
  // on top when the update ends.
  const { id } = useLayer();
  const isValid = useWatch(passwordNotifierProvider, passwordFormIsValid);
  const [isBusy, setIsBusy] = useState(false);
  const change = async () => {
    // The result is returned as well as used, since the snack bar wrapper in start needs it to
    // tell success from error.
    const isChanged = await form.updatePassword();
    if (isChanged) navigator.close(id);
    return isChanged;
  };
  // The retry in the snack bar calls start and not change, so a second try shows the button as
  // loading again and reports its own result.
  const start = async () => {
    setIsBusy(true);
    const changeAndTell = showSnackBarOnSuccessOrErrorCallback(
      change,
      (s) => s.updatePasswordTitle,
      (s) => s.updatePasswordMessage,
      () => void start(),
    );
    // Awaited so that the button stays in its loading state until the update has its answer.
    await changeAndTell();
    setIsBusy(false);
  };
  return (
    <VantorelButton
      type="primary"
      size="expanded"
      label={s.passwordUpdateBtn}
      enabled={isValid}
      loading={isBusy}
      onTap={() => void start()}
    />
  );
}
