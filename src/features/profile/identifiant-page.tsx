/*
 * Shows the account number, the mail and a way to the password page. The number comes from the
 * session and the mail from the user record, but nothing is listed until the record is there.
 */
import { authUserIdProvider } from '#backend/session';
import { useTexts } from '#l10n/s';
import { useNavigator } from '#navigation/react';
import { dataOf } from '#state/async';
import { useWatch } from '#state/react';
import {
  ProfilePage,
  ProfilePageError,
  ProfilePageLoading,
  ProfileSeparator,
  ProfileTile,
  useUserRecord,
} from './profile-page';

/** What the user signs in with. */
export function IdentifiantPage() {
  const s = useTexts();
  const navigator = useNavigator();
  const accountNumber = useWatch(authUserIdProvider);
  const details = useUserRecord();
  // The record is tested before the loading state, so it is shown whenever dataOf yields one. A
  // finished load without a user ends in the error view.
  const user = dataOf(details);
  return (
    <ProfilePage title={s.identifiant}>
      {user ? (
        <>
          <ProfileTile title={s.profilAccountNumber} value={String(accountNumber ?? '')} />
          <ProfileSeparator />
          <ProfileTile title={s.profilEmail} value={user.mail ?? ''} />
          <ProfileSeparator />
          <ProfileTile
            title={s.profilPassword}
            value={s.profilUpdatePassword}
            icon="pencilUpdate"
            onTap={() => void navigator.goTo('UpdatePasswordPage')}
          />
          <ProfileSeparator />
        </>
      ) : details.kind === 'loading' ? (
        <ProfilePageLoading />
      ) : (
        <ProfilePageError />
      )}
    </ProfilePage>
  );
}
