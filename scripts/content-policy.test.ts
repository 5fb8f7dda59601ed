/*
 * Builds one policy from sample settings and compares five of its directives as exact strings, so
 * an extra, missing or reordered source fails.
 */
import { expect, test } from 'vitest';
import { contentPolicy } from './content-policy';

test('the page may speak to the hosts of its settings and to no others', () => {
  const policy = contentPolicy(
    {
      VITE_API_ORIGIN: 'https://api.example/',
      VITE_BIDDING_ORIGIN: 'https://bids.example',
      VITE_CDN_ORIGIN: '',
      VITE_SENTRY_DSN: '/_house/monitor/1',
      VITE_CAPTCHA_SCRIPT: 'https://captcha.example/api.js?render=explicit',
    },
    ["'sha256-x'"],
  );
  // The capturing group splits at the first space and keeps the rest whole, giving the directive's
  // name and then all its sources.
  const rules = new Map(policy.split('; ').map((rule) => rule.split(/ (.*)/) as [string, string]));
  expect(rules.get('default-src')).toBe("'none'");
  expect(rules.get('script-src')).toBe("'self' 'sha256-x' https://captcha.example");
  expect(rules.get('img-src')).toBe("'self' blob: data:");
  // The empty CDN setting and the monitor's relative path add no host, while the bidding host also
  // appears as wss.
  expect(rules.get('connect-src')).toBe(
    "'self' https://api.example https://bids.example wss://bids.example https://captcha.example",
  );
  expect(rules.get('frame-src')).toBe(
    "'self' https://www.youtube-nocookie.com https://api.example https://captcha.example",
  );
});
