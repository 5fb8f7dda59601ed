import { AliasRequest, AliasRequestPlatformEnum } from '#backend/api_payment/alias';
import { BrowserData, PaymentRequest, PaymentRequestPlatformEnum } from '#backend/api_payment/payment';
import type { PaymentApi } from '#backend/api_payment/payment-api';
import { authenticatedApisProvider } from '#backend/authenticated-repository';
import {
  configurationProvider,
  Flavor,
  flavorProvider,
  shortApiLangProvider,
} from '#configuration/configuration';
import { pathOf } from '#navigation/routes';
import { secureAddress } from '#platform/address';
import { detour } from '#platform/detour';
import { isRefusal } from '#platform/http';
import { errorMonitoringServiceProvider } from '#services/monitoring';
import { type AsyncValue, asyncFamily } from '#state/async';
import { derivedFamily } from '#state/derived';
import { type Access, provider } from '#state/provider';
import { saleProvider } from '#stores/catalogue/sale';

/** A stored card by its alias, with its security code, or a new one by what the card page made of it. */
export interface CardReference {
  readonly token: string;
  readonly cvv?: string;
}

interface Charge extends CardReference {
  /** In euros. */
  readonly amount: number;
  readonly pspid: string;
  readonly saleId: number;
}

/** What a payment has led to: the bank's page has to be answered, or the payment is under way. */
export interface Begun {
  readonly paymentId?: string;
  readonly redirectUrl?: string;
}

/** The brand, as the payment service calls it. */
export const platformProvider = provider((ref) =>
  ref.watch(flavorProvider) === Flavor.briselLive ? 'brisel' : 'corvalet',
);

/** What the bank wants to know of the buyer's browser. */
function browser() {
  const { colorDepth, height, width } = window.screen;
  return {
    browserData: BrowserData.build({
      colorDepth,
      javaEnabled: navigator.javaEnabled?.() ?? false,
      javaScriptEnabled: true,
      screenHeight: String(height),
      screenWidth: String(width),
    }),
    timezoneOffsetUtcMinutes: String(new Date().getTimezoneOffset()),
    locale: navigator.language,
  };
}

const headers = { Accept: '*/*' };

/** The payment service has answered, but with a no. */
class Declined extends Error {}

/** Nothing was taken, and nothing will be. */
export const isDeclined = (error: unknown) => error instanceof Declined || isRefusal(error);

async function begunBy(answer: Promise<{ data: Begun & { isSuccess: boolean } }>): Promise<Begun> {
  const { data } = await answer;
  // An empty text is none.
  const paymentId = data.paymentId || undefined;
  const redirectUrl = data.redirectUrl || undefined;
  if (data.isSuccess || paymentId || redirectUrl) return { paymentId, redirectUrl };
  throw new Declined('The payment service has refused the card');
}

/** Stores and charges cards. */
export class IngenicoService {
  constructor(
    private readonly api: PaymentApi,
    private readonly platform: 'brisel' | 'corvalet',
    /** Where the bank's page leads back to. */
    private readonly returnUrl: string,
  ) {}

  async registerCard({ token }: CardReference): Promise<Begun> {
    const { returnUrl } = this;
    const platform = AliasRequestPlatformEnum[this.platform];
    const body = AliasRequest.build({ hostedTokenizationId: token, ...browser(), platform, returnUrl });
    return begunBy(this.api.aliasPost({ body, headers }));
  }

  /** What a sale asks for before it admits a bidder. */
  async postDepositWithToken(charge: Charge): Promise<Begun> {
    return begunBy(this.api.depositPost({ body: this.request(charge), headers }));
  }

  /** What raises the limit of a bidder. */
  async postCoverageWithToken(charge: Charge): Promise<Begun> {
    return begunBy(this.api.coveragePost({ body: this.request(charge), headers }));
  }

  private request({ amount, cvv, pspid, saleId, token }: Charge) {
    const { returnUrl } = this;
    return PaymentRequest.build({
      ...(cvv === undefined ? { hostedTokenizationId: token } : { token, cvv }),
      amount: amount * 100,
      pspid,
      saleId,
      platform: PaymentRequestPlatformEnum[this.platform],
      returnUrl,
      ...browser(),
    });
  }
}

/** The way over the page on which the bank asks about a payment. */
export const bankProvider = provider((ref) => detour(ref.watch(configurationProvider).mainSiteUrl), {
  same: Object.is,
});

/** For one payment: its access token is still good. */
export async function paymentService(ref: Access): Promise<IngenicoService> {
  const api = await ref.read(authenticatedApisProvider).paymentApi;
  return new IngenicoService(
    api,
    ref.read(platformProvider),
    ref.read(bankProvider).returnOrigin + pathOf('PaymentReturnPage'),
  );
}

const pspidProvider = derivedFamily((ref, saleId: number | undefined): AsyncValue<string | undefined> => {
  if (saleId === undefined) {
    const value = ref.watch(configurationProvider).merchantId || undefined;
    return { kind: 'data', value, isLoading: false };
  }
  const sale = ref.watch(saleProvider(saleId));
  if (!('value' in sale)) return sale as AsyncValue<never>;
  // An answer without the sale says nothing about its payments.
  if (!sale.value) return { kind: 'error', error: new Error(`No sale ${saleId}`), isLoading: sale.isLoading };
  // The sale at hand is good enough, whatever has become of a later load.
  const value = sale.value.paymentSettings?.wordlinePspid || undefined;
  return { kind: 'data', value, isLoading: false };
});

/** By what identifier a sale takes payments, if it does; without a sale it is the house's own. */
export const ingenicoPspidProvider = (saleId: number | undefined) => {
  const pspid = pspidProvider(saleId);
  // Loaded anew with its sale.
  return saleId === undefined ? pspid : { ...pspid, source: saleProvider(saleId).source };
};

/** The same for one payment. A sale that has failed to load is asked for once more. */
export function merchantFor(ref: Access, saleId: number | undefined) {
  const pspid = ingenicoPspidProvider(saleId);
  if (ref.read(pspid).kind === 'error') ref.invalidate(pspid);
  return ref.read(pspid.future);
}

interface CardUse {
  /** The card is stored, which the house can do where the sale takes no payments. */
  readonly isStored: boolean;
  readonly saleId: number | undefined;
}

/** Where a new card can be typed in, once. */
export const hostedTokenizationProvider = asyncFamily(async (ref, { isStored, saleId }: CardUse) => {
  const pspid =
    (await merchantFor(ref, saleId)) ?? (isStored ? await merchantFor(ref, undefined) : undefined);
  if (pspid === undefined) throw new Error('Nobody takes payments for this sale');
  const api = await ref.read(authenticatedApisProvider).paymentApi;
  const locale = ref.read(shortApiLangProvider);
  const { data } = await api.tokenizeGet({ pspid, platform: ref.read(platformProvider), locale });
  if (!secureAddress(data.hostedTokenizationUrl)) {
    const error = new Error('The card page has no safe address');
    void ref.read(errorMonitoringServiceProvider).captureException(error);
    throw error;
  }
  return data.hostedTokenizationUrl;
});
