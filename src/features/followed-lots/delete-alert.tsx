/*
 * Asks in a bottom sheet whether a saved search should go, and deletes it from there. The deletion
 * runs while the sheet is still open, so the promise given to the caller tells the outcome and not
 * just the wish. It resolves to true after a deletion, to false after a cancel and to undefined
 * when the sheet is dismissed otherwise.
 */
import { useState } from 'react';
import type { MobileAlert } from '#backend/api/alert';
import { useTexts } from '#l10n/s';
import type { Navigator } from '#navigation/navigator';
import { useLayer, useNavigator } from '#navigation/react';
import { useContainer } from '#state/react';
import { alertsPaginatedNotifierProvider } from '#stores/user/alerts';
import { VantorelDivider } from '#theme/basics/divider';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelButton } from '#theme/controls/button';
import { VantorelBottomSheet } from '#theme/layers/bottom-sheet';
import { showSnackBarError } from '#theme/layers/snack-bar';
import { HitCount } from './alert-counts';
import styles from './followed-lots.module.css';

/** Gives whether the alert is gone; nothing when the sheet was only closed. */
export const confirmDeleteAlert = (navigator: Navigator, alert: MobileAlert): Promise<boolean | undefined> =>
  VantorelBottomSheet.show<boolean>(navigator, {
    title: (s) => s.deleteMyAlert,
    builder: () => <ConfirmationDeleteAlertDialog alert={alert} />,
    maxHeight: '40dvh',
  });

function ConfirmationDeleteAlertDialog({ alert }: { alert: MobileAlert }) {
  const s = useTexts();
  const container = useContainer();
  const navigator = useNavigator();
  // The id of the sheet's own layer, so that close ends this sheet and carries the answer back to
  // the caller of confirmDeleteAlert.
  const { id } = useLayer();
  const [isDeleting, setIsDeleting] = useState(false);
  // The button shows loading from before the request. On success the sheet closes with true and
  // the flag stays on; when deleteAlert gives false, an error appears and the flag is reset, so
  // the user can try again or cancel.
  const confirm = async () => {
    setIsDeleting(true);
    if (await container.read(alertsPaginatedNotifierProvider.notifier).deleteAlert(alert.id)) {
      navigator.close(id, true);
      return;
    }
    showSnackBarError((texts) => texts.queryErrorUnknown);
    setIsDeleting(false);
  };
  return (
    <div className={styles.dialog}>
      <div className={styles.summary}>
        <VantorelLabel text={alert.query} size="paragraph400" medium maxLines={2} overflow="ellipsis" />
        <HitCount alert={alert} />
      </div>
      <VantorelDivider />
      <VantorelLabel as="p" text={s.deleteMyAlertDescription} size="paragraph500" textAlign="center" />
      <div className={styles.buttons}>
        <VantorelButton
          type="outlined"
          size="expanded"
          label={s.cancel}
          onTap={() => navigator.close(id, false)}
        />
        <VantorelButton
          type="primary"
          size="expanded"
          label={s.continueLabel}
          loading={isDeleting}
          onTap={() => void confirm()}
        />
      </div>
    </div>
  );
}
