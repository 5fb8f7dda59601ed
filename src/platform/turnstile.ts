import { openFrameChannel } from './frame-channel';
import { onDemand } from './on-demand';
import { wait } from './timer';

/** How long the captcha may take to arrive, in milliseconds. */
const patience = 20_000;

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
 * Fails when the captcha does not arrive. Its script runs on pages of the web only, which the app is not on an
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

/** What the page says: first whether the captcha has arrived there, then each token, or none when one has expired. */
interface Message {
  hasArrived?: boolean;
  token?: string;
  hasFailed?: boolean;
}

/** By the page that `phone/captcha.html` is on the site. */
async function showCaptchaOf(
  container: HTMLElement,
  site: string,
  { sitekey, onToken, onError }: CaptchaOptions,
): Promise<Captcha> {
  const frame = document.createElement('iframe');
  frame.src = `${site}/app-captcha.html#${encodeURIComponent(sitekey)}`;
  let settle: (hasArrived: boolean) => void;
  const arrival = new Promise<boolean>((resolve) => {
    settle = resolve;
  });
  const channel = openFrameChannel(frame, new URL(site).origin, (message) => {
    const { hasArrived, token, hasFailed } = message as Message;
    // An older page on the site tells of tokens and failures only.
    settle(hasArrived ?? !hasFailed);
    if (hasFailed) onError();
    else if (hasArrived === undefined) onToken(token);
  });
  container.append(frame);
  const remove = () => {
    channel.close();
    frame.remove();
  };
  if (await Promise.race([arrival, wait(patience)])) return { renew: () => channel.send('renew'), remove };
  remove();
  throw new Error('The page of the captcha did not arrive');
}

let arrive: (turnstile: Turnstile) => void;
/** The script's own, also when it comes after the wait for it. */
const arrived = new Promise<Turnstile>((resolve) => {
  arrive = resolve;
});

/** The captcha's own script, from the address that the build names. */
const loadTurnstile = onDemand(async () => {
  const address = new URL(import.meta.env.VITE_CAPTCHA_SCRIPT, window.location.href);
  // While one request hangs, browsers let others for the same address wait for it.
  address.searchParams.set('asked', `${Date.now()}`);
  const element = document.createElement('script');
  element.src = address.href;
  const failure = new Promise<never>((_, reject) => {
    element.onload = () => {
      const { turnstile } = window as { turnstile?: Turnstile };
      if (turnstile) arrive(turnstile);
      else reject(new Error('The captcha came empty'));
    };
    element.onerror = reject;
  });
  document.head.append(element);
  const turnstile = await Promise.race([arrived, failure, wait(patience)]);
  if (!turnstile) throw new Error('The captcha did not arrive');
  return turnstile;
});
