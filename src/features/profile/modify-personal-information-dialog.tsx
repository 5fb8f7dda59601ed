import type { DozUser } from '#backend/api/user';
import { useTexts } from '#l10n/s';
import type { Navigator } from '#navigation/navigator';
import { openOutside } from '#platform/outside';
import { VantorelMarkdown } from '#theme/basics/safe-html';
import { VantorelDialog } from '#theme/layers/dialog';
import { VantorelPopup } from '#theme/layers/popup';
import styles from './profile.module.css';

/** Only the support changes who somebody is. */
export const showModifyPersonalInformation = (navigator: Navigator, user: DozUser | undefined) =>
  VantorelPopup.show(navigator, { child: <ModifyPersonalInformationDialog user={user} /> });

function ModifyPersonalInformationDialog({ user }: { user: DozUser | undefined }) {
  const s = useTexts();
  return (
    <VantorelDialog title={s.modifyMyInformations}>
      <VantorelMarkdown
        className={styles.letter}
        text={s.modifyMyAccountDetails(String(user?.userId ?? ''), user?.mail ?? '')}
        onLink={user && openOutside}
      />
    </VantorelDialog>
  );
}
