/*
 * Collects the address, password, terms and newsletter consents of a new account and starts the
 * sign-up. The fields write straight into signUpProvider, except for the consents, which live in
 * personalInformationsProvider until the address is confirmed. A tap on the button has the
 * notifier create the account and mail a code, and the listener turns the resulting state into the
 * next page or a message. Once the code is sent, the button just leads on.
 */
import { useEffect } from 'react';
import { useDoor } from '#domain/doors';
import { useTexts } from '#l10n/s';
import { useLayer, useNavigator } from '#navigation/react';
import { dataOf } from '#state/async';
import { useContainer, useListen, useWatch } from '#state/react';
import { validatePassword } from '#state/validators';
import { VantorelDivider } from '#theme/basics/divider';
import { VantorelLabel } from '#theme/basics/label';
import { Tap } from '#theme/basics/tap';
import { colors } from '#theme/colors';
import { VantorelButton } from '#theme/controls/button';
import { StringFormField } from '#theme/controls/string-form-field';
import { VantorelSwitchListTile } from '#theme/controls/switch-list-tile';
import { NotificationSnackBar, showSnackBarError } from '#theme/layers/snack-bar';
import { VantorelInfoSection } from '#theme/pages/info-section';
import { VantorelScrollableStep } from '#theme/scrolling/scrollable-step';
import { AuthStepCtaLayout, AuthStepLayout } from '../../step-layout';
import { CreateAccountPasswordFormField } from '../create-account-password-form-field';
import { PasswordConfirmation } from '../password-confirmation';
import { consentsOf, personalInformationsProvider } from '../personal-informations';
import { requiresCaptchaProvider, TurnstileCaptcha } from './captcha';
import { type EmailSendCodeError, emailValue, isValidStep3, signUpProvider } from './sign-up';
import styles from './sign-up-form.module.css';

interface Props {
  next: () => void;
  /** Typed before the user chose to sign up. */
  email?: string;
}

/** The first page of a new account. */
export function SignUpForm({ next, email }: Props) {
  const s = useTexts();
  const navigator = useNavigator();
  const { id } = useLayer();
  const notifier = useContainer().read(signUpProvider.notifier);
  const state = useWatch(signUpProvider);
  // An answer still pending counts as no demand, so by itself it does not hold back the button.
  const needsCaptcha = useWatch(requiresCaptchaProvider, (required) => dataOf(required) ?? false);

  useEffect(() => {
    // Carries over the address typed on the sign-in page and skips the update when the form has it
    // already. It compares with the notifier's state and not the rendered one, which would have to
    // be a dependency and would undo the user's edits on each change.
    if (email && email !== emailValue(notifier.state)) notifier.updatePersonalForm({ email });
  }, [email, notifier]);

  // A refused captcha gets a plain message, a known address a way back to the sign-in, and other
  // errors a retry that sends the same form again.
  const announce = (error: EmailSendCodeError) => {
    if (error === 'invalidCaptcha') showSnackBarError((texts) => texts.invalidCaptchaError);
    else if (error === 'userExist') {
      NotificationSnackBar.showAsToast((texts) => texts.userAlreadyExistError, 'error', {
        ctaLabel: (texts) => texts.errorRedirectToSignInButton,
        // Closes this layer with the address as its result. SignInLayout awaits that result and
        // puts the address into its own form. It is read at the tap, so a later correction is
        // included.
        onTap: () => navigator.close(id, emailValue(notifier.state)),
      });
    } else {
      const retry = () => void notifier.signUpAndSendEmail();
      showSnackBarError((texts) => texts.queryErrorUnknown, { ctaCallBack: retry });
    }
  };
  useListen(signUpProvider, (now, before) => {
    // The provider changes with each edit, not just with the progress of the sign-up. Without this
    // test, an edit that leaves the kind as it is would repeat the last message or call next
    // again.
    if (now.kind === before?.kind) return;
    if (now.kind === 'signUpComplete') next();
    if (now.kind === 'failedToSendValidationCode') announce(now.emailSendCodeError);
  });

  // The account has been requested by now, so a user who comes back to this page goes on with next
  // and does not send the form a second time.
  const isSent = state.kind === 'signUpComplete';
  // Makes the form inert, so the fields cannot be changed while their values are on the way. The
  // button stays enabled meanwhile and shows the loading state instead.
  const isSending = state.kind === 'waitingToSendValidationCode';
  // The token counts only where a captcha is demanded: a valid form without a token is ready when
  // needsCaptcha is false and not ready when it is true.
  const isReady = isValidStep3(state) && (!needsCaptcha || state.captchaToken !== undefined);
  // The password is kept as plain text and validated on each render, whereas the email comes from
  // the state with its verdict. The confirmation field opens once a password has been typed. A
  // lost password is marked as missing only until the code is sent, because after that the button
  // no longer needs it.
  return (
    <VantorelScrollableStep
      content={
        <AuthStepLayout>
          <form className={styles.fields} inert={isSending} onSubmit={(event) => event.preventDefault()}>
            <VantorelInfoSection text={s.createAccountIdInfo} />
            <StringFormField
              value={state.email}
              onChanged={(text) => notifier.updatePersonalForm({ email: text })}
              label={s.email}
              keyboardType="emailAddress"
              textCapitalization="none"
              textInputAction="next"
              autofillHints={['email']}
            />
            <CreateAccountPasswordFormField
              value={validatePassword(state.password.text)}
              isMissing={state.hasLostPassword && !isSent}
              onChanged={(password) => notifier.updatePersonalForm({ password })}
              label={s.password}
            />
            <PasswordConfirmation
              password={state.password.text}
              value={state.confirmPassword.text}
              onChanged={(confirmPassword) => notifier.updatePersonalForm({ confirmPassword })}
              label={s.confirmPassword}
              enabled={state.password.text !== ''}
            />
            <TermsSwitch
              value={state.acceptsCGU}
              onChanged={(acceptsCGU) => notifier.updatePersonalForm({ acceptsCGU })}
            />
            <div className={styles.divider}>
              <VantorelDivider />
            </div>
            <Consents />
            <TurnstileCaptcha
              token={state.captchaToken}
              onToken={(token) => notifier.updateCaptchaToken(token)}
            />
          </form>
        </AuthStepLayout>
      }
      bottomCta={
        <AuthStepCtaLayout color={colors.grey900}>
          <VantorelButton
            type="primary"
            size="expanded"
            rounded
            label={s.carryOn}
            enabled={isSent || isSending || isReady}
            loading={isSending}
            onTap={isSent ? next : () => void notifier.signUpAndSendEmail()}
          />
        </AuthStepCtaLayout>
      }
    />
  );
}

/**
 * The value is owned by the parent; a switch reports the wanted value and changes when the
 * provider does.
 */
interface SwitchProps {
  value: boolean;
  onChanged: (value: boolean) => void;
}

function TermsSwitch(props: SwitchProps) {
  const s = useTexts();
  const openPolicy = useDoor('policy');
  // The link has a Tap of its own inside the title, so the terms can be opened from within the
  // sentence.
  const title = (
    <span className={styles.sentence}>
      <VantorelLabel text={s.registerSaleAcceptBrisel} size="paragraph500" />{' '}
      <Tap onTap={() => void openPolicy('terms')}>
        <VantorelLabel text={s.registerSaleAcceptBriselTerms} size="paragraph500" medium underline />
      </Tap>
    </span>
  );
  return <VantorelSwitchListTile {...props} title={title} />;
}

/** Sent once the account is confirmed. */
function Consents() {
  const s = useTexts();
  const notifier = useContainer().read(personalInformationsProvider.notifier);
  // Uses the same selector as EmailVerificationNotifier, so the switches show the very values that
  // are sent after the confirmation. Neither of them has a part in isReady.
  const { acceptsBriselNewsletter, acceptsPartnerNewsletter } = useWatch(
    personalInformationsProvider,
    consentsOf,
  );
  // The text is trimmed and one space added by hand, so a translation that ends in a blank does
  // not widen the gap before the optional mark.
  const optional = (text: string) => (
    <span className={styles.sentence}>
      <VantorelLabel text={text.trim()} size="paragraph500" />{' '}
      <VantorelLabel text={s.optional} size="paragraph500" color={colors.grey200} />
    </span>
  );
  return (
    <>
      <VantorelSwitchListTile
        value={acceptsBriselNewsletter}
        onChanged={(value) => notifier.updatePersonalForm({ acceptsBriselNewsletter: value })}
        title={optional(s.newsletterBrisel)}
      />
      <VantorelSwitchListTile
        value={acceptsPartnerNewsletter}
        onChanged={(value) => notifier.updatePersonalForm({ acceptsPartnerNewsletter: value })}
        title={optional(s.newsletterPartners)}
      />
    </>
  );
}
