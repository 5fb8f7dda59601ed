export type EventValues = Record<string, string | number | boolean>;

/** What the attribution service offers an app. */
export interface AttributionSdk {
  /** `onDeepLink` gets the parameters of the link that brought the user. */
  init(onDeepLink: (parameters: URLSearchParams) => void): Promise<void>;
  start(): Promise<void>;
  setCustomerUserId(id: string): void;
  /** False when the event went nowhere. */
  logEvent(name: string, values: EventValues): Promise<boolean>;
}

/** The service has no package for browsers: here the launch address tells the campaign, and events go nowhere. */
export const browserAttribution: AttributionSdk = {
  async init(onDeepLink) {
    const parameters = new URLSearchParams(launchQuery);
    if (parameters.has('deep_link_sub1')) onDeepLink(parameters);
  },
  async start() {},
  setCustomerUserId() {},
  logEvent: async () => false,
};

/** The app replaces its address as soon as it runs. */
const launchQuery = globalThis.location?.search ?? '';
