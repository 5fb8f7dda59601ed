/*
 * Shows a dialog that follows the state of anonymizeNotifierProvider: a loader, then a form that
 * asks for the account number, then a text for success or failure. The form starts the request on
 * the notifier, and the dialog redraws from the state that the notifier publishes. Closing can
 * come before or after the end of the request, so leaveWhenGone is called from two places: when
 * the dialog unmounts and when a request ends after its notifier is gone.
 */
import { useEffect, useState } from 'react';
import { authUserIdProvider, isAuthenticatedProvider } from '#backend/session';
import { useTexts } from '#l10n/s';
import type { Navigator } from '#navigation/navigator';
import { useLayer, useNavigator } from '#navigation/react';
import type { Container } from '#state/provider';
import { useContainer, useListen, useWatch } from '#state/react';
import { VantorelGap } from '#theme/basics/gap';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelLoader } from '#theme/basics/loader';
import { VantorelButton } from '#theme/controls/button';
import { FormTextField } from '#theme/controls/form-text-field';
import { digitsOnly } from '#theme/controls/typed-text';
import { VantorelDialog } from '#theme/layers/dialog';
import { VantorelPopup } from '#theme/layers/popup';
import { AnimatedSizeSwitcher } from '#theme/motion/animated-size';
import { anonymizeNotifierProvider } from './anonymize';
import styles from './delete-account-dialog.module.css';

/** Only its own buttons and the way back close it. */
export const showDeleteAccount = (navigator: Navigator) =>
  VantorelPopup.show(navigator, { child: <DeleteAccountDialog />, dismissible: false });

/** However the dialog is closed, the profile below it is nobody's once the account is gone. */
function leaveWhenGone(container: Container, navigator: Navigator) {
  // Reads the session at the moment of the call. Somebody who cancels is still signed in and stays
  // on the profile.
  if (!container.read(isAuthenticatedProvider)) void navigator.goTo('SalesLayout');
}

function DeleteAccountDialog() {
  const s = useTexts();
  const container = useContainer();
  const navigator = useNavigator();
  const state = useWatch(anonymizeNotifierProvider);

  // The effect itself does nothing; only its cleanup counts, which React runs when the dialog
  // unmounts. If the request is still under way then and the user still signed in, nothing happens
  // here, and remove makes the same check later.
  useEffect(() => () => leaveWhenGone(container, navigator), [container, navigator]);

  // The keys tell React which states share an element. Both waiting states keep one loader, while
  // going from the form to the loader unmounts the form, so the typed number is lost if the form
  // comes back.
  const body = () => {
    switch (state.kind) {
      case 'notInitialized':
      case 'requesting':
        return (
          <div key="loading" aria-busy className={styles.loading}>
            <VantorelLoader size="regular" />
          </div>
        );
      // Both kinds use the same form; they differ only in the text above the input.
      case 'canSelfAno':
      case 'cannotSelfAno':
        return <AnonymizeForm key="form" automatic={state.kind === 'canSelfAno'} />;
      case 'success':
        return (
          <VantorelLabel
            key="success"
            as="p"
            text={state.automatic ? s.deleteAccountAutomaticSuccess : s.deleteAccountSupportSuccess}
            size="paragraph500"
          />
        );
      case 'failed':
        return <VantorelLabel key="failed" as="p" text={s.errorWhileLoading} size="paragraph500" />;
    }
  };
  return (
    <VantorelDialog title={s.deleteAccount}>
      <AnimatedSizeSwitcher duration={200}>{body()}</AnimatedSizeSwitcher>
    </VantorelDialog>
  );
}

function AnonymizeForm({ automatic }: { automatic: boolean }) {
  const s = useTexts();
  const container = useContainer();
  const navigator = useNavigator();
  const { id } = useLayer();
  const accountNumber = useWatch(authUserIdProvider);
  // Compared as text with the account number: for 1234, "1234" enables the delete button, "01234"
  // does not.
  const [typed, setTyped] = useState('');
  // Whoever signs out in another tab has nothing to delete here. After a deletion the dialog stays, to tell of it.
  useListen(isAuthenticatedProvider, () => {
    // Read at the time of the change, so that a request under way or already successful leaves the
    // dialog open.
    const { kind } = container.read(anonymizeNotifierProvider);
    if (kind === 'canSelfAno' || kind === 'cannotSelfAno') navigator.close(id);
  });
  // This return has to stay below the hooks, because React needs them called in the same order on
  // each render.
  if (accountNumber === undefined) return null;
  // Keeps hold of the notifier that got the request, so that mounted is asked of that same one
  // after the wait.
  const remove = async () => {
    const notifier = container.read(anonymizeNotifierProvider.notifier);
    await notifier.requestAnonymize();
    // The user closed the dialog while the house was at it.
    if (!notifier.mounted) leaveWhenGone(container, navigator);
  };
  return (
    <div className={styles.form}>
      <VantorelLabel
        as="p"
        text={automatic ? s.deleteAccountAutomaticWarning : s.deleteAccountSupportContact}
        size="paragraph500"
      />
      <VantorelGap spacing={3} />
      <VantorelLabel as="p" text={s.deleteAccountConfirmInput(accountNumber)} size="paragraph500" medium />
      <VantorelGap spacing={2} />
      <FormTextField
        label={s.deleteAccountFormLabel(accountNumber)}
        value={typed}
        keyboardType="number"
        inputFormatters={[digitsOnly]}
        onChanged={setTyped}
      />
      <VantorelGap spacing={4} />
      <div className={styles.buttons}>
        <VantorelButton
          type="primary"
          size="expanded"
          label={s.delete}
          enabled={typed === String(accountNumber)}
          onTap={() => void remove()}
        />
        <VantorelButton type="outlined" size="expanded" label={s.cancel} onTap={() => navigator.close(id)} />
      </div>
    </div>
  );
}
