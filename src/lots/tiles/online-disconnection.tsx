import { type ReactNode, useEffect, useRef } from 'react';
import { useLayer, useNavigator } from '#navigation/react';
import { useListen, useWatch } from '#state/react';
import { isOnlineSocketConnectedProvider } from '#stores/bidding/online-lot';
import { onlineEventSocketNotifierProvider } from '#stores/bidding/online-sale';
import { IsCurrentWidgetListener } from '#theme/pages/current-widget-listener';

interface Props {
  children: ReactNode;
  onReconnect?: () => void;
}

/** Calls back when the connection to the timed sales is back after more than `threshold` milliseconds. */
export function OnlineDisconnectionHandler({
  children,
  threshold,
  onReconnect,
}: Props & { threshold: number }) {
  const notifier = useWatch(onlineEventSocketNotifierProvider.notifier);
  const lastDisconnection = useRef(Date.now());
  useEffect(() => notifier.start(), [notifier]);
  useListen(isOnlineSocketConnectedProvider, (isConnected) => {
    const now = Date.now();
    const isBackLate = isConnected && now - lastDisconnection.current > threshold;
    if (!isConnected || isBackLate) lastDisconnection.current = now;
    if (isBackLate) onReconnect?.();
  });
  return children;
}

/** Around a page: loads it again after a longer loss, at once or when the user comes back to it. */
export function OnlineDisconnectionWhenActiveHandler({ children, onReconnect }: Props) {
  const navigator = useNavigator();
  const layer = useLayer();
  const isReloadPending = useRef(false);
  const reload = () => {
    isReloadPending.current = false;
    onReconnect?.();
  };
  return (
    <IsCurrentWidgetListener onCurrent={() => isReloadPending.current && reload()}>
      <OnlineDisconnectionHandler
        threshold={2000}
        onReconnect={() => {
          if (IsCurrentWidgetListener.isCurrentWidget(navigator, layer)) reload();
          else isReloadPending.current = true;
        }}
      >
        {children}
      </OnlineDisconnectionHandler>
    </IsCurrentWidgetListener>
  );
}
