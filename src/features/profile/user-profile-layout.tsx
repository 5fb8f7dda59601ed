/*
 * Lays out the user's space as sections of tiles that lead elsewhere: to named pages through the
 * navigator, to the policies through a door, to the mail program, or to the dialog that deletes
 * the account. The QR code page is the one that is pushed directly. Little here depends on state:
 * the button to complete the account, the icon beside the notifications and the version label.
 * Logging out ends on SalesLayout, where the back button leads too.
 */
import { authProvider } from '#backend/session';
import { versionLabelProvider } from '#configuration/configuration';
import { useDoor } from '#domain/doors';
import { useTexts } from '#l10n/s';
import { useNavigator } from '#navigation/react';
import { openOutside } from '#platform/outside';
import { hasNotificationEnabledProvider } from '#services/notifications';
import { dataOf } from '#state/async';
import { useContainer, useWatch } from '#state/react';
import { authStepsProvider } from '#stores/user/auth-steps';
import { VantorelGap } from '#theme/basics/gap';
import { VantorelLabel } from '#theme/basics/label';
import { colors } from '#theme/colors';
import { VantorelButton } from '#theme/controls/button';
import { showSnackBarOnErrorCallback } from '#theme/layers/snack-bar';
import { AnimatedSizeSwitcher } from '#theme/motion/animated-size';
import { VantorelBackButton } from '#theme/pages/back-button';
import { showDeleteAccount } from './delete-account-dialog';
import styles from './profile.module.css';
import { ProfilePage, ProfileSectionHeader, ProfileTile } from './profile-page';
import { QrCodePage } from './qr-code-page';

/** The user's own space: settings, documents, the ways to the support and out. */
export function UserProfileLayout() {
  const s = useTexts();
  const navigator = useNavigator();
  // One door serves both texts; the argument, 'privacy' or 'terms', says which one opens.
  const openPolicy = useDoor('policy');
  const version = useWatch(versionLabelProvider);
  // Taken as true until the answer is known, so that the warning icon doesn't flash up while the
  // state loads.
  const isReachable = useWatch(hasNotificationEnabledProvider, (state) => dataOf(state) ?? true);
  // The back button goes to this fixed place, whichever page the user came from.
  const goHome = () => void navigator.goTo('SalesLayout');
  // Section titles are put in capitals here because ProfileSectionHeader draws its text as given,
  // while ProfileTile does it for its own title. The support text is both the tile's title and the
  // target of the mailto link, so in each language it must be a bare mail address; the capitals
  // touch only the title.
  return (
    <ProfilePage title={s.userProfileTitle} leading={<VantorelBackButton onTap={goHome} />}>
      <CompleteAccount />
      <VantorelGap spacing={4} />
      <div className={styles.inset}>
        <VantorelButton
          type="outlined"
          size="expanded"
          label={s.profileQrCodeCta}
          onTap={() => void navigator.push(<QrCodePage />)}
        />
      </div>
      <VantorelGap spacing={4} />
      <ProfileSectionHeader text={s.sectionAccount.toUpperCase()} />
      <ProfileTile
        title={s.identifiant}
        icon="arrowRight"
        onTap={() => void navigator.goTo('IdentifiantPage')}
      />
      <ProfileTile
        title={s.personalInformations}
        icon="arrowRight"
        onTap={() => void navigator.goTo('PersonalInformationsPage')}
      />
      <ProfileTile
        title={s.adressPlural}
        icon="arrowRight"
        onTap={() => void navigator.goTo('AddressPage')}
      />
      <ProfileTile
        title={s.notificationAndCommunication}
        icon={isReachable ? 'arrowRight' : 'warning'}
        onTap={() => void navigator.goTo('NotificationPreferencesLayout')}
      />
      <VantorelGap spacing={6} />
      <ProfileSectionHeader text={s.infoSection.toUpperCase()} />
      <ProfileTile title={s.faq} icon="arrowRight" onTap={() => void navigator.goTo('FaqPage')} />
      <ProfileTile title={s.privacyPolicy} icon="arrowRight" onTap={() => void openPolicy('privacy')} />
      <ProfileTile title={s.cguTitle} icon="arrowRight" onTap={() => void openPolicy('terms')} />
      <VantorelGap spacing={6} />
      <ProfileSectionHeader text={s.contactSection.toUpperCase()} />
      <ProfileTile
        title={s.supportContactAddress}
        icon="email"
        onTap={() => openOutside(`mailto:${s.supportContactAddress}`)}
      />
      <VantorelGap spacing={6} />
      <ProfileSectionHeader text={s.userProfileSectionOther.toUpperCase()} />
      <div className={styles.tile}>
        <VantorelLabel text={s.userProfileVersionNumber.toUpperCase()} size="paragraph500" />
        <VantorelLabel text={version} size="paragraph500" color={colors.grey200} />
      </div>
      <Logout />
      <VantorelGap spacing={8} />
      <div className={styles.danger}>
        <div className={styles.line} />
        <ProfileTile
          title={s.deleteAccount}
          icon="trash"
          color={colors.textError}
          onTap={() => void showDeleteAccount(navigator)}
        />
        <div className={styles.line} />
      </div>
    </ProfilePage>
  );
}

/**
 * The switcher is drawn even when it has nothing inside, so that it is there to animate the
 * button's coming and going as the steps change.
 */
function CompleteAccount() {
  const s = useTexts();
  // The door that signs a visitor in is also the way to the steps that are left.
  const signIn = useDoor('signIn');
  // Missing data counts as 0 steps, so the button stays away until the steps are known. One step
  // left is enough to show it, an empty list hides it.
  const isIncomplete = useWatch(authStepsProvider, (steps) => (dataOf(steps)?.length ?? 0) > 0);
  return (
    <AnimatedSizeSwitcher duration={300}>
      {isIncomplete && (
        <div className={styles.inset}>
          <VantorelButton
            type="primary"
            size="expanded"
            label={s.completeAccountCta}
            onTap={() => void signIn()}
          />
        </div>
      )}
    </AnimatedSizeSwitcher>
  );
}

function Logout() {
  const s = useTexts();
  const container = useContainer();
  const navigator = useNavigator();
  // Leaving waits for the sign-out. If that throws, goTo isn't reached: the user stays on this
  // page, where the snack bar can offer another try.
  const logout = async () => {
    await container.read(authProvider.notifier).signOut();
    await navigator.goTo('SalesLayout');
  };
  // The callback names start inside its own definition, which works because it runs only on a
  // later tap, when the constant is set. A retry thus goes through the same error handling as the
  // first try.
  const start = showSnackBarOnErrorCallback(logout, { ctaCallBack: () => void start() });
  return (
    <>
      <div className={styles.line} />
      <ProfileTile title={s.userProfileLogout} icon="logout" onTap={() => void start()} />
      <div className={styles.line} />
    </>
  );
}
