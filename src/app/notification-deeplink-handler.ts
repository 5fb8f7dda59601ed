import { useEffect, useState } from 'react';
import { useNavigator } from '#navigation/react';
import { cancelNotifications, onNotificationOpened } from '#platform/notifications';
import { locationOf } from '#services/notification-link';
import { useContainer } from '#state/react';
import { registerDevice } from '#stores/user/user';

/** Leads from an opened notification to its page. One that launches the app has its page as address. */
export function useNotificationDeeplinkHandler() {
  const container = useContainer();
  const navigator = useNavigator();
  const [launchedBy] = useState(() => decodeURIComponent(window.location.hash.slice(1)));
  useEffect(() => {
    void registerDevice(container);
    void cancelNotifications();
    let lastMessageId = launchedBy;
    return onNotificationOpened((message) => {
      if (message.messageId === lastMessageId) return;
      lastMessageId = message.messageId;
      const location = locationOf(message);
      if (location) void navigator.pushLocation(location);
    });
  }, [container, navigator, launchedBy]);
}
