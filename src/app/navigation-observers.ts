/*
 * Adds two observers to the navigator while the calling component is mounted, one from the error
 * monitoring and one from the analytics. On unmount, or when the container or navigator changes,
 * the old ones are removed before others are added.
 */
import { useEffect } from 'react';
import { useNavigator } from '#navigation/react';
import { analyticsNavigatorOberserverProvider } from '#services/analytics';
import { errorMonitoringServiceProvider } from '#services/monitoring';
import { useContainer } from '#state/react';

/** Tells the monitor and the statistics which pages are opened. */
export function useNavigationObservers() {
  const container = useContainer();
  const navigator = useNavigator();
  useEffect(() => {
    const stops = [
      container.read(errorMonitoringServiceProvider).navigatorObserver,
      container.read(analyticsNavigatorOberserverProvider),
    ].map((observer) => navigator.addListener(observer));
    return () => {
      for (const stop of stops) stop();
    };
  }, [container, navigator]);
}
