/*
 * Pins the method, address and body that the API clients produce, without any network. Each row
 * pairs an expected line with a call; the call runs into a client that notes the described request
 * and then throws, so the test first awaits that failure and afterwards reads the newest note. All
 * rows share this one client, so they have to run one after another.
 */
import { expect, test } from 'vitest';
import { HttpClient, type HttpRequest, type HttpRequestOptions } from '#platform/http';
import { AbsenteebidAppApi } from './api/absenteebid-app-api';
import { AlertAppApi } from './api/alert-app-api';
import { BidAppApi } from './api/bid-app-api';
import { FavoritesAppApi } from './api/favorites-app-api';
import { HotelApi } from './api/hotel-api';
import { LotAppApi } from './api/lot-app-api';
import { DeleteAutobidLiveRequest } from './api/order';
import { CreateRegistrationRequest } from './api/registration';
import { RegistrationAppApi } from './api/registration-app-api';
import { SaleApi } from './api/sale-api';
import { SaleAppApi } from './api/sale-app-api';
import { SearchApi } from './api/search-api';
import { StreamAppApi } from './api/stream-app-api';
import { TransporterApi } from './api/transporter-api';
import { UserAppApi } from './api/user-app-api';
import { PaymentApi } from './api_payment/payment-api';
import { OnlineBidsApi } from './online_api/online-bids-api';

/** Keeps what would be sent, and answers nothing. */
class Notebook extends HttpClient {
  /**
   * Grows over the whole run and is never emptied; the test looks only at the last entry.
   */
  sent: HttpRequest[] = [];

  /**
   * Replaces the sending itself, so no answer is ever decoded. Returning Promise<never> lets it
   * stand in for a request with whatever answer type a call expects.
   */
  override async request(options: HttpRequestOptions): Promise<never> {
    // Has to come before the throw. Otherwise the test would read the previous row's request, or
    // find none in the first row.
    this.sent.push(this.describe(options));
    throw new Error('Nobody there');
  }
}

/**
 * The base has no trailing slash, so cutting it out leaves a path that begins with one, as in
 * "/sale/9".
 */
const client = new Notebook({ baseUrl: 'https://house', connectTimeout: 0, receiveTimeout: 0 });
const lang = 'fr';
const lots = new LotAppApi(client);
const sales = new SaleAppApi(client);
const users = new UserAppApi(client);

/**
 * The order of the query is part of what is expected, and it is not the order of the arguments:
 * the first row passes policyId first, yet it comes out last. Left out arguments and empty lists
 * leave no trace, while an empty text is sent as "q=". A list repeats its name for each item. Some
 * values appear without being passed, such as limit=50 for similarLots. In a query a space becomes
 * "+" and "&" becomes "%26"; in a path "a/b" becomes "a%2Fb".
 */
const calls: [string, () => Promise<unknown>][] = [
  [
    'GET /dozVesko/recommended?lang=fr&userId=7&page=1&policyId=0',
    () => lots.dozVeskoRecommendedGet({ policyId: 0, page: 1, userId: 7, lang }),
  ],
  [
    'GET /dozVesko/recommended?lang=fr&page=2&policyId=1',
    () => lots.dozVeskoRecommendedGet({ lang, page: 2, policyId: 1 }),
  ],
  ['GET /dozVesko/lot/12/similar?lang=fr&limit=50', () => lots.similarLots({ id: 12, lang })],
  [
    'GET /dozVesko/lot/search?saleType=LIVE&saleType=ONLINE&lang=fr&q=&page=1&facet=true',
    () =>
      lots.dozVeskoLotSearchGet({ saleType: ['LIVE', 'ONLINE'], lang, q: '', page: 1, facet: true, cat: [] }),
  ],
  [
    'GET /dozVesko/lot/search?saleType=LIVE&triSearch=a&dateRange=1&auctioneer=2&minEstim=3&maxEstim=4&props=5&country=6&lang=fr&q=vase+%26+co&cat=7&cat=8&page=1&facet=false',
    () =>
      lots.dozVeskoLotSearchGet({
        ...{
          page: 1,
          facet: false,
          q: 'vase & co',
          lang,
          saleType: ['LIVE'],
          triSearch: 'a',
          dateRange: ['1'],
        },
        ...{ auctioneer: [2], maxEstim: 4, minEstim: 3, props: ['5'], country: [6], cat: [7, 8] },
      }),
  ],
  [
    'GET /dozVesko/sale/9/lots?triSearch=a&maxEstim=4&minEstim=3&lang=fr&cat=7&facet=false&page=1&props=5',
    () =>
      lots.dozVeskoSaleIdLotsGet({
        ...{ id: 9, lang, page: 1, facet: false, triSearch: 'a' },
        ...{ maxEstim: 4, minEstim: 3, cat: [7], props: ['5'] },
      }),
  ],
  [
    'GET /dozVesko/sale-cards?lang=fr&saleIds=12&saleIds=34',
    () => sales.getSaleCards({ lang, saleIds: [12, 34] }),
  ],
  [
    'GET /dozVesko/upcoming-sales?type=LIVE&lang=fr&page=1&facet=true&includePxdSales=false',
    () => sales.upcomingSales({ type: ['LIVE'], lang, cat: [], page: 1, facet: true }),
  ],
  ['GET /sale/9', () => new SaleApi(client).saleIdGet({ id: 9 })],
  ['GET /expo/9?lang=%22en%22', () => new HotelApi(client).expoIdGet({ id: 9 })],
  ['GET /expos?lang=fr&page=1', () => new HotelApi(client).exposGet({ lang, page: 1 })],
  ['GET /suggestion?query=a%2Bb&lang=fr', () => new SearchApi(client).suggestionGet({ query: 'a+b', lang })],
  [
    'GET /get-sale-transporters-info/9/3',
    () => new TransporterApi(client).getSaleTransportersInfoSaleIdCpIdGet({ saleId: 9, cpId: 3 }),
  ],
  [
    'GET /dozVesko/stream-details/9/7',
    () => new StreamAppApi(client).dozVeskoStreamDetailsIdPassIdGet({ id: 9, passId: 7 }),
  ],
  ['GET /dozVesko/users/pro/company/a%2Fb', () => users.proCompanySearchGetEnrichedInfo({ duns: 'a/b' })],
  [
    'GET /dozVesko/users/pro/company/search?countryCode=75&frSearch_zipCode=75009&frSearch_q=art',
    () => users.proCompanySearch({ countryCode: 75, frSearchQ: 'art', frSearchZipCode: '75009' }),
  ],
  ['GET /dozVesko/users/kyc/token?isEuropean=false', () => users.getSumsubToken()],
  ['POST /dozVesko/users/7/resend-sms-code', () => users.resendSmsCode({ id: 7 })],
  [
    'GET /dozVesko/mobile/alert/7?offset=0&requestCount=true',
    () => new AlertAppApi(client).getMobileAlerts({ id: 7, offset: 0, requestCount: true }),
  ],
  [
    'DELETE /dozVesko/favorites/12',
    () => new FavoritesAppApi(client).dozVeskoFavoritesLotIdDelete({ lotId: 12 }),
  ],
  ['GET /dozVesko/bidded-lots?lang=fr&type=future', () => new BidAppApi(client).getBiddedLots({ lang })],
  [
    'DELETE /dozVesko/autobid-live {"lotId":12}',
    () =>
      new AbsenteebidAppApi(client).dozVeskoAutobidLiveDelete({
        body: DeleteAutobidLiveRequest.build({ lotId: 12 }),
      }),
  ],
  [
    'POST /dozVesko/registrations/9 {}',
    () =>
      new RegistrationAppApi(client).createRegistration({ id: 9, body: CreateRegistrationRequest.build({}) }),
  ],
  [
    'GET /tokenize?pspid=p&platform=brisel&locale=fr',
    () => new PaymentApi(client).tokenizeGet({ locale: 'fr', pspid: 'p', platform: 'brisel' }),
  ],
  [
    'GET /status?paymentId=1&platform=brisel',
    () => new PaymentApi(client).statusGet({ platform: 'brisel', paymentId: '1' }),
  ],
  ['POST /autobids/12/delete', () => new OnlineBidsApi(client).autobidsLotIdDeletePost({ lotId: 12 })],
];

// The expected text is also the title, through %s, so a failing row names its own request.
test.each(calls)('%s', async (expected, call) => {
  // A call that fails earlier, with another message, stops here instead of being compared with an
  // old entry.
  await expect(call()).rejects.toThrow('Nobody there');
  // There is an entry by now, because the awaited failure is thrown only after the push.
  const { method, url, body } = client.sent.at(-1)!;
  // No body adds nothing, but an empty one still counts: the registration built from {} ends in "
  // {}".
  const text = body === undefined ? '' : ` ${JSON.stringify(body)}`;
  expect(method + url.replace('https://house', ' ') + text).toBe(expected);
});
