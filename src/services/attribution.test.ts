/*
 * Runs the attribution notifier against a fake SDK that records its calls in order, and real
 * preferences. Each `open` acts as a new start of the app, while the stored campaign carries over
 * from one to the next.
 */
import { beforeEach, expect, test } from 'vitest';
import { Configuration } from '#configuration/configuration';
import { settingsFrom } from '#configuration/settings';
import type { AttributionSdk } from '#platform/attribution';
import { AttributionSdkNotifier } from './attribution';
import { VantorelPreferenceKey, VantorelSharedPreferences } from './preferences';

const day = 24 * 3600 * 1000;
const preferences = new VantorelSharedPreferences();
const { lastUtmId, lastUtmIdDate } = VantorelPreferenceKey;

function open(campaign?: string, environment: 'dev' | 'prod' = 'prod') {
  const calls: unknown[] = [];
  const sdk: AttributionSdk = {
    async init({ onDeepLink }) {
      calls.push('init');
      // Comes during `init`, while the stored campaign is still being read, so a link's campaign
      // is set first and the stored one must not replace it.
      onDeepLink(campaign);
    },
    async start() {
      calls.push('start');
    },
    setCustomerUserId: (id) => calls.push(id),
    async logEvent(...event) {
      calls.push(event);
      return true;
    },
  };
  const settings = settingsFrom({ VITE_APPSFLYER_DEV_KEY: 'key', VITE_ENVIRONMENT: environment });
  const configuration = Configuration.briselLive('1', '1', settings);
  return { attribution: new AttributionSdkNotifier(configuration, preferences, sdk), calls };
}

// The preferences are shared by the tests, and the first one leaves a campaign behind.
beforeEach(async () => {
  await preferences.remove(lastUtmId);
  await preferences.remove(lastUtmIdDate);
});

test('a campaign is remembered for two weeks, and a newer link wins', async () => {
  await preferences.setString(lastUtmId, 'old');
  // A day past the limit of 14, so the stored id is ignored; the 13 days below are within it.
  await preferences.setInt(lastUtmIdDate, Date.now() - 15 * day);
  const expired = open().attribution;
  await expired.ready;
  expect(expired.utmData).toBeUndefined();

  await preferences.setInt(lastUtmIdDate, Date.now() - 13 * day);
  // An empty campaign counts as none and leaves the stored one in force.
  const known = open('').attribution;
  await known.ready;
  expect(known.utmData).toEqual(['old', 'appsflyer']);

  const linked = open('new').attribution;
  await linked.ready;
  expect(linked.utmData).toEqual(['new', 'appsflyer']);
  // `ready` doesn't wait for the link's campaign to be written, hence the polling.
  await expect.poll(() => preferences.maybeGetString(lastUtmId)).toBe('new');
});

test('the service starts with the app and hears of bids, except in development', async () => {
  const { attribution, calls } = open();
  await attribution.ready;
  // Without a currency the bid is sent in EUR, and the lot's number becomes text.
  attribution.logBid({ saleType: 'LIVE', lotId: 7, amount: 120, isAutomatic: false });
  expect(calls).toEqual([
    'init',
    'start',
    [
      'bid_submission',
      {
        af_content_type: 'LIVE',
        af_class: 'manual',
        af_currency: 'EUR',
        af_content_id: '7',
        af_price: 120,
      },
    ],
  ]);
  // In development the notifier keeps no SDK, so even an explicit start reaches nothing and
  // `ready` is settled from the outset.
  const silent = open('', 'dev');
  silent.attribution.logSignUp();
  silent.attribution.start();
  await silent.attribution.ready;
  expect(silent.calls).toEqual([]);
});
