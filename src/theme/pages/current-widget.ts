import { useEffect, useEffectEvent } from 'react';
import type { Layer, Navigator } from '#navigation/navigator';
import { useLayer, useNavigator } from '#navigation/react';
import { shellRouteObserverProvider } from '#navigation/route-observer';
import { useWatch } from '#state/react';

/** Whether the layer is the top one among those that lie where it does: in the shell or over it. */
export const isCurrentWidget = (navigator: Navigator, { id, inShell }: Layer): boolean =>
  navigator.live.findLast((layer) => layer.inShell === inShell)?.id === id;

/** Calls back after each change of pages that leaves its own page on top, whatever sheets lie over that. */
export function useIsCurrentWidgetListener(onCurrent: () => void) {
  const observer = useWatch(shellRouteObserverProvider);
  const navigator = useNavigator();
  const layer = useLayer();
  const follow = useEffectEvent(() => {
    if (isCurrentWidget(navigator, layer)) onCurrent();
  });
  useEffect(() => {
    const onChange = () => follow();
    observer.subscribeToRouteChange(onChange);
    return () => observer.unsubscribeFromRouteChange(onChange);
  }, [observer]);
}
