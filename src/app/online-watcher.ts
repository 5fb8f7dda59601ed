import { useEffect } from 'react';
import { type CustomRouteObserver, shellRouteObserverProvider } from '#navigation/route-observer';
import { afterFirstScreen } from '#platform/first-screen';
import { onLifeCycleChange } from '#platform/life-cycle';
import { wait } from '#platform/timer';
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
  let isAppActive = true;
  let takeOff: (() => void) | undefined;
  // The socket waits for the first screen, and whoever signs in gets another one: neither is a loss.
  let settling: object | undefined;

  const closed = () => {
    takeOff = undefined;
  };
  const check = () => {
    if (!isAppActive || settling) return;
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
  const settle = async () => {
    const current = {};
    settling = current;
    await afterFirstScreen();
    await wait(patience);
    if (settling !== current) return;
    settling = undefined;
    check();
  };

  void settle();
  observer.subscribeToRouteChange(check);
  const stops = [
    () => observer.unsubscribeFromRouteChange(check),
    onLifeCycleChange((state) => {
      isAppActive = state === 'resumed';
      if (isAppActive) void settle();
    }),
    container.listen(isOnlineSocketConnectedProvider, (isConnected) => {
      if (isConnected) takeOff?.();
      void settle();
    }),
  ];
  return () => {
    settling = undefined;
    for (const stop of stops) stop();
    // Nobody else would take it off.
    takeOff?.();
  };
}
