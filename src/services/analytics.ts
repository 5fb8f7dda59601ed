/*
 * Reports screen names to an analytics client that is loaded by dynamic import. The phone's plugin
 * goes before the web settings; with neither there is no client, and the observer of the
 * navigator's layers still runs but tells nobody.
 */
import { environmentProvider, flavorProvider } from '#configuration/configuration';
import type { Layer } from '#navigation/navigator';
import { pluginNamed } from '#platform/plugin';
import { provider } from '#state/provider';
import { firebaseSettings } from './firebase-settings';
import { LateClient } from './late-client';

/**
 * Only a type, so the import vanishes from the built code and the library still loads on demand.
 */
type Client = ReturnType<typeof import('./analytics-client').connect>;

export const firebaseAnalyticsProvider = provider<LateClient<Client> | undefined>(
  (ref) => {
    const properties = { environment: ref.watch(environmentProvider), flavor: ref.watch(flavorProvider) };
    if (pluginNamed('FirebaseAnalytics'))
      return new LateClient(async () => (await import('#platform/phone-analytics')).connect(properties));
    const settings = firebaseSettings();
    if (!settings?.measurementId) return undefined;
    return new LateClient(async () => (await import('./analytics-client')).connect(settings, properties));
  },
  { keepAlive: true, same: Object.is },
);

/** Counts every named page that comes on top of the stack. */
export const analyticsNavigatorOberserverProvider = provider(
  (ref) => {
    const analytics = ref.watch(firebaseAnalyticsProvider);
    let last: number | undefined;
    return (layers: readonly Layer[]) => {
      const top = layers.findLast((layer) => !layer.closing && layer.kind !== 'overlay');
      if (!top || top.id === last) return;
      // Noted before the name is looked at: going from page 1 to a nameless page 2 and back counts
      // page 1 again, whereas an overlay above it changes nothing.
      last = top.id;
      const name = top.route?.name;
      if (name) analytics?.tell((client) => client.logScreenView(name));
    };
  },
  { keepAlive: true, same: Object.is },
);
