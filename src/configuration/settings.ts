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
  /** The other sites that texts send the user to. */
  secondSiteOrigin: string;
  onlineSalesOrigin: string;
  secondLiveSalesOrigin: string;
  fileStorageOrigin: string;
  supportEmail: string;
  contactEmail: string;
  authorizationApiKey: string;
  captchaSiteKey: string;
  merchantId: string;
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
    secondSiteOrigin: origin('SECOND_SITE_ORIGIN'),
    onlineSalesOrigin: origin('ONLINE_SALES_ORIGIN'),
    secondLiveSalesOrigin: origin('SECOND_LIVE_SALES_ORIGIN'),
    fileStorageOrigin: origin('FILE_STORAGE_ORIGIN'),
    supportEmail: text('SUPPORT_EMAIL'),
    contactEmail: text('CONTACT_EMAIL'),
    authorizationApiKey: text('AUTHORIZATION_API_KEY'),
    captchaSiteKey: text('CAPTCHA_SITE_KEY'),
    merchantId: text('MERCHANT_ID'),
    dolbyAccountId: text('DOLBY_ACCOUNT_ID'),
    appStoreId: text('APP_STORE_ID'),
    appsFlyerDevKey: text('APPSFLYER_DEV_KEY'),
    localizelyDistribId: text('LOCALIZELY_DISTRIB_ID'),
  };
}
