/*
 * Offers two buttons for a lot that was reached through an alert: one takes it out of the hits,
 * the other deals with the favourites. Both follow the same path: a tap looks up a stored
 * preference, and either acts at once or first shows `Question` in a popup, which runs the action
 * on confirmation. Favourites and hits live in shared providers, so the buttons hold hardly any
 * state themselves.
 */
import { useState } from 'react';
import { type S, useTexts } from '#l10n/s';
import { useLayer, useNavigator, useParams } from '#navigation/react';
import { sharedPreferencesProvider, VantorelPreferenceKey } from '#services/preferences';
import { useContainer, useWatch } from '#state/react';
import { alertsHitsPaginatedNotifierProvider } from '#stores/user/alert-hits';
import { favoritesCacheProvider, isLotFavoriteProvider } from '#stores/user/favorites';
import { VantorelLabel } from '#theme/basics/label';
import { ShimmerContainer } from '#theme/basics/shimmer';
import { classNames } from '#theme/class-names';
import { VantorelButton } from '#theme/controls/button';
import { VantorelCheckboxTile } from '#theme/controls/checkbox';
import { VantorelPopup } from '#theme/layers/popup';
import { AnimatedSizeSwitcher } from '#theme/motion/animated-size';
import { tapGuard } from '#theme/motion/tap-guard';
import guard from '#theme/motion/tap-guard.module.css';
import styles from './alert-specific-cta.module.css';

const { removeAlertDontShowAgain, removeAlertAndFavDontShowAgain, addToFavDontShowAgain } =
  VantorelPreferenceKey;

interface Props {
  lotId: number;
  alertId: number;
}

/** Sorts a lot that an alert has found: away with it, or among the favourites. */
export function AlertSpecificCta({ lotId }: { lotId: number }) {
  // The alert comes from the parameters of the page, so without one nothing is shown. The test is
  // for undefined and not for a falsy value, which lets an id of 0 through.
  const { alertId } = useParams('LotDetailsLayout');
  return alertId === undefined ? null : <SortHit lotId={lotId} alertId={alertId} />;
}

function SortHit(props: Props) {
  // While the hits are loading, a shimmer replaces both buttons, so no second removal can be
  // started from them in the meantime.
  const isBusy = useWatch(
    alertsHitsPaginatedNotifierProvider(props.alertId),
    ({ kind }) => kind === 'initialLoading' || kind === 'loadingMore',
  );
  return (
    <AnimatedSizeSwitcher>
      {isBusy ? (
        <ShimmerContainer height="var(--size600)" radius={8} />
      ) : (
        <div {...tapGuard} className={classNames(styles.buttons, guard.coming)}>
          <RemoveFromAlertCta {...props} />
          <AddToFavFromAlertCta {...props} />
        </div>
      )}
    </AnimatedSizeSwitcher>
  );
}

function RemoveFromAlertCta({ lotId, alertId }: Props) {
  const s = useTexts();
  const container = useContainer();
  const navigator = useNavigator();
  const isFavorite = useWatch(isLotFavoriteProvider(lotId));
  const remove = async () => {
    // The favourite goes first. If its deletion does not succeed, the hit stays too, and the lot
    // is not left half removed. A lot that is no favourite skips straight to the hit.
    if (isFavorite && !(await container.read(favoritesCacheProvider.notifier).deleteFavorite(lotId))) return;
    await container.read(alertsHitsPaginatedNotifierProvider(alertId).notifier).removeHit(lotId);
  };
  const ask = async () => {
    // Each question is silenced on its own: whoever no longer wants to be asked about a plain hit
    // is still asked when a favourite would go with it.
    const key = isFavorite ? removeAlertAndFavDontShowAgain : removeAlertDontShowAgain;
    if (await container.read(sharedPreferencesProvider).getBool(key, false)) return remove();
    // The popup keeps the `text` and the `remove` of the render in which the tap fell. Both go by
    // the same `isFavorite`, so what is confirmed is what was asked, even if the favourites change
    // while the popup is open.
    const text = (s: S) => (isFavorite ? s.removeFromAlertAndFavModal : s.removeFromAlertModal);
    await VantorelPopup.show(navigator, {
      child: (
        <Question title={(s) => s.alertRemoveHitModaTitle} text={text} silencedBy={key} onConfirm={remove} />
      ),
    });
  };
  return (
    <VantorelButton
      type="outlined"
      size="expanded"
      label=""
      leadingIcon="cross"
      aria-label={s.alertRemoveHitModaTitle}
      onTap={() => void ask()}
    />
  );
}

function AddToFavFromAlertCta({ lotId, alertId }: Props) {
  const s = useTexts();
  const container = useContainer();
  const navigator = useNavigator();
  const isNow = useWatch(isLotFavoriteProvider(lotId));
  // State keeps only the value of the first render. A lot that was a favourite then still counts
  // as one here after it has been taken out, so the heart does not empty on this page.
  const [wasFavorite] = useState(isNow);
  // Opened from a push, the page is there before the user's favourites are.
  const isFavorite = wasFavorite || isNow;
  const keep = async () => {
    if (!isFavorite && (await container.read(favoritesCacheProvider.notifier).addFavorite(lotId))) return;
    await container.read(alertsHitsPaginatedNotifierProvider(alertId).notifier).removeHit(lotId);
  };
  const ask = async () => {
    const preferences = container.read(sharedPreferencesProvider);
    // The flag is false until the popup has been shown once; from then on a tap acts without
    // asking.
    if (await preferences.getBool(addToFavDontShowAgain, false)) return keep();
    await VantorelPopup.show(navigator, {
      child: (
        <Question
          title={(s) => s.alertAddToFavModalTitle}
          text={(s) => s.addToFavFromAlertModal}
          onConfirm={keep}
        />
      ),
    });
    // It only tells where to find the lot: once is enough.
    void preferences.setBool(addToFavDontShowAgain, true);
  };
  return (
    <VantorelButton
      type="outlined"
      size="expanded"
      label=""
      leadingIcon={isFavorite ? 'heartFull' : 'heartEmpty'}
      aria-label={s.alertAddToFavModalTitle}
      onTap={() => void ask()}
    />
  );
}

interface QuestionProps {
  title: (s: S) => string;
  text: (s: S) => string;
  /** What the user can set not to be asked again. */
  silencedBy?: VantorelPreferenceKey;
  /**
   * Called once the popup has been told to close; its promise is not awaited there.
   */
  onConfirm: () => Promise<void>;
}

function Question({ title, text, silencedBy, onConfirm }: QuestionProps) {
  const s = useTexts();
  const container = useContainer();
  const navigator = useNavigator();
  // `Question` is drawn inside the popup, so this is the id of the popup's own layer, and closing
  // it leaves the page beneath alone.
  const { id } = useLayer();
  const [isSilenced, setIsSilenced] = useState(false);
  // The choice is stored as soon as the box changes, not on confirmation. Ticking it and then
  // cancelling still silences the question, and unticking it writes false again.
  const silence = (value: boolean) => {
    setIsSilenced(value);
    if (silencedBy) void container.read(sharedPreferencesProvider).setBool(silencedBy, value);
  };
  const confirm = () => {
    // The popup closes before the action starts, so the user does not wait in front of it for the
    // removal to finish.
    navigator.close(id);
    void onConfirm();
  };
  return (
    <div className={styles.question}>
      <VantorelLabel text={title(s)} size="titleEdito" medium as="h2" textAlign="center" />
      <VantorelLabel text={text(s)} size="paragraph500" as="p" textAlign="center" />
      <div className={styles.buttons}>
        <VantorelButton type="outlined" size="expanded" label={s.cancel} onTap={() => navigator.close(id)} />
        <VantorelButton type="primary" size="expanded" label={s.confirm} onTap={confirm} />
      </div>
      {silencedBy && (
        <VantorelCheckboxTile
          value={isSilenced}
          label={<VantorelLabel text={s.dontAskAgain} size="paragraph500" />}
          onChanged={silence}
        />
      )}
    </div>
  );
}
