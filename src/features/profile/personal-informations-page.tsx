/*
 * Shows the user's names, account type and birth date as tiles, with switches for two newsletters
 * and for mature pictures below them. The page watches the user's record and picks between the
 * loading view, the error view and the tiles. A tap on a name or on the account type opens the
 * dialog that modifies them, which is given the same record. The switches don't use the record:
 * they watch providers of their own and write through them, so they also show when the user is
 * undefined.
 */
import type { DozUser } from '#backend/api/user';
import { formatDateIsoToLocalSlashString } from '#l10n/dates';
import { useTexts } from '#l10n/s';
import { useNavigator } from '#navigation/react';
import { sharedPreferencesProvider, VantorelPreferenceKey } from '#services/preferences';
import { dataOf } from '#state/async';
import { useContainer, useWatch } from '#state/react';
import { shouldDisplayMatureProvider } from '#stores/user/viewer';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelSwitchListTile } from '#theme/controls/switch-list-tile';
import { showSnackBarError } from '#theme/layers/snack-bar';
import { showModifyPersonalInformation } from './modify-personal-information-dialog';
import { type NewsletterType, newsletterStatusProvider } from './newsletters';
import styles from './profile.module.css';
import {
  ProfilePage,
  ProfilePageError,
  ProfilePageLoading,
  ProfileSeparator,
  ProfileTile,
  useUserRecord,
} from './profile-page';

export function PersonalInformationsPage() {
  const s = useTexts();
  const details = useUserRecord();
  // An error takes the place of the tiles only when there is no user to show. If the state still
  // holds a record beside its error, the tiles stay up with what was last known.
  const user = dataOf(details);
  return (
    <ProfilePage title={s.personalInformations}>
      {details.kind === 'loading' && <ProfilePageLoading />}
      {details.kind === 'error' && !user && <ProfilePageError />}
      {(details.kind === 'data' || user) && <Informations user={user} />}
    </ProfilePage>
  );
}

/** The house keeps a star in place of a name that it doesn't tell. */
const hasNames = (user: DozUser | undefined) => user?.lastName !== '*' && user?.firstName !== '*';

/**
 * Takes undefined as well, since the state can be 'data' without a user. The name tiles then show
 * with empty values, because undefined is not a star, and the account type is left out. One star
 * is enough to hide both names.
 */
function Informations({ user }: { user: DozUser | undefined }) {
  const s = useTexts();
  const navigator = useNavigator();
  const modify = () => void showModifyPersonalInformation(navigator, user);
  return (
    <>
      {hasNames(user) && (
        <>
          <ProfileTile title={s.lastname} value={user?.lastName ?? ''} onTap={modify} />
          <ProfileTile title={s.firtsname} value={user?.firstName ?? ''} onTap={modify} />
        </>
      )}
      {user?.professional !== undefined && (
        <ProfileTile
          title={s.accountType}
          value={user.professional ? s.professionalType : s.personnalType}
          onTap={modify}
        />
      )}
      <ProfileTile title={s.birthdate} value={formatDateIsoToLocalSlashString(user?.birthDate ?? '')} />
      <NewsletterSwitch type="brisel" label={s.newsletterBrisel} />
      <ProfileSeparator />
      <NewsletterSwitch type="partners" label={s.newsletterPartners} />
      <ProfileSeparator />
      <MatureSwitch />
    </>
  );
}

/**
 * Keeps no state: value comes from the caller's provider, and onChanged hands over no new value,
 * so the caller has to work out the opposite itself.
 */
function Switch({ label, value, onChanged }: { label: string; value: boolean; onChanged: () => void }) {
  return (
    <div className={styles.switch}>
      <VantorelSwitchListTile
        title={<VantorelLabel text={label} size="paragraph500" />}
        value={value}
        onChanged={onChanged}
      />
    </div>
  );
}

function NewsletterSwitch({ type, label }: { type: NewsletterType; label: string }) {
  const container = useContainer();
  const newsletter = newsletterStatusProvider(type);
  // The notifier answers whether the change went through. On false the snack bar offers a button
  // that runs this same toggle again, for as many tries as the user wants.
  const toggle = async () => {
    if (await container.read(newsletter.notifier).toggleNewsletter()) return;
    showSnackBarError((s) => s.queryErrorUnknown, { ctaCallBack: () => void toggle() });
  };
  return <Switch label={label} value={useWatch(newsletter)} onChanged={() => void toggle()} />;
}

/** Holds for the pictures of the whole app. */
function MatureSwitch() {
  const s = useTexts();
  const container = useContainer();
  // Counts as off until the state has data, so the switch stands at off while the preference is
  // loading.
  const isShown = useWatch(shouldDisplayMatureProvider, (state) => dataOf(state) ?? false);
  const toggle = async () => {
    const preferences = container.read(sharedPreferencesProvider);
    // Writes the opposite of the value last drawn, not of what is stored at that moment.
    await preferences.setBool(VantorelPreferenceKey.shouldDisplayMatureContent, !isShown);
    // Comes after the awaited write, so that whoever watches the provider doesn't ask again before
    // the new value is stored.
    container.invalidate(shouldDisplayMatureProvider);
  };
  return <Switch label={s.optinMatureContent} value={isShown} onChanged={() => void toggle()} />;
}
