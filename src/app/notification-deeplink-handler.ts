import { useEffect, useState } from 'react';
import { isAuthenticatedProvider, sessionRestoredProvider } from '#backend/session';
import { useNavigator } from '#navigation/react';
import { cancelNotifications, onNotificationOpened } from '#platform/notifications';
import { locationOf } from '#services/notification-link';
import { notificationsServiceProvider } from '#services/notifications';
import type { Container } from '#state/provider';
import { useContainer } from '#state/react';
import { notificationEndpointProvider } from '#stores/user/user';

/** The house hears of this device as soon as it can be reached and has a user; signing in tells it by itself. */
async function registerDevice(container: Container) {
  const service = container.read(notificationsServiceProvider);
  await service.initialize();
  await container.read(sessionRestoredProvider.future);
  if (service.token === undefined || !container.read(isAuthenticatedProvider)) return;
  await container.read(notificationEndpointProvider).updateUserEndpoint();
}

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
