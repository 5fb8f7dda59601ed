/*
 * Opens a popup with a Markdown text into which the account number from the session and the mail
 * of the given user are set. Values that are not known become empty text.
 */
import type { DozUser } from '#backend/api/user';
import { authUserIdProvider } from '#backend/session';
import { useTexts } from '#l10n/s';
import type { Navigator } from '#navigation/navigator';
import { openOutside } from '#platform/outside';
import { useWatch } from '#state/react';
import { VantorelMarkdown } from '#theme/basics/safe-html';
import { VantorelDialog } from '#theme/layers/dialog';
import { VantorelPopup } from '#theme/layers/popup';
import styles from './profile.module.css';

/** Only the support changes who somebody is. */
export const showModifyPersonalInformation = (navigator: Navigator, user: DozUser | undefined) =>
  VantorelPopup.show(navigator, { child: <ModifyPersonalInformationDialog user={user} /> });

function ModifyPersonalInformationDialog({ user }: { user: DozUser | undefined }) {
  const s = useTexts();
  const accountNumber = useWatch(authUserIdProvider);
  // Without a user onLink is undefined, so links are handed to openOutside only when there is a
  // mail to go with them.
  return (
    <VantorelDialog title={s.modifyMyInformations}>
      <VantorelMarkdown
        className={styles.letter}
        text={s.modifyMyAccountDetails(String(accountNumber ?? ''), user?.mail ?? '')}
        onLink={user && openOutside}
      />
    </VantorelDialog>
  );
}
