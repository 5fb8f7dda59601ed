import { useEffect, useEffectEvent } from 'react';
import { useArrival } from '#lots/lists/use-app-return';
import { useIsPageInSight } from '#navigation/react';
import { GenericErrorReason } from '#state/paginated';
import { useContainer, useListen, useWatch } from '#state/react';
import { alertFromListProvider, alertsPaginatedNotifierProvider } from '#stores/user/alerts';
import { paginatedErrorListenerCallback } from '#theme/layers/paginated-errors';

const { notifier } = alertsPaginatedNotifierProvider;

/** Loads the next alerts, or all anew. */
export type LoadAlerts = (reset?: boolean) => Promise<void>;

export function useLoadAlerts(): LoadAlerts {
  const container = useContainer();
  return (reset) => container.read(notifier).loadMore(reset);
}

/** For a page of alerts: has them loaded anew whenever the user comes to it, and tells of what did not load. */
export function useFreshAlerts(load: LoadAlerts) {
  const isInSight = useIsPageInSight();
  useArrival(() => void load(true));
  useListen(alertsPaginatedNotifierProvider, (list) => {
    if (isInSight) paginatedErrorListenerCallback(list, load);
  });
}

/** How the search for something in the list of alerts stands, which loads on until it is found. */
export function useAlertSearch(isFound: boolean): 'found' | 'searching' | 'failed' | 'missing' {
  const load = useLoadAlerts();
  const list = useWatch(alertsPaginatedNotifierProvider);
  const goOn = useEffectEvent(() => void load());
  useEffect(() => {
    if (!isFound && list.kind === 'partiallyLoaded') goOn();
  }, [isFound, list]);
  if (isFound) return 'found';
  if (list.kind === 'fullyLoaded') return 'missing';
  if (!('error' in list)) return 'searching';
  return list.error === GenericErrorReason.noData ? 'missing' : 'failed';
}

/** One of the user's alerts, on whatever page of the list it is. */
export function useAlert(alertId: number) {
  const alert = useWatch(alertFromListProvider(alertId));
  return { alert, search: useAlertSearch(alert !== undefined) };
}
