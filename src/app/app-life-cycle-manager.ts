/*
 * Ties attribution, notifications and the life-cycle service to the app's pauses and returns, for
 * as long as the calling component is mounted.
 */
import { useEffect } from 'react';
import { authUserIdProvider, isAuthenticatedProvider } from '#backend/session';
import { onPauseAndResume } from '#platform/life-cycle';
import { attributionSdkNotifierProvider } from '#services/attribution';
import { appLifeCycleProvider } from '#services/life-cycle';
import { useContainer } from '#state/react';
import { clearNotifications } from './notification-deeplink-handler';

/** The app-wide rules for leaving the app and coming back. */
export function useAppLifeCycleManager() {
  const container = useContainer();
  useEffect(() => {
    const attribution = container.read(attributionSdkNotifierProvider);
    const tellUser = () => {
      const id = container.read(authUserIdProvider);
      if (id !== undefined) attribution.setCustomerUserId(id);
    };
    // Covers an id that is already there; the listener below follows its changes. Without an id
    // nothing is told, so signing out leaves the last one set.
    tellUser();
    const stopTelling = container.listen(authUserIdProvider, tellUser);
    const lifeCycle = container.read(appLifeCycleProvider);
    const stopFollowing = onPauseAndResume({
      pause: () => void lifeCycle.pause(),
      resume: () => {
        void clearNotifications(container);
        attribution.start();
        // Handed over as a function, so the sign-in state is read when the service asks, not at
        // the moment of return.
        void lifeCycle.resume(() => container.read(isAuthenticatedProvider));
      },
    });
    return () => {
      stopTelling();
      stopFollowing();
    };
  }, [container]);
}
