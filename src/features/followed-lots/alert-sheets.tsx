/*
 * Holds the sheets for changing and creating an alert and the popup for a duplicate one. Each
 * opener takes the navigator from the container and shows a component, which later closes itself
 * by its layer's id. Edits stay in the component's state until they are saved; then a notifier
 * sends them, and its answer decides between closing with a success message and staying open with
 * an error.
 */
import { useRef, useState } from 'react';
import type { MobileAlert } from '#backend/api/alert';
import { Flavor, flavorProvider } from '#configuration/configuration';
import type { Behind } from '#domain/doors';
import { useTexts } from '#l10n/s';
import { navigatorProvider, useLayer, useNavigator } from '#navigation/react';
import { useContainer, useWatch } from '#state/react';
import { alertsPaginatedNotifierProvider } from '#stores/user/alerts';
import { postAlertNotifierProvider } from '#stores/user/post-alert';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelLoader } from '#theme/basics/loader';
import { colors } from '#theme/colors';
import { VantorelButton } from '#theme/controls/button';
import { VantorelSelectorInput } from '#theme/controls/selector-input';
import { VantorelBottomSheet } from '#theme/layers/bottom-sheet';
import { VantorelPopup } from '#theme/layers/popup';
import { showSnackBarError, showSnackBarOnSuccess } from '#theme/layers/snack-bar';
import { WithVantorelBottomCta } from '#theme/pages/bottom-cta';
import { ErrorLayout } from '#theme/pages/error-layout';
import { VantorelInfoSection } from '#theme/pages/info-section';
import { type AlertCateg, categOf, getBriselCategs, isSame } from './alert-categories';
import { AlertQueryInput, RefineHelp } from './alert-query-input';
import styles from './alert-sheets.module.css';
import { confirmDeleteAlert } from './delete-alert';
import { useAlert, useLoadAlerts } from './use-alerts';

export const openAlertSettings: Behind<'alertSettings'> = async (ref, alertId) => {
  await VantorelBottomSheet.show(ref.read(navigatorProvider), {
    // A function, as no component is rendering here that could fetch the texts with a hook.
    title: (s) => s.alertSettings,
    builder: () => <AlertSettingsDialog alertId={alertId} />,
    maxHeight: '80dvh',
    shrinkWrap: false,
    padding: '0',
  });
};

function AlertSettingsDialog({ alertId }: { alertId: number }) {
  const load = useLoadAlerts();
  const { alert, search } = useAlert(alertId);
  // An alert that has just been deleted is drawn until the sheet is gone.
  const [known, setKnown] = useState(alert);
  // Set while rendering, and only for a different alert, or it would render without end. An alert
  // that vanishes from the store leaves the last one in place.
  if (alert && alert !== known) setKnown(alert);
  if (known) return <Settings alert={known} />;
  // Reached only as long as no alert has been found: either the search is still running, or it has
  // ended without one and can be repeated.
  return (
    <div className={styles.waiting}>
      {search === 'searching' ? (
        <VantorelLoader size="regular" />
      ) : (
        <ErrorLayout onRetry={() => void load(true)} />
      )}
    </div>
  );
}

function Settings({ alert }: { alert: MobileAlert }) {
  const s = useTexts();
  const container = useContainer();
  const navigator = useNavigator();
  // Closing goes by this id, so that after a wait it is this sheet that goes and not one that
  // happens to lie above it.
  const { id: layer } = useLayer();
  const isBrisel = useWatch(flavorProvider) === Flavor.briselLive;
  const input = useRef<HTMLInputElement>(null);
  // Undefined means untouched, so the saved query shows through. An empty string would count as
  // typed.
  const [typed, setTyped] = useState<string>();
  const [chosen, setChosen] = useState<AlertCateg>();
  const [isSaving, setIsSaving] = useState(false);
  const { id, query, categs = [] } = alert;
  const text = typed ?? query;
  // Compares with what is saved, not with whether something was touched: typing the old text
  // again, or choosing the group that the alert already has, turns saving off again.
  const isModified = text !== query || (chosen !== undefined && !isSame(chosen.ids, categs));

  const save = async () => {
    setIsSaving(true);
    // Takes the focus away, and with it the on-screen keyboard, before the wait begins.
    input.current?.blur();
    // Without a choice the ids are undefined, while choosing no category gives an empty list; the
    // two must stay apart for the notifier.
    if (await container.read(alertsPaginatedNotifierProvider.notifier).updateAlert(id, text, chosen?.ids)) {
      navigator.close(layer);
      showSnackBarOnSuccess(
        (texts) => texts.success,
        (texts) => texts.alertModifiedSuccess,
      );
      return;
    }
    showSnackBarError((texts) => texts.genericError);
    // Only a failure gets here, and the button must work again for another try. After a success
    // the sheet is gone anyway.
    setIsSaving(false);
  };
  const remove = async () => {
    // If the deletion is not confirmed, the sheet stays open with what has been typed.
    if (await confirmDeleteAlert(navigator, alert)) navigator.close(layer);
  };
  return (
    <WithVantorelBottomCta
      includeBottomViewInset
      ctaBackgroundColor={colors.grey800}
      cta={
        <div className={styles.buttons}>
          <VantorelButton
            type="outlined"
            size="expanded"
            leadingIcon="trash"
            label={s.delete}
            onTap={() => void remove()}
          />
          <VantorelButton
            type="primary"
            size="expanded"
            label={s.save}
            enabled={isModified && text.trim() !== ''}
            loading={isSaving}
            onTap={() => void save()}
          />
        </div>
      }
    >
      <div className={styles.settings}>
        <AlertQueryInput ref={input} value={text} saved={query} onChanged={setTyped} />
        <RefineHelp />
        {isBrisel && <CategorySelector selected={chosen?.ids ?? categs} onChanged={setChosen} />}
        {chosen && chosen.ids.length > 0 && <VantorelInfoSection text={s.addCategModalInfo} />}
      </div>
    </WithVantorelBottomCta>
  );
}

interface CategoryProps {
  selected: readonly number[];
  onChanged: (categ: AlertCateg) => void;
}

function CategorySelector({ selected, onChanged }: CategoryProps) {
  const s = useTexts();
  // Two empty lists are the same, so an alert without categories finds this entry. It also stands
  // in for ids that match no group, such as [164] without 626.
  const none: AlertCateg = { label: s.categoryNone, ids: [] };
  const categs = [...getBriselCategs(s), none];
  return (
    <VantorelSelectorInput
      hint={s.noCategoryPlaceholder}
      initialValue={categOf(categs, selected) ?? none}
      items={categs.map((categ) => [categ.label, categ] as const)}
      onChanged={onChanged}
    />
  );
}

export const openCreateAlert: Behind<'createAlert'> = async (ref) => {
  await VantorelBottomSheet.show(ref.read(navigatorProvider), {
    title: (s) => s.registerNewAlert,
    builder: () => <CreateAlertModal />,
  });
};

function CreateAlertModal() {
  const s = useTexts();
  const container = useContainer();
  const navigator = useNavigator();
  const { id } = useLayer();
  // Read from the notifier instead of a state of its own. Loading alone is not enough: the button
  // shows progress only while a request is being fetched.
  const isSaving = useWatch(
    postAlertNotifierProvider,
    (state) => state.kind === 'loading' && state.loadingState.kind === 'fetching',
  );
  // Kept as typed, blanks included, so that a space between two words is not lost while typing.
  const [query, setQuery] = useState('');
  const save = async () => {
    // Trimmed as in the check that enables the button: "  ring " is sent as "ring", and blanks
    // alone cannot be saved. A failure leaves the sheet open with its text.
    if (await container.read(postAlertNotifierProvider.notifier).postNewAlert(query.trim())) {
      navigator.close(id);
      showSnackBarOnSuccess(
        (texts) => texts.alertNotificationCreateTitle,
        (texts) => texts.alertCreated,
      );
    } else showSnackBarError((texts) => texts.errorWhileLoading);
  };
  return (
    <div className={styles.creation}>
      <VantorelLabel text={s.keyword} size="paragraph400" medium textAlign="center" />
      <AlertQueryInput value={query} autofocus onChanged={setQuery} />
      <RefineHelp />
      <div className={styles.buttons}>
        <VantorelButton type="outlined" size="expanded" label={s.cancel} onTap={() => navigator.close(id)} />
        <VantorelButton
          type="primary"
          size="expanded"
          label={s.save}
          enabled={query.trim() !== ''}
          loading={isSaving}
          onTap={() => void save()}
        />
      </div>
    </div>
  );
}

/**
 * The query comes from whoever opens the popup and is only shown in its message; nothing is saved
 * from here.
 */
export const openDuplicateAlert: Behind<'duplicateAlert'> = async (ref, query) => {
  await VantorelPopup.show(ref.read(navigatorProvider), {
    title: (s) => s.duplicateAlertErrorModalTitle,
    child: <DuplicateAlertModal query={query} />,
  });
};

function DuplicateAlertModal({ query }: { query: string }) {
  const s = useTexts();
  const navigator = useNavigator();
  // The button closes just the popup, so a sheet beneath it stays with its text.
  const { id } = useLayer();
  return (
    <div className={styles.duplicate}>
      <VantorelLabel
        as="p"
        text={s.duplicateAlertErrorModalContent(query)}
        size="paragraph500"
        textAlign="center"
      />
      <VantorelButton
        type="outlined"
        size="expanded"
        label={s.registrationBack}
        onTap={() => navigator.close(id)}
      />
    </div>
  );
}
