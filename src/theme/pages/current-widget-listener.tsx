import { type ReactNode, useEffect, useRef } from 'react';
import type { Layer, Navigator } from '#navigation/navigator';
import { useLayer, useNavigator } from '#navigation/react';
import { shellRouteObserverProvider } from '#navigation/route-observer';
import { useWatch } from '#state/react';

/** Calls back after each change of pages that leaves its own page on top, whatever sheets lie over that. */
export function IsCurrentWidgetListener({
  onCurrent,
  children,
}: {
  onCurrent: () => void;
  children: ReactNode;
}) {
  const observer = useWatch(shellRouteObserverProvider);
  const navigator = useNavigator();
  const layer = useLayer();
  const latest = useRef({ onCurrent, layer });
  latest.current = { onCurrent, layer };
  useEffect(() => {
    const onChange = () => {
      if (IsCurrentWidgetListener.isCurrentWidget(navigator, latest.current.layer))
        latest.current.onCurrent();
    };
    observer.subscribeToRouteChange(onChange);
    return () => observer.unsubscribeFromRouteChange(onChange);
  }, [observer, navigator]);
  return children;
}

/** Whether the layer is the top one among those that lie where it does: in the shell or over it. */
IsCurrentWidgetListener.isCurrentWidget = (navigator: Navigator, { id, inShell }: Layer): boolean =>
  navigator.live.findLast((layer) => layer.inShell === inShell)?.id === id;
