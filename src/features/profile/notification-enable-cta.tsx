/*
 * Shows a text and a button while notices are off on this device, and nothing otherwise. Both the
 * button and a return to the app invalidate the provider that knows the permission, and register
 * the device once notices can come through.
 */
import { useTexts } from '#l10n/s';
import { useAppReturn } from '#lots/lists/use-app-return';
import { allowNotifications, canNotify } from '#platform/notifications';
import { hasNotificationEnabledProvider } from '#services/notifications';
import { dataOf } from '#state/async';
import { useContainer, useWatch } from '#state/react';
import { registerDevice } from '#stores/user/notification-endpoint';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelButton } from '#theme/controls/button';
import { NotificationSnackBar } from '#theme/layers/snack-bar';
import { AnimatedSizeSwitcher } from '#theme/motion/animated-size';
import styles from './notification-preferences.module.css';

/** Offers to let the house's notices through on this device. */
export function NotificationEnableCta() {
  const s = useTexts();
  const container = useContainer();
  // Counts as enabled until the answer is known, so that the offer does not flash up for those who
  // need none.
  const isEnabled = useWatch(hasNotificationEnabledProvider, (state) => dataOf(state) ?? true);

  // The user may have been to the settings.
  const lookAgain = async () => {
    container.invalidate(hasNotificationEnabledProvider);
    // isEnabled is still the value from the render, so a device is registered here only if notices
    // were off before and are possible now.
    if (!isEnabled && (await canNotify())) await registerDevice(container);
  };
  useAppReturn(() => void lookAgain());

  // The permission is read anew whatever the answer was; a refusal is told by a toast.
  const allow = async () => {
    const isAllowed = await allowNotifications();
    container.invalidate(hasNotificationEnabledProvider);
    if (isAllowed) await registerDevice(container);
    else NotificationSnackBar.showAsToast((s) => s.notificationsBlocked, 'info');
  };
  return (
    <AnimatedSizeSwitcher duration={250}>
      {!isEnabled && (
        <div className={styles.enable}>
          <VantorelLabel text={s.disabledNotifications} size="paragraph500" as="p" />
          <VantorelButton type="primary" size="scaledDown" label={s.allow} onTap={() => void allow()} />
        </div>
      )}
    </AnimatedSizeSwitcher>
  );
}
