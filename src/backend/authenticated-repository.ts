/*
 * Hands out API objects whose HTTP clients carry the token of the signed-in user. Each getter goes
 * through api to checkClients, which waits for the clients and the authentication service, refuses
 * to go on if another user has signed in, and copies a changed token into the clients. The mend
 * hook of each client leads to renewToken, which deals with answers of 401 and relies on the same
 * check. Both ways share lastToken, while the user is settled once, at construction.
 */
import { type Configuration, configurationProvider, userAgentProvider } from '#configuration/configuration';
import type { HttpClient, HttpFailure } from '#platform/http';
import { provider } from '#state/provider';
import { AbsenteebidAppApi } from './api/absenteebid-app-api';
import { AlertApi } from './api/alert-api';
import { AlertAppApi } from './api/alert-app-api';
import { BidAppApi } from './api/bid-app-api';
import { FavoritesAppApi } from './api/favorites-app-api';
import { LotApi } from './api/lot-api';
import { LotAppApi } from './api/lot-app-api';
import { MiscApi } from './api/misc-api';
import { RegistrationAppApi } from './api/registration-app-api';
import { SaleApi } from './api/sale-api';
import { StreamAppApi } from './api/stream-app-api';
import { TransportQuoteApi } from './api/transport-quote-api';
import { TransporterApi } from './api/transporter-api';
import { UserApi } from './api/user-api';
import { UserAppApi } from './api/user-app-api';
import { InitApi } from './api_payment/init-api';
import { PaymentApi } from './api_payment/payment-api';
import { type AuthService, authServiceProvider } from './auth-service';
import { clientsOf, updateAuthorizationHeaderForClient } from './http-client';
import { OnlineBidsApi } from './online_api/online-bids-api';
import { UserClaims } from './user-claims';

type ApiClass<Api> = new (client: HttpClient) => Api;

type Clients = ReturnType<typeof clientsOf>;

/** The back ends as the signed-in user reaches them. Each API comes with a token that is still good. */
export class AuthenticatedApisRepository {
  /**
   * One promise for all getters, so the clients are built once and shared.
   */
  private readonly clients: Promise<Clients>;
  /** Absent when nobody was signed in yet. */
  private readonly userId: Promise<number | undefined>;
  /**
   * The token that the clients' headers carry now. It is undefined before a check has found a
   * token, and again after a check that finds none.
   */
  private lastToken: string | undefined;

  constructor(
    configuration: Configuration,
    userAgent: Promise<string>,
    private readonly authService: Promise<AuthService>,
  ) {
    this.clients = userAgent.then((text) => {
      const clients = clientsOf(configuration, text);
      // The hook is set before the promise gives the clients out, so no request can leave through
      // one that lacks it.
      for (const client of Object.values(clients)) client.mend = (failure) => this.renewToken(failure);
      return clients;
    });
    // Keeps a rejection from being reported as unhandled while nobody waits for the promise yet.
    // The field still holds the rejecting promise, so checkClients meets the error.
    this.clients.catch(() => {});
    // Read once and kept: a later sign-in does not change whom this repository belongs to.
    this.userId = authService.then(({ userClaims }) => userClaims?.sub);
    this.userId.catch(() => {});
  }

  /**
   * A token can end before its time: the house has revoked it, or the phone's clock is slow. What was refused for it
   * was not done, be it a bid, and goes out again with the next.
   */
  private async renewToken({ request, response }: HttpFailure): Promise<boolean> {
    // Gives the bare token of the refused request: "Bearer abc" becomes "abc". Another status
    // gives false and a request without the header gives undefined, and both stop at the next
    // line.
    const refused = response?.statusCode === 401 && request.headers.Authorization?.replace('Bearer ', '');
    if (!refused) return false;
    try {
      const service = await this.authService;
      // Refreshes only if the refused token is still the current one. When two requests went out
      // with t1 and the first refusal has already brought t2, the second finds t2 here and skips
      // the refresh.
      if (refused === (await service.tokens)?.id?.val) await service.refresh();
      // Has to follow the refresh, since it puts the new token into the headers and into
      // lastToken, which is read next. It throws if another user is there, and that ends as false.
      await this.checkClients();
      const { lastToken } = this;
      // With no token, or the same one as before, a repeat would only be refused again. The
      // comparison of users below still matters, because checkClients lets anyone pass if nobody
      // was signed in at construction.
      if (!lastToken || lastToken === refused) return false;
      // Nothing goes out in the name of whoever signed in meanwhile.
      return UserClaims.fromToken(lastToken).sub === UserClaims.fromToken(refused).sub;
    } catch {
      // A failed refresh, a change of user or an unreadable token all mean that the request is not
      // to be repeated.
      return false;
    }
  }

  private async checkClients(): Promise<Clients> {
    const [clients, userId, service] = await Promise.all([this.clients, this.userId, this.authService]);
    // Read after the waiting above, so that the check and the headers use the token of this
    // moment.
    const token = (await service.tokens)?.id?.val;
    // Whoever began something with this repository may have left, and somebody else signed in.
    const isTheirs = userId === undefined || !token || UserClaims.fromToken(token).sub === userId;
    if (!isTheirs) throw new Error('Somebody else has signed in');
    // Headers are touched only when the token changes. From t1 to t2 all clients get the new one;
    // after a sign-out the token is undefined and the header is removed. Nothing is awaited
    // between comparison and update, so two checks cannot mix here.
    if (token !== this.lastToken) {
      this.lastToken = token;
      for (const client of Object.values(clients)) updateAuthorizationHeaderForClient(client, token);
    }
    return clients;
  }

  /**
   * Runs the check on each access and makes a new API object, so fetch the API anew for each piece
   * of work instead of keeping it.
   */
  private async api<Api>(name: keyof Clients, Api: ApiClass<Api>): Promise<Api> {
    return new Api((await this.checkClients())[name]);
  }

  get userApi() {
    return this.api('main', UserAppApi);
  }

  /**
   * Uses the same client as userApi; only the class differs. The deprecated getters for lots and
   * alerts follow the same pattern.
   */
  get legacyUserApi() {
    return this.api('main', UserApi);
  }

  get lotApi() {
    return this.api('main', LotAppApi);
  }

  get deprecatedLotApi() {
    return this.api('main', LotApi);
  }

  get saleApi() {
    return this.api('main', SaleApi);
  }

  get bidsApi() {
    return this.api('main', BidAppApi);
  }

  get absenteeBidsApi() {
    return this.api('main', AbsenteebidAppApi);
  }

  get alertApi() {
    return this.api('main', AlertAppApi);
  }

  get deprecatedAlertApi() {
    return this.api('main', AlertApi);
  }

  get favoritesApi() {
    return this.api('main', FavoritesAppApi);
  }

  get registrationApi() {
    return this.api('main', RegistrationAppApi);
  }

  get streamApi() {
    return this.api('main', StreamAppApi);
  }

  get transporterApi() {
    return this.api('main', TransporterApi);
  }

  get transporterQuoteApi() {
    return this.api('main', TransportQuoteApi);
  }

  get miscApi() {
    return this.api('main', MiscApi);
  }

  /**
   * This client and the payment one get the user's token like the main one, but clientsOf gives
   * them no API key.
   */
  get onlineBidsApi() {
    return this.api('online', OnlineBidsApi);
  }

  get paymentApi() {
    return this.api('payment', PaymentApi);
  }

  get paymentInitApi() {
    return this.api('payment', InitApi);
  }
}

/**
 * The user agent and the service are passed as promises, so the repository exists at once and its
 * getters do the waiting.
 */
export const authenticatedApisProvider = provider(
  (ref) =>
    new AuthenticatedApisRepository(
      ref.watch(configurationProvider),
      ref.watch(userAgentProvider.future),
      ref.watch(authServiceProvider.future),
    ),
  { keepAlive: true },
);
