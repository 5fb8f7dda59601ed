/*
 * Shows the page where the number is typed and has the shared notifier send a code to it. Edits go
 * straight to the notifier, whose state decides what the page shows and whether the button works.
 * The result of sending only tells whether to move on; the reason for a failure comes through the
 * listener.
 */
import { useEffect, useEffectEvent } from 'react';
import { useTexts } from '#l10n/s';
import { useContainer, useListen, useWatch } from '#state/react';
import { VantorelButton } from '#theme/controls/button';
import { NotificationSnackBar, showSnackBarError } from '#theme/layers/snack-bar';
import { VantorelInfoSection } from '#theme/pages/info-section';
import { VantorelScrollableStep } from '#theme/scrolling/scrollable-step';
import { AuthStepCtaLayout, AuthStepLayout, StepLoader } from '../../step-layout';
import { PhoneNumberInput } from './phone-number-input';
import { phoneNumberOf, phoneValidationProvider } from './phone-validation';

/** Where the user types the mobile number that is to be confirmed. */
export function PhoneNumberStep({ next }: { next: () => void }) {
  const s = useTexts();
  const notifier = useContainer().read(phoneValidationProvider.notifier);
  const state = useWatch(phoneValidationProvider);
  const start = useEffectEvent(() => {
    // A restored draft that was waiting for a code skips this page. The notifier clears that mark
    // as it answers, so whoever comes back from the code's page is not sent forward again.
    if (notifier.takeUpCode()) next();
    else void notifier.initialise();
  });
  useEffect(() => start(), []);

  const send = async () => {
    if (await notifier.sendSMSValidation()) next();
  };
  useListen(phoneValidationProvider, (changed) => {
    // Only this kind keeps the user here. A failure where an earlier code may exist has another
    // kind, lets `send` move on, and is reported by the next page.
    if (changed.kind !== 'failedToSendSMSCode') return;
    if (changed.validationCodeError === 'tooManyRequests') showTooManySms();
    else showSnackBarError((texts) => texts.queryErrorUnknown, { ctaCallBack: () => void send() });
  });

  if (state.kind === 'notInitialized' || state.kind === 'initializing') return <StepLoader />;
  // Only a number still being edited must be valid. A confirmed one leaves the button on, since
  // sending then returns true at once and simply moves on.
  const canSend =
    state.kind === 'phoneNumberUnconfirmed'
      ? state.validPhoneNumberInput
      : state.kind !== 'initializationFailed';
  return (
    <VantorelScrollableStep
      content={
        <AuthStepLayout>
          <VantorelInfoSection text={s.phoneStepCodeHint} />
          <PhoneNumberInput
            initialValue={phoneNumberOf(state)}
            onChanged={(value, isValid) => notifier.updateNumberPhone(value, isValid)}
          />
        </AuthStepLayout>
      }
      bottomCta={
        <AuthStepCtaLayout>
          <VantorelButton
            type="primary"
            size="expanded"
            rounded
            label={s.carryOn}
            enabled={canSend}
            loading={state.kind === 'waitingToSendSMSCode'}
            onTap={() => void send()}
          />
        </AuthStepCtaLayout>
      }
    />
  );
}

export const showTooManySms = () =>
  NotificationSnackBar.showAsToast((s) => s.tooManySmsRequestsError, 'error');
