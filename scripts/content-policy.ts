import { createHash, randomUUID } from 'node:crypto';
import type { Plugin } from 'vite';

type Settings = Record<string, string | undefined>;

/** What the code of pushes and analytics speaks to. */
const google = {
  api: 'https://*.googleapis.com',
  analytics: 'https://*.google-analytics.com',
  tags: 'https://www.googletagmanager.com',
};

/** The hosts among these settings; what lies on the app's own is 'self' already. */
const hostsOf = (settings: Settings, ...names: string[]) =>
  names.flatMap((name) => {
    const address = settings[`VITE_${name}`] ?? '';
    return URL.canParse(address) ? new URL(address).origin : [];
  });

/** What the app's page may load and speak to: only what its settings name. `own` is for its inline scripts. */
export function contentPolicy(settings: Settings, own: readonly string[], ownStyles: readonly string[] = []) {
  const hosts = (...names: string[]) => hostsOf(settings, ...names);
  const bidding = hosts('BIDDING_ORIGIN');
  const captcha = hosts('CAPTCHA_SCRIPT');
  const firebase = (...names: (keyof typeof google)[]) =>
    settings.VITE_FIREBASE ? names.map((name) => google[name]) : [];
  const rules: Record<string, readonly string[]> = {
    'default-src': ["'none'"],
    'script-src': ["'self'", ...own, ...captcha, ...firebase('tags')],
    'style-src': ["'self'", ...ownStyles],
    'font-src': ["'self'"],
    'worker-src': ["'self'"],
    'manifest-src': ["'self'"],
    'img-src': ["'self'", 'blob:', 'data:', ...hosts('CDN_ORIGIN'), ...firebase('analytics', 'tags')],
    'connect-src': [
      "'self'",
      ...hosts('API_ORIGIN', 'CDN_ORIGIN', 'SITE_ORIGIN', 'FILE_STORAGE_ORIGIN', 'SENTRY_DSN'),
      ...bidding.flatMap((host) => [host, host.replace(/^http/, 'ws')]),
      ...captcha,
      ...firebase('api', 'analytics', 'tags'),
    ],
    'frame-src': [
      "'self'",
      'https://www.youtube-nocookie.com',
      ...hosts('API_ORIGIN', 'SITE_ORIGIN', 'IDENTITY_ORIGIN'),
      ...captcha,
    ],
    'base-uri': ["'none'"],
    'form-action': ["'none'"],
  };
  return Object.entries(rules)
    .map(([rule, sources]) => `${rule} ${[...new Set(sources)].join(' ')}`)
    .join('; ');
}

const inlineScripts = /<script(?![^>]*\ssrc=)[^>]*>([\s\S]*?)<\/script>/g;

const hashOf = (script: string) => `'sha256-${createHash('sha256').update(script).digest('base64')}'`;

/** Puts the policy first in the page's head. A header would also reach the pages of others that the app frames. */
export function writeContentPolicy(): Plugin {
  // The development server writes scripts and styles into the page, which it marks with this.
  const nonce = randomUUID();
  let settings: Settings;
  let isServed: boolean;
  return {
    name: 'content-policy',
    config: (_, { command }) => (command === 'serve' ? { html: { cspNonce: nonce } } : undefined),
    configResolved({ command, env }) {
      settings = env;
      isServed = command === 'serve';
    },
    transformIndexHtml: {
      order: 'post',
      handler(html, { path }) {
        if (path !== '/index.html') return html;
        const marked = [`'nonce-${nonce}'`];
        const own = isServed
          ? marked
          : [...html.matchAll(inlineScripts)].map(([, script]) => hashOf(script!));
        const policy = contentPolicy(settings, own, isServed ? marked : []);
        return html.replace(
          '<head>',
          `<head>\n    <meta http-equiv="Content-Security-Policy" content="${policy}" />`,
        );
      },
    },
  };
}
