import { type AddListener, pluginNamed } from './plugin';

export type EventValues = Record<string, string | number | boolean>;

/** What the attribution service offers an app. */
export interface AttributionSdk {
  /** Nothing is sent before the start. */
  init(options: {
    devKey: string;
    /** Without it the service does not know an iPhone's app. */
    appStoreId: string;
    /** Gets what the link that brought the user says of its campaign, if there is one. */
    onDeepLink(campaign: string | undefined): void;
    onError(message: string): void;
  }): Promise<void>;
  start(): Promise<void>;
  setCustomerUserId(id: string): void;
  /** False when the event went nowhere. */
  logEvent(name: string, values: EventValues): Promise<boolean>;
}

interface AppsFlyerPlugin {
  addListener: AddListener<{
    udl_callback: { status: string; error?: string; deepLink?: { deep_link_sub1?: string } };
  }>;
  initSDK(options: object): Promise<unknown>;
  startSDK(): Promise<unknown>;
  setCustomerUserId(user: { cuid: string }): void;
  logEvent(event: { eventName: string; eventValue: EventValues }): Promise<unknown>;
}

/** The service's own package on a phone. It has none for browsers. */
export function attributionSdk(): AttributionSdk {
  const plugin = pluginNamed<AppsFlyerPlugin>('AppsFlyerPlugin');
  return plugin ? phoneAttribution(plugin) : browserAttribution;
}

function phoneAttribution(plugin: AppsFlyerPlugin): AttributionSdk {
  let started: Promise<unknown> | undefined;
  return {
    async init({ devKey, appStoreId, onDeepLink, onError }) {
      plugin.addListener('udl_callback', ({ status, error, deepLink }) => {
        if (status === 'FOUND') onDeepLink(deepLink?.deep_link_sub1);
        else if (status !== 'NOT_FOUND') onError(`AppsFlyer deeplink error: ${error}`);
      });
      await plugin.initSDK({ devKey, appID: appStoreId, registerOnDeepLink: true, manualStart: true });
    },
    /** It hears of later returns to the app by itself, and takes a second start for a fault. */
    async start() {
      started ??= plugin.startSDK().catch((error) => {
        started = undefined;
        throw error;
      });
      await started;
    },
    setCustomerUserId: (cuid) => plugin.setCustomerUserId({ cuid }),
    async logEvent(eventName, eventValue) {
      await plugin.logEvent({ eventName, eventValue });
      return true;
    },
  };
}

/** The launch address tells the campaign, and events go nowhere. */
const browserAttribution: AttributionSdk = {
  async init({ onDeepLink }) {
    onDeepLink(new URLSearchParams(launchQuery).get('deep_link_sub1') ?? undefined);
  },
  async start() {},
  setCustomerUserId() {},
  logEvent: async () => false,
};

/** The app replaces its address as soon as it runs. */
const launchQuery = globalThis.location?.search ?? '';
