import { type Configuration, configurationProvider, userAgentProvider } from '#configuration/configuration';
import type { HttpClient } from '#platform/http';
import { provider } from '#state/provider';
import { LotAppApi } from './api/lot-app-api';
import { type AuthService, authServiceProvider } from './auth-service';
import { clientsOf, updateAuthorizationHeaderForClient } from './http-client';
import { UserClaims } from './user-claims';

type ApiClass<Api> = new (client: HttpClient) => Api;

type Clients = ReturnType<typeof clientsOf>;

/** The back ends as the signed-in user reaches them. Each API comes with a token that is still good. */
export class AuthenticatedApisRepository {
  private readonly clients: Promise<Clients>;
  /** Absent when nobody was signed in yet. */
  private readonly userId: Promise<number | undefined>;
  private lastToken: string | undefined;

  constructor(
    configuration: Configuration,
    userAgent: Promise<string>,
    private readonly authService: Promise<AuthService>,
  ) {
    this.clients = userAgent.then((text) => clientsOf(configuration, text));
    this.clients.catch(() => {});
    this.userId = authService.then(({ userClaims }) => userClaims?.sub);
    this.userId.catch(() => {});
  }

  private async checkClients(): Promise<Clients> {
    const [clients, userId, service] = await Promise.all([this.clients, this.userId, this.authService]);
    const token = (await service.tokens)?.id?.val;
    // Whoever began something with this repository may have left, and somebody else signed in.
    const isTheirs = userId === undefined || !token || UserClaims.fromToken(token).sub === userId;
    if (!isTheirs) throw new Error('Somebody else has signed in');
    if (token !== this.lastToken) {
      this.lastToken = token;
      for (const client of Object.values(clients)) updateAuthorizationHeaderForClient(client, token);
    }
    return clients;
  }

  /** An API comes with its models. Only that of the first screen is there from the start. */
  private async api<Api>(name: keyof Clients, load: () => Promise<ApiClass<Api>>): Promise<Api> {
    const [clients, Api] = await Promise.all([this.checkClients(), load()]);
    return new Api(clients[name]);
  }

  get userApi() {
    return this.api('main', async () => (await import('./api/user-app-api')).UserAppApi);
  }

  get legacyUserApi() {
    return this.api('main', async () => (await import('./api/user-api')).UserApi);
  }

  get lotApi() {
    return this.api('main', async () => LotAppApi);
  }

  get deprecatedLotApi() {
    return this.api('main', async () => (await import('./api/lot-api')).LotApi);
  }

  get saleApi() {
    return this.api('main', async () => (await import('./api/sale-api')).SaleApi);
  }

  get bidsApi() {
    return this.api('main', async () => (await import('./api/bid-app-api')).BidAppApi);
  }

  get absenteeBidsApi() {
    return this.api('main', async () => (await import('./api/absenteebid-app-api')).AbsenteebidAppApi);
  }

  get alertApi() {
    return this.api('main', async () => (await import('./api/alert-app-api')).AlertAppApi);
  }

  get deprecatedAlertApi() {
    return this.api('main', async () => (await import('./api/alert-api')).AlertApi);
  }

  get favoritesApi() {
    return this.api('main', async () => (await import('./api/favorites-app-api')).FavoritesAppApi);
  }

  get registrationApi() {
    return this.api('main', async () => (await import('./api/registration-app-api')).RegistrationAppApi);
  }

  get streamApi() {
    return this.api('main', async () => (await import('./api/stream-app-api')).StreamAppApi);
  }

  get transporterApi() {
    return this.api('main', async () => (await import('./api/transporter-api')).TransporterApi);
  }

  get transporterQuoteApi() {
    return this.api('main', async () => (await import('./api/transport-quote-api')).TransportQuoteApi);
  }

  get miscApi() {
    return this.api('main', async () => (await import('./api/misc-api')).MiscApi);
  }

  get onlineBidsApi() {
    return this.api('online', async () => (await import('./online_api/online-bids-api')).OnlineBidsApi);
  }

  get paymentApi() {
    return this.api('payment', async () => (await import('./api_payment/payment-api')).PaymentApi);
  }

  get paymentInitApi() {
    return this.api('payment', async () => (await import('./api_payment/init-api')).InitApi);
  }
}

export const authenticatedApisProvider = provider(
  (ref) =>
    new AuthenticatedApisRepository(
      ref.watch(configurationProvider),
      ref.watch(userAgentProvider.future),
      ref.watch(authServiceProvider.future),
    ),
  { keepAlive: true },
);
