/*
 * Checks the settings a build is given as VITE_ variables and tells what is wrong or absent. Each
 * name in `known` leads to a rule, with `fits` to test the text and `form` to end the sentence "…
 * must be …", and mostly to a text on what is lost without it. `faultsIn` turns these into reasons
 * to stop and `gapsIn` into mere notices. `checkedSettings` loads the real values and gives them
 * back only when there is no fault.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { buildNumber } from './build-number.js';

/**
 * Hosts for which plain http passes. The IPv6 one stands in brackets because `hostname` gives it
 * that way.
 */
const here = ['localhost', '127.0.0.1', '[::1]'];

/** As browsers write it: the app compares some as texts. */
function isOrigin(text) {
  const written = text.replace(/\/+$/, '');
  if (!URL.canParse(written)) return false;
  const { origin, protocol, hostname } = new URL(written);
  return origin === written && (protocol === 'https:' || (protocol === 'http:' && here.includes(hostname)));
}

/**
 * JSON that is no record, such as `null`, throws on the lookup and so ends in the same `false` as
 * text that can't be parsed.
 */
function isFirebaseRecord(text) {
  try {
    const record = JSON.parse(text);
    return ['apiKey', 'projectId', 'messagingSenderId', 'appId'].every((name) => record[name]);
  } catch {
    return false;
  }
}

/**
 * Unlike an origin this may have a path and a query, since only its origin part is held against
 * the rule. "/order/" fails, as it can't be parsed without a base.
 */
const isAddress = (text) => URL.canParse(text) && isOrigin(new URL(text).origin);

const origin = {
  fits: isOrigin,
  form: 'an origin such as https://api.example, with https:// and without a path',
};
const address = { fits: isAddress, form: 'a whole address that begins with https://' };
const script = {
  // A path on the app's own host fits too, though `form` speaks only of a whole address.
  fits: (text) => text.startsWith('/') || isAddress(text),
  form: "the address of the captcha's script, beginning with https://",
};
const dsn = {
  fits: (text) => /^(https:\/\/\w+(:\w*)?@[^/]+)?\/(.+\/)?\d+$/.test(text),
  form: 'the DSN that Sentry gives for the project, such as https://key@errors.example/1',
};
const firebase = {
  fits: isFirebaseRecord,
  form: 'the record that Firebase gives for a web app, written as JSON, with quotes around the names too: {"apiKey": "…", "projectId": "…", "messagingSenderId": "…", "appId": "…"}',
};
const storeId = {
  fits: (text) => /^\d+$/.test(text),
  form: "the digits in the app's address at the App Store",
};
const environment = {
  fits: (text) => ['dev', 'prod'].includes(text),
  form: '"prod", or "dev" to try it out',
};
const email = { fits: (text) => /^[^\s@]+@[^\s@]+$/.test(text), form: 'an e-mail address' };
/**
 * Printable ASCII without spaces: the range runs from "!" to "~".
 */
const word = { fits: (text) => /^[!-~]+$/.test(text), form: 'one word, as the service gives it' };

/** What a build can be given as `VITE_…`: how it must be written, and what is absent without it. */
const known = {
  API_ORIGIN: [origin, "the gateway is looked for at the app's own address"],
  BIDDING_ORIGIN: [origin, "live and timed sales are looked for at the app's own address"],
  CDN_ORIGIN: [origin, "pictures and documents are looked for at the app's own address"],
  SITE_ORIGIN: [origin, "the house's terms and shared lots are looked for at the app's own address"],
  SECOND_SITE_ORIGIN: [origin, "no link of the second brand's site opens the phone apps"],
  ONLINE_SALES_ORIGIN: [origin],
  SECOND_LIVE_SALES_ORIGIN: [origin],
  FILE_STORAGE_ORIGIN: [origin, "the questions and answers are looked for at the app's own address"],
  MAPS_ORIGIN: [origin],
  ENVIRONMENT: [environment],
  SUPPORT_EMAIL: [email, 'texts that name the support have a gap there'],
  CONTACT_EMAIL: [email],
  AUTHORIZATION_API_KEY: [word, 'the gateway refuses every call'],
  MERCHANT_ID: [word, 'cards can be added only for a sale that takes payments itself'],
  CAPTCHA_SITE_KEY: [word, 'nobody can sign up while the gateway wants a captcha'],
  CAPTCHA_SCRIPT: [script, 'the same, but iPhones do without'],
  IDENTITY_ORIGIN: [origin, 'nobody can show their papers'],
  FIREBASE: [firebase, 'browsers get no notices, and nobody counts which pages are seen'],
  SENTRY_DSN: [dsn, 'nobody learns of errors'],
  DOLBY_ACCOUNT_ID: [word, 'live sales whose video comes from Dolby show none'],
  TRANSPORT_ORDER_PAGE: [address, 'the price of a delivery leads nowhere'],
  APP_STORE_ID: [storeId, 'an iPhone finds no newer release'],
  APPSFLYER_DEV_KEY: [word, 'nobody learns what led to an installation'],
  LOCALIZELY_DISTRIB_ID: [word],
};

/**
 * `faultsIn` quotes what is absent without these, so each needs its second entry in `known`.
 */
const backEnds = ['API_ORIGIN', 'BIDDING_ORIGIN', 'CDN_ORIGIN', 'SITE_ORIGIN'];

export function settingNames() {
  // Takes the names that begin a line and are followed by "=", which the lookahead keeps out of
  // the match. A line that is commented out doesn't count.
  const text = readFileSync(join(import.meta.dirname, '../.env.development'), 'utf8');
  return [...text.matchAll(/^VITE_\w+(?==)/gm)].map(([name]) => name);
}

/** What keeps a build from working, each with what to do. Phones have no address of their own to look at. */
export function faultsIn(settings, { isForPhones = false, build = buildNumber() } = {}) {
  const faults = [];
  // The highest that Android takes.
  if (build ? !/^[1-9]\d*$/.test(build) || build > 2_100_000_000 : isForPhones)
    faults.push(
      "APP_BUILD_NUMBER must be a whole number up to 2100000000, higher than the last package's. A clone of the repository has one by itself.",
    );
  for (const [name, value] of Object.entries(settings)) {
    // A name without an entry in `known` has no rule, yet its value is still refused when it
    // begins with "/_house".
    const [rule] = known[name.replace('VITE_', '')] ?? [];
    if (value.startsWith('/_house'))
      faults.push(`${name} speaks of the house on your own machine: give the real one, or leave it out.`);
    else if (value && rule && !rule.fits(value)) faults.push(`${name} must be ${rule.form}.`);
  }
  // An empty value passes the loop above as not set, so what must be there is asked for here. A
  // web build needs the key only once it has a gateway of its own.
  const needed = isForPhones || settings.VITE_API_ORIGIN ? ['AUTHORIZATION_API_KEY'] : [];
  if (isForPhones) needed.push(...backEnds);
  for (const name of needed)
    if (!settings[`VITE_${name}`]) faults.push(`VITE_${name} must be set: without it ${known[name][1]}.`);
  return faults;
}

/** What is not set, each with what is then absent. */
export const gapsIn = (settings) =>
  Object.entries(known)
    .filter(([name, [, absent]]) => absent && !settings[`VITE_${name}`])
    .map(([name, [, absent]]) => `VITE_${name}: ${absent}`);

/** Ends the process rather than let it build what can't work. */
export async function checkedSettings(options) {
  // Imported only here, so that using the other functions doesn't load Vite.
  const { loadEnv } = await import('vite');
  const settings = loadEnv('production', join(import.meta.dirname, '..'));
  const faults = faultsIn(settings, options);
  if (faults.length === 0) return settings;
  console.error(`Nothing was built:\n  ${faults.join('\n  ')}`);
  // Callers go on only with settings that passed; a script that waits for this ends here with a
  // failure.
  process.exit(1);
}

export function tellGaps(gaps) {
  if (gaps.length > 0) console.log(`Not set yet, see the README:\n  ${gaps.join('\n  ')}`);
}
