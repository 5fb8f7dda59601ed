/*
 * Holds the two closing pages of the sign-up, which share one frame for content and buttons.
 * SuccessStep follows the creation of the account and leads either out of the flow or on to the
 * remaining steps. CongratulationStep reads the user's record and shows the first thing that
 * applies: a missing address, a welcome for a checked identity, or how the check stands.
 */
import type { ReactNode } from 'react';
import { userDetailsProvider } from '#backend/session';
import { configurationProvider } from '#configuration/configuration';
import { useTexts } from '#l10n/s';
import { dataOf } from '#state/async';
import { useWatch } from '#state/react';
import { BulletPointList } from '#theme/basics/bullet-point-list';
import { VantorelLabel } from '#theme/basics/label';
import { colors } from '#theme/colors';
import { VantorelButton } from '#theme/controls/button';
import { VantorelScrollableStep } from '#theme/scrolling/scrollable-step';
import { MissingAddress } from '../address/postal-address-form-layout';
import { AuthStepCtaLayout, AuthStepLayout } from '../step-layout';
import { IdentityMessage } from './identity/identity-message';
import { statusOf } from './identity/sumsub';
import { StepMessage } from './step-message';

interface SuccessProps {
  onClose: () => void;
  next: () => void;
  /**
   * Changes only the label of the main button; the tap calls next either way.
   */
  isForSale: boolean;
}

/** The account exists; what is still missing is only needed to bid. */
export function SuccessStep({ onClose, next, isForSale }: SuccessProps) {
  const s = useTexts();
  // Selecting just the name keeps other changes of the configuration from rendering the page
  // again.
  const appName = useWatch(configurationProvider, ({ appDisplayName }) => appDisplayName);
  // The texts also serve as React keys below, so no two of them may be the same.
  const abilities = [s.successStepAbilityFavorites, s.successStepAbilityLive, s.successStepAbilityAlerts];
  return (
    <Outcome
      actions={
        <>
          <VantorelButton
            type="outlined"
            size="expanded"
            rounded
            label={s.successStepExploreCta}
            onTap={onClose}
          />
          <VantorelButton
            type="primary"
            size="expanded"
            rounded
            label={isForSale ? s.successStepFinalizeRegistrationCta : s.successStepFinalizeCta}
            onTap={next}
          />
        </>
      }
    >
      <StepMessage
        icon="check"
        inCircle
        title={s.successSignUpStepTitle(appName)}
        text={s.successStepDescription}
      >
        <BulletPointList
          bulletColor={colors.success}
          bulletSize={8}
          items={abilities.map((ability) => (
            <VantorelLabel key={ability} text={ability} size="paragraph500" />
          ))}
        />
      </StepMessage>
    </Outcome>
  );
}

/** The last page when no sale is being registered for. Who may not bid yet is told why. */
export function CongratulationStep({ onClose }: { onClose: () => void }) {
  const s = useTexts();
  // With no user loaded, the address check below is passed over and statusOf gives INVALID, so the
  // page shows the message for an identity that is still to be checked.
  const user = dataOf(useWatch(userDetailsProvider));
  // The register may have had none for a professional's company.
  if (user && !user.address) return <MissingAddress />;
  // IdentityMessage shows nothing for VALID, hence the separate welcome. It gets hasSubmitted as
  // true because this page keeps no memory of the papers: a professional who is INVALID without an
  // applicantId is told that they belonged to somebody else, while other INVALID users see the
  // usual request.
  return (
    <Outcome
      actions={
        <VantorelButton type="primary" size="expanded" rounded label={s.startExploringCta} onTap={onClose} />
      }
    >
      {statusOf(user) === 'VALID' ? (
        <StepMessage
          icon="check"
          inCircle
          title={s.congratulationsStepTitle}
          text={s.congratulationsStepWelcome}
        />
      ) : (
        <IdentityMessage user={user} hasSubmitted />
      )}
    </Outcome>
  );
}

interface OutcomeProps {
  actions: ReactNode;
  children: ReactNode;
}

/**
 * Puts the actions into the layout in column form, as inRow is not set here, and leaves it to each
 * page which buttons it passes.
 */
function Outcome({ actions, children }: OutcomeProps) {
  return (
    <VantorelScrollableStep
      content={<AuthStepLayout>{children}</AuthStepLayout>}
      bottomCta={<AuthStepCtaLayout>{actions}</AuthStepCtaLayout>}
    />
  );
}
