/*
 * Shows its children to a signed-in user and an invitation to sign in to others. While the session
 * is still being restored it shows a loader, so a returning user doesn't see the invitation flash
 * up. Both values are watched, so signing in replaces the invitation with the children without a
 * navigation.
 */
import type { ReactNode } from 'react';
import { isAuthenticatedProvider, sessionRestoredProvider } from '#backend/session';
import { useDoor } from '#domain/doors';
import { useTexts } from '#l10n/s';
import { useNavigator } from '#navigation/react';
import { useWatch } from '#state/react';
import { VantorelButton } from '#theme/controls/button';
import { EmptyState } from '#theme/pages/empty-state';
import styles from './auth-guard.module.css';
import { StepLoader } from './step-layout';

/** What only a signed-in user may see. The others are invited to sign in, and then see it. */
export function AuthGuardWrapperLayout({ children }: { children: ReactNode }) {
  const isSignedIn = useWatch(isAuthenticatedProvider);
  // Whatever is not 'loading' ends the wait, so the loader can't stay once restoring has come to
  // an end.
  const isKnown = useWatch(sessionRestoredProvider, ({ kind }) => kind !== 'loading');
  if (isSignedIn) return children;
  return isKnown ? <Invitation /> : <StepLoader />;
}

function Invitation() {
  const s = useTexts();
  const navigator = useNavigator();
  const signIn = useDoor('signIn');
  // Someone who came straight to this page has nothing to go back to; pop() then gives a falsy
  // result and the sales page opens instead.
  const leave = () => {
    if (!navigator.pop()) void navigator.goTo('SalesLayout');
  };
  return (
    <div className={styles.page}>
      <EmptyState
        icon="user"
        title={s.authenDialogBtn}
        description={s.emtpySubscriptionsListUnAuthenticatedDescription}
        action={
          <div className={styles.actions}>
            <VantorelButton
              type="outlined"
              size="expanded"
              rounded
              label={s.registrationBack}
              onTap={leave}
            />
            <VantorelButton
              type="primary"
              size="expanded"
              rounded
              label={s.signIn}
              onTap={() => void signIn()}
            />
          </div>
        }
      />
    </div>
  );
}
