/*
 * Takes the code from the SMS and submits it as soon as it is complete, without a button. The
 * notifier does the checking; this page follows its state through the listener, which moves on
 * after a confirmation, ends the loader and swaps the failure messages. `hideFailure` holds the
 * way to remove the message now on screen, so that a new attempt does not run beneath an old
 * error.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useTexts } from '#l10n/s';
import { FormValue } from '#state/form-value';
import { useContainer, useListen, useWatch } from '#state/react';
import { IconLabel } from '#theme/basics/icon-label';
import { VantorelButton } from '#theme/controls/button';
import { StringFormField } from '#theme/controls/string-form-field';
import { TextLink } from '#theme/controls/text-link';
import { digitsOnly } from '#theme/controls/typed-text';
import { NotificationSnackBar, showSnackBarError } from '#theme/layers/snack-bar';
import { VantorelInfoSection } from '#theme/pages/info-section';
import { VantorelScrollableStep } from '#theme/scrolling/scrollable-step';
import { AuthStepCtaLayout, AuthStepLayout, StepLoader } from '../../step-layout';
import { showTooManySms } from './phone-number-step';
import { type OTPCodeError, phoneNumberOf, phoneValidationProvider } from './phone-validation';

const codeLength = 4;

interface Props {
  next: () => void;
  back: () => void;
}

/** Where the user types the code that came by SMS. */
export function PhoneNumberVerification({ next, back }: Props) {
  const s = useTexts();
  const notifier = useContainer().read(phoneValidationProvider.notifier);
  const state = useWatch(phoneValidationProvider);
  const [code, setCode] = useState('');
  const [isChecking, setChecking] = useState(false);
  // Starts as a function that does nothing, so the listener can call it before there has been a
  // failure.
  const hideFailure = useRef(() => {});
  const isConfirmed = state.kind === 'phoneNumberConfirmed';

  const submit = (text: string) => {
    setChecking(true);
    notifier.submitSMSCode(text);
  };
  const type = (text: string) => {
    setCode(text);
    // "123" waits for more; "1234" is submitted at once. The text is passed on directly because
    // `code` has its new value only from the next render.
    if (text.length < codeLength) return;
    (document.activeElement as HTMLElement | null)?.blur();
    submit(text);
  };
  const sendAgain = () => {
    // Emptied first: a full code left in the field would be submitted by the listener as soon as
    // the new SMS is announced.
    setCode('');
    void notifier.sendSMSValidation();
  };
  const showFailure = (error: OTPCodeError) => {
    if (error === 'tooManyRequests') return showTooManySms();
    if (error === 'invalid') {
      return NotificationSnackBar.showAsToast((texts) => texts.incorrectCode, 'error', {
        ctaLabel: (texts) => texts.smsNotReceived,
        onTap: sendAgain,
      });
    }
    // An unanswered code may be right, so the same one is tried again. What else gets here is a
    // failure to send, and that needs a new code.
    const retry = error === 'unanswered' ? () => submit(code) : sendAgain;
    return showSnackBarError((texts) => texts.queryErrorUnknown, { ctaCallBack: retry });
  };
  // The number's page leads here, too, when no new code could be sent but there is one already.
  const tellFormer = useEffectEvent(() => {
    if (state.kind === 'phoneNumberConfirmationFailed') hideFailure.current = showFailure(state.otpCodeError);
  });
  useEffect(() => tellFormer(), []);
  useListen(phoneValidationProvider, (changed, former) => {
    // Has to come before the branches below, which may put a new message in its place.
    hideFailure.current();
    if (changed.kind === 'phoneNumberConfirmed') next();
    // Submitting itself sets `phoneNumberConfirmation`, so that kind must leave the loader
    // running; each other kind ends the check.
    if (changed.kind !== 'phoneNumberConfirmation') setChecking(false);
    if (changed.kind === 'phoneNumberConfirmationFailed')
      hideFailure.current = showFailure(changed.otpCodeError);
    // The SMS can be here before the answer to the request for it.
    const isNew = changed.kind === 'phoneNumberConfirmation' && former?.kind === 'waitingToSendSMSCode';
    // The notifier ignores a code submitted while it is still waiting to send, so "1234" typed
    // then is submitted again here. The check of the former kind keeps the change made by a
    // submission from setting off another one.
    if (isNew && code.length === codeLength) submit(code);
  });

  const phoneNumber = phoneNumberOf(state)?.phoneNumber ?? '';
  return (
    <VantorelScrollableStep
      content={
        <AuthStepLayout>
          {isConfirmed ? (
            <IconLabel leadingIcon="check" iconSize={5} labelSize="paragraph500" label={phoneNumber} />
          ) : (
            <>
              <VantorelInfoSection text={s.phoneStepVerificationHint(phoneNumber)} />
              <StringFormField
                value={FormValue.valid(code)}
                label={s.codeByMail}
                keyboardType="number"
                inputFormatters={[digitsOnly]}
                maxLength={codeLength}
                autofillHints={['oneTimeCode']}
                autofocus
                onChanged={type}
              />
              <TextLink label={s.smsNotReceived} onTap={sendAgain} />
              {(isChecking || state.kind === 'waitingToSendSMSCode') && <StepLoader />}
            </>
          )}
        </AuthStepLayout>
      }
      bottomCta={
        <AuthStepCtaLayout inRow>
          <VantorelButton type="outlined" size="expanded" rounded label={s.registrationBack} onTap={back} />
          {isConfirmed && (
            <VantorelButton type="primary" size="expanded" rounded label={s.carryOn} onTap={next} />
          )}
        </AuthStepCtaLayout>
      }
    />
  );
}
