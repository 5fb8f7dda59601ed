import { useEffect, useRef } from 'react';
import { useLayer, useNavigator } from '#navigation/react';
import { useListen, useWatch } from '#state/react';
import { isOnlineSocketConnectedProvider } from '#stores/bidding/online-lot';
import { onlineEventSocketNotifierProvider } from '#stores/bidding/online-sale';
import { isCurrentWidget, useIsCurrentWidgetListener } from '#theme/pages/current-widget';

/** Calls back when the connection to the timed sales is back after more than `threshold` milliseconds. */
export function useOnlineDisconnection(threshold: number, onReconnect: () => void) {
  const notifier = useWatch(onlineEventSocketNotifierProvider.notifier);
  const lastDisconnection = useRef(Date.now());
  useEffect(() => notifier.start(), [notifier]);
  useListen(isOnlineSocketConnectedProvider, (isConnected) => {
    const now = Date.now();
    const isBackLate = isConnected && now - lastDisconnection.current > threshold;
    if (!isConnected || isBackLate) lastDisconnection.current = now;
    if (isBackLate) onReconnect();
  });
}

/** For a page: loads it again after a longer loss, at once or when the user comes back to it. */
export function useOnlineDisconnectionWhenActive(onReconnect: (() => void) | undefined) {
  const navigator = useNavigator();
  const layer = useLayer();
  const isReloadPending = useRef(false);
  const reload = () => {
    isReloadPending.current = false;
    onReconnect?.();
  };
  useIsCurrentWidgetListener(() => {
    if (isReloadPending.current) reload();
  });
  useOnlineDisconnection(2000, () => {
    if (isCurrentWidget(navigator, layer)) reload();
    else isReloadPending.current = true;
  });
}
