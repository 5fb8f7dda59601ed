/*
 * Starts the notification service on mount, cancels notifications and then opens the page of each
 * notification that the user opens. Neither of the first two calls is awaited before listening
 * begins. The children are drawn unchanged.
 */
import { type ReactNode, useEffect } from 'react';
import { useNavigator } from '#navigation/react';
import { cancelNotifications, onNotificationOpened } from '#platform/notifications';
import { locationOf } from '#services/notification-link';
import { notificationsServiceProvider } from '#services/notifications';
import { useContainer } from '#state/react';

/** Leads from an opened notification to its page. One that launches the app has its page as address. */
export function NotificationDeeplinkHandler({ children }: { children: ReactNode }) {
  const container = useContainer();
  const navigator = useNavigator();
  useEffect(() => {
    void container.read(notificationsServiceProvider).initialize();
    void cancelNotifications();
    // Only a direct repeat is dropped: the ids 1, 1 count once, but 1, 2, 1 count three times.
    let lastMessageId: string | undefined;
    return onNotificationOpened((message) => {
      if (message.messageId === lastMessageId) return;
      lastMessageId = message.messageId;
      const location = locationOf(message);
      if (location) void navigator.pushLocation(location);
    });
  }, [container, navigator]);
  return children;
}
