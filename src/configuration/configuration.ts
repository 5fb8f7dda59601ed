/*
 * Builds the settings of the running app into one frozen record and hands it out through
 * providers. A factory for each brand lays its own fields over the common ones. The app puts the
 * result into `configurationSlot`; `configurationProvider` throws until then, and the providers of
 * single parts read through it. The short language has a provider of its own, because it follows
 * the interface while the record stays as it was built.
 */
import { localeName, onSpokenLanguage, spokenLanguage } from '#platform/languages';
import { operatingSystem, packageInfo } from '#platform/package-info';
import { asyncProvider } from '#state/async';
import { provider } from '#state/provider';
import { equals } from '#values/equality';
import { type Settings, settingsFrom } from './settings';

/** The brand of the build. */
export const Flavor = { briselLive: 'Flavor.briselLive', corvaletLive: 'Flavor.corvaletLive' } as const;
/**
 * Shares its name with the constant above and is the union of its values, so `Flavor` serves as
 * both.
 */
export type Flavor = (typeof Flavor)[keyof typeof Flavor];

export const Environment = { dev: 'Environment.dev', prod: 'Environment.prod' } as const;
export type Environment = (typeof Environment)[keyof typeof Environment];

/** "prod" for `Environment.prod`. */
export const toShortString = (member: string) => member.slice(member.lastIndexOf('.') + 1);

/** An immutable record, equal to another by its fields; its text form masks what is secret. */
class Value {
  /**
   * A private name isn't an own property, so it stays out of the spreading and listing of fields
   * below.
   */
  readonly #name: string;

  constructor(name: string, fields: object) {
    this.#name = name;
    // The fields become properties of the instance itself. The freeze is shallow: a nested object
    // is protected only if it is frozen too, as a nested record is.
    Object.freeze(Object.assign(this, fields));
  }

  equals(other: unknown): boolean {
    // Records of different names are never equal, even with the same fields. The spread leaves
    // just the fields to compare.
    return other instanceof Value && other.#name === this.#name && equals({ ...this }, { ...other });
  }

  toString(): string {
    // A secret that is empty or undefined is printed as it is, which shows that it isn't set. A
    // nested record prints itself by its own `toString`.
    const fields = Object.entries(this).map(
      ([name, value]) => `${name}: ${secrets.has(name) && value ? '***' : value}`,
    );
    return `${this.#name}(${fields.join(', ')})`;
  }
}

/**
 * The cast tells the compiler of the fields that the constructor assigns at run time.
 */
const record = <T extends object>(name: string, fields: T) => new Value(name, fields) as Value & Readonly<T>;

/**
 * Matched by the exact name of the field. A new secret has to be added here, or the text form
 * shows it in full.
 */
const secrets = new Set([
  'clientSecret',
  'localizelyDistribId',
  'localizelyToken',
  'authorizationApiKey',
  'captchaSiteKey',
  'dolbyAccountId',
  'appsFlyerDevKey',
]);

/** Where a stream lies whose address doesn't say it. */
const red5Configuration = record('Red5Configuration', { defaultProtocol: 'wss', app: 'live', port: 443 });
export type Red5Configuration = typeof red5Configuration;

interface Fields {
  flavor: Flavor;
  environment: Environment;
  buildNumber: string;
  versionLabel: string;
  clientSecret: string;
  redirectUriLogin: string;
  appDisplayName: string;
  apiBaseUrl: string;
  /** Below `apiBaseUrl`. */
  authApiPath: string;
  apiOnlineBaseUrl: string;
  wsApiBaseUrl: string;
  wsOnlineApiBaseUrl: string;
  apiLang: string;
  shortApiLang: string;
  sumsubApiUrl: string;
  sumsubFlowName: string;
  apiPaymentBaseUrl: string;
  localizelyDistribId: string;
  localizelyToken: string;
  red5Configuration: Red5Configuration;
  appStoreId: string;
  androidPackageName: string;
  authorizationApiKey: string;
  imageCdnBaseUrl: string;
  imageCdnVisitBaseUrl: string;
  imageCdnAssetBaseUrl: string;
  catalogueDocumentsBaseUrl: string;
  captchaBaseUrl: string;
  captchaSiteKey: string;
  /** What the house itself takes payments by. */
  merchantId: string;
  dolbyAccountId: string;
  mainSiteUrl: string;
  /**
   * Set together with the id below or not at all.
   */
  appsFlyerDevKey: string | undefined;
  appsFlyerAppId: string | undefined;
}

const androidPackageName = 'com.kvp.vantorel.vovavaderadu';
const languagesOfTheApi = ['fr', 'en', 'de', 'es', 'it', 'zh'];

/**
 * Compares exactly: "de" stays "de", while "pt", "EN" and a whole locale such as "de_CH" become
 * "en". Whoever holds a locale has to cut it first.
 */
export const getApiLang = (language: string) => (languagesOfTheApi.includes(language) ? language : 'en');

/** Every endpoint, key and identifier of the running app; it never changes once the app has started. */
export type Configuration = Value & Readonly<Fields>;

/**
 * Both factories spread the common fields first, so what follows replaces them; the other way
 * round the brand's own values would be lost.
 */
export const Configuration = {
  /** What the running app uses. */
  briselLive(buildNumber: string, versionLabel: string, settings = buildSettings()): Configuration {
    return record('Configuration', {
      ...common(buildNumber, versionLabel, settings),
      appsFlyerDevKey: settings.appsFlyerDevKey || undefined,
      appsFlyerAppId: settings.appsFlyerDevKey ? androidPackageName : undefined,
    });
  },

  /** The second brand, for the made-up data of the developer tools. */
  corvaletLiveDev(buildNumber: string, versionLabel: string, settings = buildSettings()): Configuration {
    return record('Configuration', {
      ...common(buildNumber, versionLabel, settings),
      flavor: Flavor.corvaletLive,
      environment: Environment.dev,
      apiBaseUrl: `${settings.apiOrigin}/brisel/tarnwick`,
    });
  },
};

/**
 * A function, so that the environment is read only when a factory is called without settings.
 */
const buildSettings = () => settingsFrom(import.meta.env);

/**
 * Gives every field a value, so a brand names only what differs.
 */
function common(buildNumber: string, versionLabel: string, settings: Settings): Fields {
  const { apiOrigin, biddingOrigin, cdnOrigin, siteOrigin } = settings;
  const socketOrigin = biddingOrigin.replace(/^http/, 'ws');
  // Taken once, when the record is built. "de_CH" stays whole here and is cut to "de" for the
  // short form; "pt_BR" gives "pt" and so "en".
  const apiLang = localeName();
  return {
    flavor: Flavor.briselLive,
    environment: Environment[settings.environment],
    buildNumber,
    versionLabel,
    clientSecret: '',
    redirectUriLogin: 'brisel-vantorel://',
    appDisplayName: 'Brisel Online',
    apiBaseUrl: `${apiOrigin}/brisel-zqw/tarnwick`,
    authApiPath: '/tyrn',
    apiOnlineBaseUrl: `${biddingOrigin}/online/brisel/`,
    wsApiBaseUrl: `${socketOrigin}/brisel/ws`,
    wsOnlineApiBaseUrl: `${socketOrigin}/online/brisel/ws`,
    apiLang,
    shortApiLang: getApiLang(apiLang.slice(0, 2)),
    sumsubApiUrl: '',
    sumsubFlowName: 'msdk-basic-kyc',
    apiPaymentBaseUrl: `${apiOrigin}/payment`,
    localizelyDistribId: settings.localizelyDistribId,
    localizelyToken: '',
    red5Configuration,
    appStoreId: settings.appStoreId,
    androidPackageName,
    authorizationApiKey: settings.authorizationApiKey,
    imageCdnBaseUrl: `${cdnOrigin}/d/image/`,
    imageCdnVisitBaseUrl: `${cdnOrigin}/image/`,
    imageCdnAssetBaseUrl: `${cdnOrigin}/assets`,
    catalogueDocumentsBaseUrl: `${cdnOrigin}/d/catalogue?path=LOT/`,
    captchaBaseUrl: siteOrigin,
    captchaSiteKey: settings.captchaSiteKey,
    merchantId: settings.merchantId,
    dolbyAccountId: settings.dolbyAccountId,
    mainSiteUrl: siteOrigin,
    appsFlyerDevKey: undefined,
    appsFlyerAppId: undefined,
  };
}

/** Filled by the app once it has started; before that there is no configuration to read. */
export const configurationSlot = provider<Configuration | undefined>(() => undefined, {
  keepAlive: true,
  same: Object.is,
});

export const configurationProvider = provider(
  (ref) => {
    // Watched and not just read, so filling the slot later replaces the error with the
    // configuration.
    const configuration = ref.watch(configurationSlot);
    if (!configuration) throw new Error('Application not initialized');
    return configuration;
  },
  { keepAlive: true },
);

/**
 * Narrows the configuration to one part. Before the start it throws just as the whole does.
 */
const part = <T>(select: (configuration: Configuration) => T) =>
  provider((ref) => ref.watch(configurationProvider, select), { keepAlive: true });

export const flavorProvider = part((configuration) => configuration.flavor);
export const environmentProvider = part((configuration) => configuration.environment);
export const red5ConfigurationProvider = part((configuration) => configuration.red5Configuration);

/** The language that the back end is asked in: the one that the interface speaks, also when it changes. */
export const shortApiLangProvider = provider(
  (ref) => {
    // Listens for as long as the provider lives. Both the first value and each later one pass
    // through `getApiLang`, so a language that the API lacks never gets out.
    ref.onDispose(onSpokenLanguage((language) => ref.set(getApiLang(language))));
    return getApiLang(spokenLanguage());
  },
  { keepAlive: true },
);

/**
 * Typed by `Flavor`, so a new brand without a mark doesn't compile.
 */
const brandMarks: Record<Flavor, string> = { [Flavor.briselLive]: 'B', [Flavor.corvaletLive]: 'C' };

/**
 * Version "3.2.0" and build "412" of the first brand give "3.2.0+412 (B)".
 */
export const versionLabelProvider = part(
  ({ versionLabel, buildNumber, flavor }) => `${versionLabel}+${buildNumber} (${brandMarks[flavor]})`,
);

/** How the app names itself to every back end. */
export const userAgentProvider = asyncProvider(
  async () => {
    // Both are asked at the same time; if either fails, so does the provider.
    const [{ appName, version }, system] = await Promise.all([packageInfo(), operatingSystem()]);
    // Each name is replaced once, at its first place. "App" has to come first: after "Brisel
    // Online" had become "VantorelApp", it would match inside that and give "VantorelVantorelApp".
    return ['App', 'Brisel Online', 'Corvalet'].reduce(
      (text, name) => text.replace(name, 'VantorelApp'),
      `${appName}/${version} (${system.name} ${system.version};)`,
    );
  },
  { keepAlive: true },
);
