/*
 * Draws the choices of notices from a fixed table: sections hold notices, and each notice becomes
 * a tile with a switch for the phone and either a switch or a fixed text for mail. The switches
 * keep no state of their own. They watch preferenceForTypeProvider for their notice and send taps
 * to the shared notifier, whose published state then redraws them.
 */
import type { NotificationTypeEnum } from '#backend/api/notification';
import { type S, useTexts } from '#l10n/s';
import { useArrival } from '#lots/lists/use-app-return';
import { useContainer, useWatch } from '#state/react';
import { VantorelGap } from '#theme/basics/gap';
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelLabel } from '#theme/basics/label';
import { Tap } from '#theme/basics/tap';
import { colors } from '#theme/colors';
import { showErrorSnackBarIfNeeded } from '#theme/layers/snack-bar';
import { NotificationEnableCta } from './notification-enable-cta';
import {
  type NotificationMediumType,
  notificationPreferencesNotifierProvider,
  preferenceForTypeProvider,
} from './notification-preferences';
import styles from './notification-preferences.module.css';
import { ProfilePage } from './profile-page';

/**
 * The texts are functions of S, so the table can be built once, outside the components, and still
 * give the texts in use at render time.
 */
interface Notice {
  type: NotificationTypeEnum;
  label: (s: S) => string;
  /**
   * When the notice is sent. Left out, the tile has no second line.
   */
  timing?: (s: S) => string;
  /** The house always writes a mail too. */
  isMailFixed?: boolean;
}

/**
 * A section is keyed by the type of its first notice and a tile by its own type, so a section
 * needs at least one notice and no type may appear twice.
 */
const sections: { title: (s: S) => string; notices: Notice[] }[] = [
  {
    title: (s) => s.myLots,
    notices: [
      { type: 'newAlert', label: (s) => s.newAlertedLots },
      { type: 'favoriteRemind', label: (s) => s.favoriteReminder, timing: (s) => s.dayBefore },
      {
        type: 'lotWithOrderModified',
        label: (s) => s.lotWithOrderModified,
        timing: (s) => s.now,
        isMailFixed: true,
      },
      { type: 'onlineOutbid', label: (s) => s.onlineOutbid, timing: (s) => s.now, isMailFixed: true },
      { type: 'wonLot', label: (s) => s.wonLot, timing: (s) => s.now, isMailFixed: true },
    ],
  },
  {
    title: (s) => s.registrationToSale,
    notices: [
      {
        type: 'registeredSaleStarting',
        label: (s) => s.registeredSaleStarting,
        timing: (s) => s.halfHourBefore,
      },
      {
        type: 'biddingLimitReminder',
        label: (s) => s.biddingLimitIncreaseReminded,
        timing: (s) => s.morningOfDay,
      },
      {
        type: 'incompleteRegistration',
        label: (s) => s.incompleteRegistration,
        timing: (s) => s.dayBeforeSale,
        isMailFixed: true,
      },
      {
        type: 'validatedRegistration',
        label: (s) => s.validatedRegistration,
        timing: (s) => s.now,
        isMailFixed: true,
      },
    ],
  },
  {
    title: (s) => s.sales,
    notices: [
      {
        type: 'onlineClosing',
        label: (s) => s.onlineClosing,
        timing: (s) => s.tenMinBeforeClosing,
        isMailFixed: true,
      },
    ],
  },
];

/** For each kind of notice, whether it comes by mail, on the phone, both or not at all. */
export function NotificationPreferencesLayout() {
  const s = useTexts();
  // Read and not watched, since the layout only calls the notifier; the buttons do the watching.
  const notifier = useContainer().read(notificationPreferencesNotifierProvider.notifier);
  // loadPreferences catches its own errors, so the outcome has to be looked up in the state. That
  // state turns to error only if no choices were ever loaded; a failed reload keeps the old ones
  // on screen and shows no snack bar. The callback runs the same load again.
  const load = async () => {
    await notifier.loadPreferences();
    if (notifier.state.kind === 'error') showErrorSnackBarIfNeeded(() => void load());
  };
  // Another device may have changed them.
  useArrival(() => void load());
  return (
    <ProfilePage title={s.notificationTabTitle}>
      <div className={styles.list}>
        <NotificationEnableCta />
        {sections.map(({ title, notices }) => (
          <section key={notices[0]!.type} className={styles.section}>
            <VantorelLabel as="h2" text={title(s)} size="title100" />
            <VantorelGap spacing={2} />
            {notices.map((notice) => (
              <NotificationTile key={notice.type} {...notice} />
            ))}
          </section>
        ))}
      </div>
    </ProfilePage>
  );
}

/**
 * For a fixed mail only the button is replaced. The mail part of the stored choice stays as it is:
 * turning the phone off for a notice at BOTH leaves MAIL.
 */
function NotificationTile({ type, label, timing, isMailFixed }: Notice) {
  const s = useTexts();
  return (
    <div className={styles.tile}>
      <div className={styles.texts}>
        <VantorelLabel text={label(s)} size="paragraph500" />
        {timing && <VantorelLabel text={timing(s)} size="paragraph500" color={colors.grey200} />}
      </div>
      <div className={styles.media}>
        <NotificationPrefButton type={type} medium="mobile" name={label(s)} />
        {isMailFixed ? (
          <VantorelLabel text={s.byDefault} size="paragraph500" color={colors.grey200} textAlign="center" />
        ) : (
          <NotificationPrefButton type={type} medium="email" name={label(s)} />
        )}
      </div>
    </div>
  );
}

/**
 * Has a key for each NotificationMediumType, so a medium can be used directly to look up its icon.
 */
const icons = { mobile: 'deviceMobile', email: 'email' } as const;

interface ButtonProps {
  type: NotificationTypeEnum;
  medium: NotificationMediumType;
  name: string;
}

function NotificationPrefButton({ type, medium, name }: ButtonProps) {
  const s = useTexts();
  const notifier = useContainer().read(notificationPreferencesNotifierProvider.notifier);
  // Undefined until the choices are known. The button is then disabled and drawn as off, which is
  // not yet a statement about the choice.
  const media = useWatch(preferenceForTypeProvider(type));
  const isOn = media?.[medium] ?? false;
  // Asks for the opposite of what is shown. With newAlert at BOTH, a tap on mail asks for email
  // off, and the notifier makes MOBILE of it.
  const toggle = () =>
    medium === 'email' ? notifier.updateEmailForType(type, !isOn) : notifier.updateMobileForType(type, !isOn);
  // Added to the spoken name, because the two switches of a tile would otherwise be called the
  // same.
  const place = { mobile: s.phone, email: s.email }[medium];
  return (
    <Tap
      className={styles.button}
      role="switch"
      aria-checked={isOn}
      aria-label={`${name}: ${place}`}
      disabled={!media}
      onTap={() => void toggle()}
    >
      <VantorelIcon icon={icons[medium]} size={16} color="currentColor" />
    </Tap>
  );
}
