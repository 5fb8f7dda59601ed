/**
 * What a build is given from outside, see `.env.development` for the names. Hosts are origins; an empty one
 * means the address that the app itself came from.
 */
export interface Settings {
  environment: 'dev' | 'prod';
  apiOrigin: string;
  biddingOrigin: string;
  cdnOrigin: string;
  siteOrigin: string;
  authorizationApiKey: string;
  captchaSiteKey: string;
  dolbyAccountId: string;
  appStoreId: string;
  appsFlyerDevKey: string;
  localizelyDistribId: string;
}

const own = () => globalThis.location?.origin ?? 'http://localhost';

export function settingsFrom(environment: Record<string, string | undefined>): Settings {
  const text = (name: string) => environment[`VITE_${name}`] ?? '';
  const origin = (name: string) => (text(name) || own()).replace(/\/+$/, '');
  return {
    environment: text('ENVIRONMENT') === 'dev' ? 'dev' : 'prod',
    apiOrigin: origin('API_ORIGIN'),
    biddingOrigin: origin('BIDDING_ORIGIN'),
    cdnOrigin: origin('CDN_ORIGIN'),
    siteOrigin: origin('SITE_ORIGIN'),
    authorizationApiKey: text('AUTHORIZATION_API_KEY'),
    captchaSiteKey: text('CAPTCHA_SITE_KEY'),
    dolbyAccountId: text('DOLBY_ACCOUNT_ID'),
    appStoreId: text('APP_STORE_ID'),
    appsFlyerDevKey: text('APPSFLYER_DEV_KEY'),
    localizelyDistribId: text('LOCALIZELY_DISTRIB_ID'),
  };
}
