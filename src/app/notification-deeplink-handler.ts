import { useEffect, useState } from 'react';
import { useNavigator } from '#navigation/react';
import { onNotificationOpened, takeNotifications } from '#platform/notifications';
import { locationOf } from '#services/notification-link';
import type { Container } from '#state/provider';
import { useContainer } from '#state/react';
import { noteMissed } from '#stores/user/unseen-flags';
import { registerDevice } from '#stores/user/user';

/** Takes away what the device shows of the app. */
export const clearNotifications = async (container: Container) =>
  noteMissed(container, await takeNotifications());

/** Leads from an opened notification to its page. One that launches the app has its page as address. */
export function useNotificationDeeplinkHandler() {
  const container = useContainer();
  const navigator = useNavigator();
  const [launchedBy] = useState(() => decodeURIComponent(window.location.hash.slice(1)));
  useEffect(() => {
    void registerDevice(container);
    void clearNotifications(container);
    let lastMessageId = launchedBy;
    return onNotificationOpened((message) => {
      if (message.messageId === lastMessageId) return;
      lastMessageId = message.messageId;
      if (message.wasMissed) void noteMissed(container, [message]);
      const location = locationOf(message);
      if (location) void navigator.pushLocation(location);
    });
  }, [container, navigator, launchedBy]);
}
