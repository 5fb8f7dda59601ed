interface Options {
  sitekey: string;
  callback: (token: string) => void;
  'expired-callback': () => void;
  'error-callback': () => void;
  retry: 'auto';
  'retry-interval': number;
  'refresh-expired': 'auto';
  'refresh-timeout': 'auto';
}

interface Turnstile {
  render(container: HTMLElement, options: Options): string;
  /** Asks for another token. */
  reset(widget: string): void;
  remove(widget: string): void;
}

let script: Promise<Turnstile> | undefined;

/** The captcha's own script, from the address that the build names. */
export function loadTurnstile(): Promise<Turnstile> {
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
