import type { DozUser } from '#backend/api/user';
import { useTexts } from '#l10n/s';
import { StepMessage } from '../step-message';
import { statusOf } from './sumsub';

interface Props {
  user: DozUser | undefined;
  hasSubmitted: boolean;
}

/** Says how the check of the user's identity stands; nothing once it has succeeded. */
export function IdentityMessage({ user, hasSubmitted }: Props) {
  const s = useTexts();
  if (hasSubmitted && isForOther(user)) {
    return (
      <StepMessage
        icon="cross"
        inCircle
        title={s.sumsubRejectedStateProTitle}
        text={s.sumsubRejectedStateProHint}
      />
    );
  }
  switch (statusOf(user)) {
    case 'PENDING':
      return <StepMessage icon="timer" title={s.sumsubPendingStateTitle} text={s.sumsubPendingStateHint} />;
    case 'INVALID':
      return <StepMessage icon="user" title={s.sumsubInvalidStateTitle} text={s.sumsubInvalidStateHint} />;
    case 'REFUSED':
      return (
        <StepMessage
          icon="cross"
          inCircle
          title={s.sumsubRejectedStateTitle}
          text={s.sumsubRejectedStateHint}
        />
      );
    case 'VALID':
      return null;
  }
}

/** The papers that were handed in are those of somebody else than the manager who was chosen. */
export const isForOther = (user: DozUser | undefined) =>
  statusOf(user) === 'INVALID' && user?.professional === true && !user.applicantId;
