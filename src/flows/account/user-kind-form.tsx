/*
 * Records whether the account is professional or personal and goes straight to the next step, so
 * each of the two buttons is answer and confirmation in one.
 */
import { useTexts } from '#l10n/s';
import { useContainer } from '#state/react';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelButton } from '#theme/controls/button';
import { VantorelInfoSection } from '#theme/pages/info-section';
import { VantorelScrollableStep } from '#theme/scrolling/scrollable-step';
import { AuthStepLayout } from '../step-layout';
import { personalInformationsProvider, type UserKind } from './personal-informations';
import styles from './user-kind-form.module.css';

/** Asks whether the account is a person's or a company's. */
export function UserKindForm({ next }: { next: () => void }) {
  const s = useTexts();
  const notifier = useContainer().read(personalInformationsProvider.notifier);
  // Called as a plain function, not used as a component: a component defined in here would be a
  // new type at each render, and its button would be mounted anew.
  const choice = (kind: UserKind, label: string) => (
    <VantorelButton
      type="outlined"
      size="expanded"
      rounded
      label={label}
      onTap={() => {
        // The kind is stored before next runs, so the following step already finds it in the
        // state.
        notifier.chooseUserKind(kind);
        next();
      }}
    />
  );
  return (
    <VantorelScrollableStep
      content={
        <AuthStepLayout>
          <div className={styles.page}>
            <VantorelLabel as="h2" size="title100" medium text={s.userKindStepIntro} />
            <div className={styles.choices}>
              {choice('professional', s.professionnal)}
              {choice('personal', s.particular)}
              <VantorelInfoSection text={s.userKindStepProfessionalWarningHint} />
            </div>
          </div>
        </AuthStepLayout>
      }
      bottomCta={null}
    />
  );
}
