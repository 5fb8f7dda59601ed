import { type Configuration, configurationProvider, Environment } from '#configuration/configuration';
import { type AttributionSdk, attributionSdk, type EventValues } from '#platform/attribution';
import { Logger } from '#platform/log';
import { provider } from '#state/provider';
import {
  sharedPreferencesProvider,
  VantorelPreferenceKey,
  type VantorelSharedPreferences,
} from './preferences';

const campaignLife = 14 * 24 * 3600 * 1000;

/** Tells the attribution service what came of a campaign; off where the configuration names no account. */
export class AttributionSdkNotifier {
  /** Settles when the service runs and the stored campaign is known. */
  readonly ready: Promise<void>;
  private readonly logger = new Logger('AttributionSdkNotifier');
  private readonly sdk: AttributionSdk | undefined;
  private lastUtmId: string | undefined;

  constructor(
    { environment, appsFlyerAppId, appsFlyerDevKey, appStoreId }: Configuration,
    private readonly preferences: VantorelSharedPreferences,
    sdk: AttributionSdk = attributionSdk(),
  ) {
    const isOn = environment !== Environment.dev && appsFlyerAppId && appsFlyerDevKey;
    this.sdk = isOn ? sdk : undefined;
    this.ready = isOn ? this.initSdk(sdk, { devKey: appsFlyerDevKey, appStoreId }) : Promise.resolve();
  }

  /** The campaign that brought the user, to be sent along with a sign-up. */
  get utmData(): readonly [id: string, source: string] | undefined {
    return this.lastUtmId ? [this.lastUtmId, 'appsflyer'] : undefined;
  }

  setCustomerUserId(id: number) {
    this.sdk?.setCustomerUserId(String(id));
  }

  start() {
    this.sdk?.start().catch((error) => this.report('AppsFlyer SDK failed to start', error));
  }

  logSignUp() {
    this.logEvent('af_complete_registration', { af_registration_method: 'email' });
  }

  logBid(bid: { saleType: string; lotId: number; amount: number; isAutomatic: boolean; currency?: string }) {
    this.logEvent('bid_submission', {
      af_content_type: bid.saleType,
      af_class: bid.isAutomatic ? 'auto' : 'manual',
      af_currency: bid.currency ?? 'EUR',
      af_content_id: String(bid.lotId),
      af_price: bid.amount,
    });
  }

  logSaleRegistration(sale: { id: number; isValidated: boolean; type: string }) {
    this.logEvent('af_add_to_cart', {
      af_content_id: String(sale.id),
      af_validated: sale.isValidated,
      af_content_type: sale.type.toUpperCase(),
    });
  }

  private async initSdk(sdk: AttributionSdk, account: { devKey: string; appStoreId: string }) {
    try {
      await Promise.all([
        this.restoreCampaign(),
        sdk.init({
          ...account,
          onDeepLink: (campaign) => void this.keepCampaign(campaign),
          onError: (message) => this.logger.severe(message),
        }),
      ]);
      // Nothing is sent before the start, so the first session must not wait for a return to the app.
      this.start();
    } catch (error) {
      this.report('AppsFlyer SDK failed to initialise', error);
    }
  }

  private async restoreCampaign() {
    const storedAt = await this.preferences.getInt(VantorelPreferenceKey.lastUtmIdDate);
    if (Date.now() - storedAt > campaignLife) return;
    const stored = await this.preferences.maybeGetString(VantorelPreferenceKey.lastUtmId);
    // A link may have brought a newer one meanwhile.
    this.lastUtmId ??= stored;
  }

  private async keepCampaign(id: string | undefined) {
    if (!id) return;
    this.lastUtmId = id;
    // In this order a failure in between never gives an old campaign a new date.
    await this.preferences.setString(VantorelPreferenceKey.lastUtmId, id);
    await this.preferences.setInt(VantorelPreferenceKey.lastUtmIdDate, Date.now());
  }

  private logEvent(name: string, values: EventValues) {
    this.sdk?.logEvent(name, values).catch((error) => this.report(`AppsFlyer did not take ${name}`, error));
  }

  private report(message: string, error: unknown) {
    // Severe records reach the monitor.
    this.logger.severe(message, error);
  }
}

export const attributionSdkNotifierProvider = provider(
  (ref) => new AttributionSdkNotifier(ref.watch(configurationProvider), ref.watch(sharedPreferencesProvider)),
  { keepAlive: true, same: Object.is },
);
