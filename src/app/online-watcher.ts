import { useEffect } from 'react';
import { type CustomRouteObserver, shellRouteObserverProvider } from '#navigation/route-observer';
import { afterFirstScreen } from '#platform/first-screen';
import { onLifeCycleChange } from '#platform/life-cycle';
import type { Container } from '#state/provider';
import { useContainer, useWatch } from '#state/react';
import { isOnlineSocketConnectedProvider } from '#stores/bidding/online-lot';
import { NotificationSnackBar } from '#theme/layers/snack-bar';

const patience = 3000;
const year = 364 * 24 * 3600 * 1000;

/** For the pages with a tab bar: says so while the prices of timed sales may be out of date. */
export function useOnlineWatcher() {
  const container = useContainer();
  const observer = useWatch(shellRouteObserverProvider);
  useEffect(() => watch(container, observer), [container, observer]);
}

function watch(container: Container, observer: CustomRouteObserver): () => void {
  let isWatching = true;
  let isAppActive = true;
  let takeOff: (() => void) | undefined;
  // The socket waits for the first screen; until then it isn't missing.
  let isExpected = false;

  const closed = () => {
    takeOff = undefined;
  };
  const check = () => {
    if (!isWatching || !isAppActive || !isExpected) return;
    if (container.read(isOnlineSocketConnectedProvider)) takeOff?.();
    else {
      takeOff ??= NotificationSnackBar.showAsToast((s) => s.onlineDisconnectedNotificationTitle, 'error', {
        leftIcon: 'information',
        duration: year,
        isStanding: true,
        onClose: closed,
        onTap: closed,
      });
    }
  };
  const checkSoon = () => void setTimeout(check, patience);

  void afterFirstScreen().then(() => {
    setTimeout(() => {
      isExpected = true;
      check();
    }, patience);
  });
  const stops = [
    onLifeCycleChange((state) => {
      isAppActive = state === 'resumed';
      if (isAppActive) checkSoon();
    }),
    container.listen(isOnlineSocketConnectedProvider, (isConnected) => {
      if (!isAppActive) return;
      if (isConnected) takeOff?.();
      else checkSoon();
    }),
    () => observer.unsubscribeFromRouteChange(check),
  ];
  observer.subscribeToRouteChange(check);
  return () => {
    isWatching = false;
    for (const stop of stops) stop();
    // Nobody else would take it off.
    takeOff?.();
  };
}
