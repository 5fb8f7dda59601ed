/*
 * Takes the mailed code and moves on once it is accepted. The typed code lives here, while its
 * fate lives in emailVerificationProvider: the page sends codes to the notifier and reacts to the
 * states that come back, with a message or with next. ResendLink asks the same notifier for
 * another code, after a captcha if one is demanded, and its failures are announced by the page's
 * listener.
 */
import { useRef, useState } from 'react';
import { useTexts } from '#l10n/s';
import { useNavigator } from '#navigation/react';
import { FormValue } from '#state/form-value';
import { useContainer, useListen, useWatch } from '#state/react';
import { VantorelLabel } from '#theme/basics/label';
import { colors } from '#theme/colors';
import { VantorelButton } from '#theme/controls/button';
import { StringFormField } from '#theme/controls/string-form-field';
import { TextLink } from '#theme/controls/text-link';
import { digitsOnly } from '#theme/controls/typed-text';
import { showSnackBarError, showSnackBarOnSuccess } from '#theme/layers/snack-bar';
import { VantorelScrollableStep } from '#theme/scrolling/scrollable-step';
import { AuthStepCtaLayout, AuthStepLayout, StepLoader } from '../../step-layout';
import { askCaptcha, requiresCaptchaProvider } from './captcha';
import { emailVerificationProvider, type ValidationCodeError } from './email-verification';
import { emailValue, signUpProvider } from './sign-up';

/**
 * Reaching this length also sends the code, without a tap on the button.
 */
const codeLength = 6;

interface Props {
  next: () => void;
  back: () => void;
}

/** Where the code is typed that came by mail. */
export function EmailVerification({ next, back }: Props) {
  const s = useTexts();
  const notifier = useContainer().read(emailVerificationProvider.notifier);
  const state = useWatch(emailVerificationProvider);
  // A confirmed notifier ignores further codes, so from then on the button calls next itself.
  const isConfirmed = state.kind === 'successEmailValidation';
  // No verdict was reached on the code, so the button may send the same one again. After a wrong
  // or expired code it stays disabled until the user types another.
  const isUnanswered = state.kind === 'failedEmailValidation' && state.emailValidationCodeError === 'unknow';
  const email = useWatch(signUpProvider, emailValue);
  const [code, setCode] = useState('');
  // Holds the function that takes down the last failure message; it does nothing until there has
  // been one.
  const hideFailure = useRef(() => {});

  // Called on each edit and by the button for a repeat. '12345' is just stored; '123456' is
  // stored, takes the focus from the field and goes to the notifier.
  const type = (text: string) => {
    setCode(text);
    if (text.length < codeLength) return;
    (document.activeElement as HTMLElement | null)?.blur();
    void notifier.updateEmailValidationCode(text);
  };
  useListen(emailVerificationProvider, (changed) => {
    // Comes before the new state is looked at, so an old failure does not stay on screen beside a
    // new attempt or its result.
    hideFailure.current();
    if (changed.kind === 'successEmailValidation') next();
    if (changed.kind === 'resendSignUpCodeFailed') hideFailure.current = announce('unknow');
    if (changed.kind === 'failedEmailValidation') {
      hideFailure.current = announce(changed.emailValidationCodeError);
    }
  });

  return (
    <VantorelScrollableStep
      content={
        <AuthStepLayout>
          <VantorelLabel as="h2" text={s.createAccountConfirmMailTitle} size="titleEdito" />
          <VantorelLabel as="p" text={s.sendCodeEmail(email)} size="paragraph500" />
          <StringFormField
            value={FormValue.valid(code)}
            onChanged={type}
            label={s.createAccountConfirmCodePlaceholder}
            keyboardType="number"
            inputFormatters={[digitsOnly]}
            maxLength={codeLength}
            autofillHints={['oneTimeCode']}
          />
          <ResendLink back={back} />
          {state.kind === 'waitingForEmailValidation' && <StepLoader color={colors.textPrimary} />}
        </AuthStepLayout>
      }
      bottomCta={
        <AuthStepCtaLayout inRow>
          <VantorelButton type="outlined" size="expanded" rounded label={s.registrationBack} onTap={back} />
          <VantorelButton
            type="primary"
            size="expanded"
            rounded
            label={s.continueLabel}
            enabled={isConfirmed || isUnanswered}
            onTap={isConfirmed ? next : () => type(code)}
          />
        </AuthStepCtaLayout>
      }
    />
  );
}

/**
 * Passes on what showSnackBarError returns, which the page keeps in order to hide the message.
 */
const announce = (error: ValidationCodeError) =>
  showSnackBarError((s) => {
    if (error === 'incorrectCode') return s.incorrectCode;
    return error === 'expiredCode' ? s.signUpCodeExpiredError : s.queryErrorUnknown;
  });

function ResendLink({ back }: { back: () => void }) {
  const s = useTexts();
  const container = useContainer();
  const navigator = useNavigator();
  const [isSending, setSending] = useState(false);
  const resend = async () => {
    // The link stays tappable while a request runs, so repeated taps are dropped here.
    if (isSending) return;
    const signUp = container.read(signUpProvider.notifier);
    if (signUp.isOnlyCodeMissing) {
      // Another code takes the password, which has to be typed again.
      signUp.updatePersonalForm({});
      back();
      return;
    }
    setSending(true);
    const needsCaptcha = await container.read(requiresCaptchaProvider.future);
    // Without a demand this is an empty object, so the request goes out with no token. It is
    // undefined when the user leaves the popup, and then nothing is sent.
    const passed = needsCaptcha ? await askCaptcha(navigator, s.emailNotReceived) : {};
    // Read after the waiting above, because the provider makes a new notifier when the address
    // changes.
    const notifier = container.read(emailVerificationProvider.notifier);
    // False needs no message here: a failed request has set resendSignUpCodeFailed, which the
    // listener announces, and an address found to be confirmed already moves the page on.
    if (passed && (await notifier.resendSignUpCode(passed.token))) {
      showSnackBarOnSuccess(
        (texts) => texts.success,
        (texts) => texts.emailSent,
      );
    }
    setSending(false);
  };
  return <TextLink label={s.emailNotReceived} onTap={() => void resend()} />;
}
