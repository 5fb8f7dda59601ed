import type { ReactNode } from 'react';
import { configurationProvider } from '#configuration/configuration';
import { useTexts } from '#l10n/s';
import { useWatch } from '#state/react';
import { BulletPointList } from '#theme/basics/bullet-point-list';
import { VantorelLabel } from '#theme/basics/label';
import { colors } from '#theme/colors';
import { VantorelButton } from '#theme/controls/button';
import { VantorelScrollableStep } from '#theme/scrolling/scrollable-step';
import { AuthStepCtaLayout, AuthStepLayout } from '../step-layout';
import { StepMessage } from './step-message';

interface SuccessProps {
  onClose: () => void;
  next: () => void;
  isForSale: boolean;
}

/** The account exists; what is still missing is only needed to bid. */
export function SuccessStep({ onClose, next, isForSale }: SuccessProps) {
  const s = useTexts();
  const appName = useWatch(configurationProvider, ({ appDisplayName }) => appDisplayName);
  const abilities = [s.successStepAbilityFavorites, s.successStepAbilityLive, s.successStepAbilityAlerts];
  return (
    <Outcome
      title={s.successSignUpStepTitle(appName)}
      text={s.successStepDescription}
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
      <BulletPointList
        bulletColor={colors.success}
        bulletSize={8}
        items={abilities.map((ability) => <VantorelLabel key={ability} text={ability} size="paragraph500" />)}
      />
    </Outcome>
  );
}

/** The last page when no sale is being registered for. */
export function CongratulationStep({ onClose }: { onClose: () => void }) {
  const s = useTexts();
  return (
    <Outcome
      title={s.congratulationsStepTitle}
      text={s.congratulationsStepWelcome}
      actions={
        <VantorelButton type="primary" size="expanded" rounded label={s.startExploringCta} onTap={onClose} />
      }
    />
  );
}

interface OutcomeProps {
  title: string;
  text: string;
  actions: ReactNode;
  children?: ReactNode;
}

function Outcome({ actions, ...message }: OutcomeProps) {
  return (
    <VantorelScrollableStep
      content={
        <AuthStepLayout>
          <StepMessage icon="check" inCircle {...message} />
        </AuthStepLayout>
      }
      bottomCta={<AuthStepCtaLayout>{actions}</AuthStepCtaLayout>}
    />
  );
}
