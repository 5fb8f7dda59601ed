/*
 * Shows the state of the identity check and offers the action that fits it: start it, go on, go
 * back or choose another manager. SumsubView waits for the user's details and moves on by itself
 * when they turn valid; Check draws the page and starts the check through the notifier. Whether
 * papers were handed in is remembered locally, because the record alone can't tell a rejected
 * manager from a check that was not begun.
 */
import { useState } from 'react';
import type { DozUser } from '#backend/api/user';
import { userDetailsProvider } from '#backend/session';
import { useTexts } from '#l10n/s';
import { dataOf } from '#state/async';
import { useContainer, useListen, useWatch } from '#state/react';
import { VantorelButton } from '#theme/controls/button';
import { TextLink } from '#theme/controls/text-link';
import { showSnackBarError } from '#theme/layers/snack-bar';
import { VantorelScrollableStep } from '#theme/scrolling/scrollable-step';
import { AuthStepCtaLayout, AuthStepLayout, StepLoader } from '../../step-layout';
import { IdentityMessage, isForOther } from './identity-message';
import { statusOf, sumsubStateNotifierProvider } from './sumsub';

interface Props {
  next: () => void;
  back: () => void;
  chooseManager: () => void;
}

/** How the check of the user's identity stands, and the way to it. */
export function SumsubView(props: Props) {
  const details = useWatch(userDetailsProvider);
  useListen(userDetailsProvider, (changed, former) => {
    const status = statusOf(dataOf(changed));
    // Only the change to VALID goes on, so a later refresh of a valid record does not call next
    // again. A former value without a user counts as INVALID.
    if (status === 'VALID' && former && statusOf(dataOf(former)) !== status) props.next();
  });
  if (details.kind === 'loading') return <StepLoader />;
  return <Check {...props} user={dataOf(details)} />;
}

function Check({ next, back, chooseManager, user }: Props & { user: DozUser | undefined }) {
  const s = useTexts();
  const notifier = useContainer().read(sumsubStateNotifierProvider.notifier);
  const isRunning = useWatch(sumsubStateNotifierProvider, ({ kind }) => kind === 'inProgress');
  const status = statusOf(user);
  const [hasSubmitted, setSubmitted] = useState(false);
  // Setting state while rendering makes React render again at once, and the guard on hasSubmitted
  // keeps that from looping. It remembers a check that was already pending when the page opened:
  // if a professional's status then falls to INVALID without an applicantId, isOther becomes true.
  if (status === 'PENDING' && !hasSubmitted) setSubmitted(true);

  const isOther = hasSubmitted && isForOther(user);
  // Pending is enough to go on, since the answer may take longer than the user should have to
  // stay.
  const isDone = status === 'VALID' || status === 'PENDING';

  const verify = async () => {
    try {
      // False means that the service's page was closed without papers, or that a check was already
      // running; neither counts as submitted.
      if (await notifier.startVerification()) setSubmitted(true);
    } catch {
      // The snack bar's action runs the whole attempt again, with a new token.
      showSnackBarError((texts) => texts.queryErrorUnknown, { ctaCallBack: () => void verify() });
    }
  };
  const check = user?.professional ? s.sumsubCheckProCta : s.sumsubCheckCta;
  return (
    <VantorelScrollableStep
      content={
        <AuthStepLayout>
          <IdentityMessage user={user} hasSubmitted={hasSubmitted} />
        </AuthStepLayout>
      }
      bottomCta={
        <>
          <AuthStepCtaLayout inRow={!isOther}>
            {(status === 'INVALID' || status === 'PENDING') && (
              <VantorelButton
                type="outlined"
                size="expanded"
                rounded
                label={isOther ? s.sumsubSelectCeoBackCta : s.registrationBack}
                onTap={isOther ? chooseManager : back}
              />
            )}
            <VantorelButton
              type="primary"
              size="expanded"
              rounded
              label={isDone ? s.carryOn : check}
              loading={isRunning}
              onTap={isDone ? next : () => void verify()}
            />
          </AuthStepCtaLayout>
          {(isOther || status === 'REFUSED') && (
            <TextLink label={s.skipThisStepCta} align="center" onTap={next} />
          )}
        </>
      }
    />
  );
}
