/*
 * Runs the app in a browser page that passes for an Android phone, by putting a made-up list of
 * plugins into the page before the app's own scripts run. What the app asks of a plugin is
 * recorded in the page and answered from a table, while events travel the other way, from the test
 * to the listener that the app has registered. Record, listeners and waiting events live in the
 * page, so a full load starts them anew.
 */
import type { Page } from 'playwright';
import { type OpenOptions, openApp } from './app';

interface Call {
  method: string;
  options?: Record<string, unknown>;
}

interface Shell {
  calls: Call[];
  /** An event that nobody hears yet waits, as the plugins' own do. */
  emit(event: string, data: unknown): void;
}

type Answers = Record<string, unknown>;

/** What the plugins answer on an Android phone. */
const answers: Answers = {
  'App.getInfo': { name: 'Brisel Online', id: 'app', version: '9.8.7', build: '654' },
  'Device.getInfo': { operatingSystem: 'android', osVersion: '16' },
  'FirebaseAnalytics.setCurrentScreen': null,
  'FirebaseMessaging.requestPermissions': { receive: 'granted' },
  'FirebaseMessaging.checkPermissions': { receive: 'granted' },
  'FirebaseMessaging.getToken': { token: 'this-phone' },
  'FirebaseMessaging.getDeliveredNotifications': { notifications: [] },
  'InAppBrowser.openInWebView': null,
  'InAppReview.requestReview': null,
  'LocalNotifications.schedule': null,
  'Preferences.get isInstalled': { value: 'true' },
  'Share.share': {},
};

/** Runs in the page: the list of plugins as a phone's shell fills it, beside what is there already. */
function playShell(answers: Answers) {
  const calls: Call[] = [];
  const listeners = new Map<string, (data: unknown) => void>();
  const waiting = new Map<string, unknown>();
  const pluginNamed = (name: string) =>
    new Proxy(
      {},
      {
        // The proxy gives a function for whatever name is asked, so a method without an entry in
        // the table, such as `App.minimizeApp`, is still recorded and resolves to undefined.
        get: (_, method: string) => {
          if (method !== 'addListener')
            return async (options?: Record<string, unknown>) => {
              calls.push({ method: `${name}.${method}`, options });
              // An answer for one key goes before the general one: `Preferences.get` with the key
              // `isInstalled` finds 'Preferences.get isInstalled', while `Share.share` without a
              // key misses and falls back to 'Share.share'. A null entry falls through `??` in the
              // same way.
              return answers[`${name}.${method} ${options?.key}`] ?? answers[`${name}.${method}`];
            };
          return (event: string, listener: (data: unknown) => void) => {
            const key = `${name}.${event}`;
            listeners.set(key, listener);
            // The timeout lets `addListener` return before the listener runs. The data is read out
            // here, as an argument, so the deletion below cannot lose it. Only the latest event of
            // a name waits.
            if (waiting.has(key)) setTimeout(listener, 0, waiting.get(key));
            waiting.delete(key);
            return { remove: () => listeners.delete(key) };
          };
        },
      },
    );
  // A plugin exists only if some entry begins with its name: 'Preferences.get isInstalled' yields
  // `Preferences`, and `InAppBrowser.close` can be called because `openInWebView` is listed.
  const names = new Set(Object.keys(answers).map((method) => method.split('.')[0]!));
  const shell = globalThis as unknown as { Capacitor?: { Plugins: object }; shell: Shell };
  const added = Object.fromEntries([...names].map((name) => [name, pluginNamed(name)]));
  shell.Capacitor = { Plugins: { ...shell.Capacitor?.Plugins, ...added } };
  shell.shell = {
    calls,
    emit(event, data) {
      const listener = listeners.get(event);
      if (listener) listener(data);
      else waiting.set(event, data);
    },
  };
}

const emit = (page: Page, event: string, data: unknown = {}) =>
  page.evaluate(([name, sent]) => (globalThis as unknown as { shell: Shell }).shell.emit(name, sent), [
    event,
    data,
  ] as const);

/** Opens the app in a phone's shell; `launch` is the event that started it, `missed` what pushes were about. */
export async function openOnPhone({
  launch,
  missed = null,
  ...options
}: OpenOptions & { launch?: [event: string, data: unknown]; missed?: string | null } = {}) {
  const app = await openApp({
    ...options,
    async before(page) {
      // The function is sent to the page as text, so it can use only its argument and what the
      // page itself has, not this module's constants.
      await page.addInitScript(playShell, { ...answers, 'Preferences.get missedPushes': { value: missed } });
      if (launch)
        await page.addInitScript(([event, data]) => {
          const { shell } = globalThis as unknown as { shell: Shell };
          // A reload starts no app.
          if (!sessionStorage.getItem('launched')) shell.emit(event, data);
          // The session's storage outlives a reload, unlike the shell, which each load builds
          // afresh.
          sessionStorage.setItem('launched', 'true');
        }, launch);
    },
  });
  // Counts from the latest full load, since the record is the page's own.
  const calls = (method: string) =>
    app.page.evaluate(
      (name) => (globalThis as unknown as { shell: Shell }).shell.calls.filter((one) => one.method === name),
      method,
    );
  return { ...app, calls, emit: (event: string, data?: unknown) => emit(app.page, event, data) };
}
