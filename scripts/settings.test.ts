/*
 * Holds the rules for settings against good, missing and badly written values. `complete` passes
 * as it stands, so a test that changes one entry can lay the fault at that entry. Most calls give
 * `build` outright, so that the result doesn't hang on the machine's own build number.
 */
import { expect, test } from 'vitest';
import { faultsIn, gapsIn, settingNames } from './settings.js';

/**
 * Among these are borderline forms that must pass: a slash at the end, a port, http on localhost
 * and a script with a query.
 */
const complete = {
  VITE_API_ORIGIN: 'https://api.example/',
  VITE_BIDDING_ORIGIN: 'https://bids.example:8443',
  VITE_CDN_ORIGIN: 'https://cdn.example',
  VITE_SITE_ORIGIN: 'http://localhost:5173',
  VITE_AUTHORIZATION_API_KEY: 'Qm7Tz2Kp9Lx4Wn8R',
  VITE_FIREBASE: '{"apiKey": "a", "projectId": "b", "messagingSenderId": "1", "appId": "1:1:web:1"}',
  VITE_SENTRY_DSN: 'https://0123abcd@errors.example/4',
  VITE_CAPTCHA_SCRIPT: 'https://captcha.example/api.js?render=explicit',
};

test('a build may have all of its settings or none; one for phones needs the back ends, their key and a number', () => {
  // An empty text, unlike `undefined`, keeps the default build number from stepping in.
  expect(faultsIn({}, { build: '' })).toEqual([]);
  expect(faultsIn({}, { build: '1.2' })).toHaveLength(1);
  expect(faultsIn(complete, { isForPhones: true, build: '412' })).toEqual([]);
  expect(faultsIn({}, { isForPhones: true, build: '' }).map((fault) => fault.split(' ')[0])).toEqual([
    'APP_BUILD_NUMBER',
    'VITE_AUTHORIZATION_API_KEY',
    'VITE_API_ORIGIN',
    'VITE_BIDDING_ORIGIN',
    'VITE_CDN_ORIGIN',
    'VITE_SITE_ORIGIN',
  ]);
});

// The empty key counts as missing, which is a fault because `complete` names a gateway. The last
// row has no rule of its own and fails for its "/_house" alone.
test.each([
  ['VITE_FIREBASE', '{ apiKey: "a", projectId: "b", messagingSenderId: "1", appId: "1" }'],
  ['VITE_FIREBASE', '{"type": "service_account"}'],
  ['VITE_API_ORIGIN', 'api.example'],
  ['VITE_API_ORIGIN', 'http://api.example'],
  ['VITE_API_ORIGIN', 'https://api.example/gateway'],
  ['VITE_AUTHORIZATION_API_KEY', ''],
  ['VITE_TRANSPORT_ORDER_PAGE', '/order/'],
  ['VITE_SENTRY_DSN', 'https://errors.example'],
  ['VITE_PUSH_STAND_IN', '/_house'],
])('%s=%s stops a build', (name, value) => {
  const faults = faultsIn({ ...complete, [name]: value }, { build: '412' });
  // Exactly one fault, which begins with the setting's name and goes on for at least 30
  // characters.
  expect(faults).toEqual([expect.stringMatching(`^${name} .{30}`)]);
});

test('no setting goes unchecked, and what a missing one takes away is told', () => {
  const names = settingNames().filter((name) => !name.endsWith('STAND_IN'));
  // The space and the accent break every rule in `known`. A name from the development file that
  // has no rule there yields no fault, and the comparison below fails.
  const faults = faultsIn(Object.fromEntries(names.map((name) => [name, ' é'])), { build: '412' });
  expect(faults.map((fault) => fault.split(' ')[0])).toEqual(names);
  const gaps = gapsIn({ VITE_API_ORIGIN: 'https://api.example' }).join();
  expect(gaps).toContain('VITE_AUTHORIZATION_API_KEY: the gateway refuses every call');
  expect(gaps).not.toContain('VITE_API_ORIGIN');
});
