import { useState } from 'react';
import type { DozUser } from '#backend/api/user';
import { userDetailsProvider } from '#backend/session';
import { type S, useTexts } from '#l10n/s';
import { dataOf } from '#state/async';
import { useContainer, useListen, useWatch } from '#state/react';
import { VantorelCircleIcon } from '#theme/basics/circle-icon';
import { VantorelIcon, type VantorelIconsType } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelButton } from '#theme/controls/button';
import { TextLink } from '#theme/controls/text-link';
import { showSnackBarError } from '#theme/layers/snack-bar';
import { VantorelScrollableStep } from '#theme/scrolling/scrollable-step';
import { AuthStepCtaLayout, AuthStepLayout, StepLoader } from '../../step-layout';
import { statusOf, sumsubStateNotifierProvider } from './sumsub';
import styles from './sumsub-view.module.css';

interface Props {
  next: () => void;
  skip: () => void;
  back: () => void;
}

/** How the check of the user's identity stands, and the way to it. */
export function SumsubView(props: Props) {
  const details = useWatch(userDetailsProvider);
  useListen(userDetailsProvider, (changed, former) => {
    const status = statusOf(dataOf(changed));
    if (status === 'VALID' && former && statusOf(dataOf(former)) !== status) props.next();
  });
  if (details.kind === 'loading') return <StepLoader />;
  return <Check {...props} user={dataOf(details)} />;
}

function Check({ next, skip, back, user }: Props & { user: DozUser | undefined }) {
  const s = useTexts();
  const notifier = useContainer().read(sumsubStateNotifierProvider.notifier);
  const isRunning = useWatch(sumsubStateNotifierProvider, ({ kind }) => kind === 'inProgress');
  const status = statusOf(user);
  const [hasSubmitted, setSubmitted] = useState(false);
  if (status === 'PENDING' && !hasSubmitted) setSubmitted(true);

  const isProfessional = user?.professional === true;
  // The papers were those of somebody else than the manager who was chosen.
  const isOther = status === 'INVALID' && isProfessional && hasSubmitted && !user.applicantId;
  const isDone = status === 'VALID' || status === 'PENDING';

  const verify = async () => {
    try {
      if (await notifier.startVerification()) setSubmitted(true);
    } catch {
      showSnackBarError((texts) => texts.queryErrorUnknown, { ctaCallBack: () => void verify() });
    }
  };
  const check = isProfessional ? s.sumsubCheckProCta : s.sumsubCheckCta;
  return (
    <VantorelScrollableStep
      content={
        <AuthStepLayout>
          {status !== 'VALID' && <StateLayout {...layoutOf(isOther ? 'OTHER' : status, s)} />}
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
                onTap={back}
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
            <TextLink label={s.skipThisStepCta} align="center" onTap={skip} />
          )}
        </>
      }
    />
  );
}

interface Layout {
  icon: VantorelIconsType;
  inCircle?: boolean;
  title: string;
  hint: string;
}

function layoutOf(status: 'PENDING' | 'INVALID' | 'REFUSED' | 'OTHER', s: S): Layout {
  switch (status) {
    case 'PENDING':
      return { icon: 'timer', title: s.sumsubPendingStateTitle, hint: s.sumsubPendingStateHint };
    case 'INVALID':
      return { icon: 'user', title: s.sumsubInvalidStateTitle, hint: s.sumsubInvalidStateHint };
    case 'REFUSED':
      return {
        icon: 'cross',
        inCircle: true,
        title: s.sumsubRejectedStateTitle,
        hint: s.sumsubRejectedStateHint,
      };
    case 'OTHER':
      return {
        icon: 'cross',
        inCircle: true,
        title: s.sumsubRejectedStateProTitle,
        hint: s.sumsubRejectedStateProHint,
      };
  }
}

function StateLayout({ icon, inCircle, title, hint }: Layout) {
  return (
    <div className={styles.state}>
      {inCircle ? (
        <VantorelCircleIcon radius={6} icon={icon} iconSize={6} />
      ) : (
        <VantorelIcon icon={icon} size={48} />
      )}
      <VantorelLabel as="h2" size="titleEdito" medium textAlign="center" text={title} />
      <VantorelLabel as="p" size="paragraph500" textAlign="center" text={hint} />
    </div>
  );
}
