import type { Navigator } from '#navigation/navigator';
import { onNotificationOpened, takeNotifications } from '#platform/notifications';
import { locationOf } from '#services/notification-link';
import type { Container } from '#state/provider';
import { registrationsProvider } from '#stores/bidding/registrations';
import { registerDevice } from '#stores/user/notification-endpoint';
import { noteMissed } from '#stores/user/unseen-flags';

/** Takes away what the device shows of the app. */
export const clearNotifications = async (container: Container) =>
  noteMissed(container, await takeNotifications());

/**
 * Leads from an opened notification to its page. One that launched the app in a browser has its page as address, and
 * its name behind the `#`.
 */
export function followNotifications(container: Container, navigator: Navigator, hash: string): () => void {
  void registerDevice(container);
  void clearNotifications(container);
  let last = hash.slice(1);
  return onNotificationOpened((message) => {
    const name = encodeURIComponent(message.messageId);
    if (name === last) return;
    last = name;
    if (message.wasMissed) void noteMissed(container, [message]);
    // It may be the word that the user has been admitted to a sale.
    container.invalidate(registrationsProvider);
    const location = locationOf(message);
    if (location) void navigator.pushLocation(location);
  });
}
