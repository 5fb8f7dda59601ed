import { openFrameChannel } from './frame-channel';

interface Turnstile {
  render(
    container: HTMLElement,
    options: {
      sitekey: string;
      callback: (token: string) => void;
      'expired-callback': () => void;
      'error-callback': () => void;
      retry: 'auto';
      'retry-interval': number;
      'refresh-expired': 'auto';
      'refresh-timeout': 'auto';
    },
  ): string;
  reset(widget: string): void;
  remove(widget: string): void;
}

export interface CaptchaOptions {
  sitekey: string;
  /** Gets nothing when the last token has expired. */
  onToken(token: string | undefined): void;
  onError(): void;
}

export interface Captcha {
  /** Asks for another token. */
  renew(): void;
  remove(): void;
}

/**
 * Fails when the captcha's script does not arrive. It runs on pages of the web only, which the app is not on an
 * iPhone: there the house's site lends it a page.
 */
export async function showCaptcha(
  container: HTMLElement,
  site: string,
  options: CaptchaOptions,
): Promise<Captcha> {
  if (!window.location.protocol.startsWith('http')) return showCaptchaOf(container, site, options);
  const turnstile = await loadTurnstile();
  const widget = turnstile.render(container, {
    sitekey: options.sitekey,
    callback: options.onToken,
    'expired-callback': () => options.onToken(undefined),
    'error-callback': options.onError,
    retry: 'auto',
    'retry-interval': 8000,
    'refresh-expired': 'auto',
    'refresh-timeout': 'auto',
  });
  return { renew: () => turnstile.reset(widget), remove: () => turnstile.remove(widget) };
}

/** By the page that `phone/captcha.html` is on the site. */
function showCaptchaOf(
  container: HTMLElement,
  site: string,
  { sitekey, onToken, onError }: CaptchaOptions,
): Captcha {
  const frame = document.createElement('iframe');
  frame.src = `${site}/app-captcha.html#${encodeURIComponent(sitekey)}`;
  const channel = openFrameChannel(frame, new URL(site).origin, (message) => {
    const { token, hasFailed } = message as { token?: string; hasFailed?: boolean };
    if (hasFailed) onError();
    else onToken(token);
  });
  container.append(frame);
  const remove = () => {
    channel.close();
    frame.remove();
  };
  return { renew: () => channel.send('renew'), remove };
}

let script: Promise<Turnstile> | undefined;

/** The captcha's own script, from the address that the build names. */
function loadTurnstile(): Promise<Turnstile> {
  script ??= new Promise((resolve, reject) => {
    const element = document.createElement('script');
    element.src = import.meta.env.VITE_CAPTCHA_SCRIPT;
    element.onload = () => resolve((window as unknown as { turnstile: Turnstile }).turnstile);
    element.onerror = () => {
      script = undefined;
      element.remove();
      reject(new Error('The captcha did not arrive'));
    };
    document.head.append(element);
  });
  return script;
}
