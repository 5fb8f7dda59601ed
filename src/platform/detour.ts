import { type AddListener, pluginNamed } from './plugin';

type Listen = (listener: () => void) => () => void;

/** The way over a page that has to be answered before the app goes on, such as a bank's. */
export interface Detour {
  /** Where that page has to lead back to. */
  readonly returnOrigin: string;
  /** The page takes the place of the app, which begins anew on the way back. */
  readonly replacesApp: boolean;
  /**
   * Gives the address that it led back to, or nothing when the user turned back before, or when its answer became
   * known by other means: `onAnswered` tells of that until it is stopped.
   */
  follow(address: string, closeLabel: string, onAnswered: Listen): Promise<URL | undefined>;
}

interface InAppBrowserPlugin {
  openInWebView(page: { url: string; options: object }): Promise<void>;
  close(): Promise<void>;
  addListener: AddListener<{ browserPageNavigationCompleted: { url?: string }; browserClosed: unknown }>;
}

/** `site` is the house's: no page can lead back to the address that the app has on a phone. */
export function detour(site: string): Detour {
  const browser = pluginNamed<InAppBrowserPlugin>('InAppBrowser');
  return browser ? new WindowOverApp(browser, new URL(site).origin) : inPlaceOfApp;
}

/** In milliseconds. An iPhone opens other sites over an app on its home screen, which then hears of no return. */
const leaving = 30_000;

const inPlaceOfApp: Detour = {
  get returnOrigin() {
    return window.location.origin;
  },
  replacesApp: true,
  async follow(address) {
    window.location.assign(address);
    await new Promise((back) => {
      window.addEventListener('pageshow', back, { once: true });
      setTimeout(back, leaving);
    });
    return undefined;
  },
};

/** The plugin takes all of them or none. */
const windowOptions = {
  showURL: true,
  showToolbar: true,
  clearCache: false,
  clearSessionCache: false,
  mediaPlaybackRequiresUserAction: false,
  toolbarPosition: 0,
  showNavigationButtons: false,
  leftToRight: false,
  android: { allowZoom: false, hardwareBack: true, pauseMedia: true, isIsolated: true },
  iOS: {
    allowOverScroll: true,
    enableViewportScale: false,
    allowInLineMediaPlayback: false,
    surpressIncrementalRendering: false,
    viewStyle: 2,
    animationEffect: 2,
    allowsBackForwardNavigationGestures: false,
  },
};

class WindowOverApp implements Detour {
  readonly replacesApp = false;

  constructor(
    private readonly browser: InAppBrowserPlugin,
    readonly returnOrigin: string,
  ) {}

  async follow(address: string, closeLabel: string, onAnswered: Listen) {
    const { browser, returnOrigin } = this;
    let arrive: (back?: URL) => void;
    const arrived = new Promise<URL | undefined>((resolve) => {
      arrive = resolve;
    });
    const heard = [
      browser.addListener('browserPageNavigationCompleted', ({ url = '' }) => {
        const page = URL.canParse(url) ? new URL(url) : undefined;
        if (page?.origin === returnOrigin) arrive(page);
      }),
      browser.addListener('browserClosed', () => arrive()),
      // The plugin tells no address of the first page, which may lead back without asking.
      { remove: onAnswered(() => arrive()) },
    ];
    try {
      await browser.openInWebView({
        url: address,
        options: { ...windowOptions, closeButtonText: closeLabel },
      });
      return await arrived;
    } finally {
      for (const one of heard) one.remove();
      // It may have closed itself.
      browser.close().catch(() => {});
    }
  }
}
