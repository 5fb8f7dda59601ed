import { configurationProvider, userAgentProvider } from '#configuration/configuration';
import { type HttpClient, HttpFailure, type HttpResponse } from '#platform/http';
import { type SecureStorage, secureStorage } from '#platform/secure-storage';
import { timeSince, wait } from '#platform/timer';
import { type ErrorMonitoringService, errorMonitoringServiceProvider } from '#services/monitoring';
import { asyncProvider } from '#state/async';
import { provider } from '#state/provider';
import { passwordIn } from '#state/typed-password';
import { AuthTyrnApi } from './auth_api/auth-tyrn-api';
import { AuthApiInterceptor, AuthException } from './auth_api/exceptions';
import {
  TyrnChangePasswordRequest,
  TyrnConfirmWithCodeRequest,
  TyrnForgotPasswordRequest,
  TyrnSignInRequest,
  TyrnSignUpRequest,
  TyrnSignUpRequestCaptchaTypeEnum,
} from './auth_api/request';
import type { Token, TyrnSignInResponse } from './auth_api/token';
import { createHttpClientCustomTimeout, updateAuthorizationHeaderForClient } from './http-client';
import { ReplayStream } from './replay-stream';
import { decodePayload, UserClaims } from './user-claims';

/** What a session holds; nothing at all when nobody is signed in. */
export interface Tokens {
  /** The access token. */
  readonly id?: Pick<Token, 'exp' | 'val'>;
  readonly refresh?: string;
}

const entry = 'refreshToken';
/**
 * An access token with less than this left is renewed before it is used, unless it is younger than this: where the
 * phone's clock is fast, each new one looks old.
 */
const reserve = 300_000;
/** One with more than this left serves whoever has waited `patience` for the new one: they may be bidding. */
const enough = 30_000;
const patience = 2000;
/** A phone's key store can take its time, or never answer: nobody waits longer for it. */
const storagePatience = 5000;

export interface SignUpValues {
  captchaToken?: string;
  email: string;
  password: string;
}

interface Services {
  client: HttpClient;
  storage: SecureStorage;
  monitoring: ErrorMonitoringService;
  stream: ReplayStream<Tokens>;
}

/** Keeps the user's session: restores it, renews its access token, and tells the stream of every change. */
export class AuthService {
  /**
   * Settles when the stored session has been read, or when that takes too long: it then begins when it comes after all.
   * The network is not waited for.
   */
  readonly restored: Promise<void>;
  private readonly initialized: Promise<void>;
  /** Each session is an object of its own, so that late answers can tell whether theirs still runs. */
  private current: Tokens = {};
  /** When the access token came; 0 without one. */
  private renewedAt = 0;
  private refreshing: { token: string; done: Promise<void> } | undefined;
  private stored: Promise<unknown> = Promise.resolve();
  private readonly api: AuthTyrnApi;

  constructor(private readonly services: Services) {
    services.client.interceptors.push(new AuthApiInterceptor());
    this.api = new AuthTyrnApi(services.client);
    const restoring = this.restore();
    this.restored = Promise.race([restoring, wait(storagePatience)]);
    services.storage.onForeignChange?.(() => void this.restore());
    this.initialized = restoring.then(() => this.refresh());
    this.initialized.catch(() => {});
  }

  /** Returns when the session is restored and its access token renewed. */
  initialize(): Promise<void> {
    return this.initialized;
  }

  /** The session with an access token that can be used now, if one can be had; absent without a session. */
  get tokens(): Promise<Tokens | undefined> {
    return this.usableTokens();
  }

  /** The user named by the tokens at hand. */
  get userClaims(): UserClaims | undefined {
    const token = this.current.id?.val ?? this.current.refresh;
    return token === undefined ? undefined : UserClaims.fromToken(token);
  }

  /** One renewal serves all who ask while it runs. */
  async refresh(): Promise<void> {
    const token = this.current.refresh;
    if (token === undefined) return;
    if (this.refreshing?.token === token) {
      await this.refreshing.done;
      return;
    }
    const request = this.requestAccessToken(token).finally(() => {
      if (this.refreshing?.token === token) this.refreshing = undefined;
    });
    this.refreshing = { token, done: request.catch(() => {}) };
    await request;
  }

  async signIn(email: string, password: string): Promise<void> {
    const body = TyrnSignInRequest.build({ email, password: passwordIn(password) });
    this.begin(await this.api.signInPost({ body }));
  }

  /** Makes the account; the code that then comes by e-mail signs the user in. */
  async signUp({ password, ...values }: SignUpValues): Promise<void> {
    const captchaType = TyrnSignUpRequestCaptchaTypeEnum.turnstile;
    const body = TyrnSignUpRequest.build({ ...values, captchaType, password: passwordIn(password) });
    await this.api.signUpPost({ body });
  }

  async confirmSignUp(code: string, email: string): Promise<void> {
    const body = TyrnConfirmWithCodeRequest.build({ code, email });
    this.begin(await this.api.confirmWithCodePost({ body }));
  }

  /** Has a code sent with which `confirmPassword` sets a new password. */
  async resetPassword(email: string): Promise<void> {
    await this.api.forgotPasswordPost({ body: TyrnForgotPasswordRequest.build({ email }) });
  }

  async confirmPassword(email: string, code: string, password: string): Promise<void> {
    await this.api.resetPasswordPost({ body: { email, code, password: passwordIn(password) } });
  }

  async updatePassword(newPassword: string, oldPassword: string): Promise<void> {
    // Nothing renews a token that is refused here.
    await this.refresh();
    const body = TyrnChangePasswordRequest.build({
      newPassword: passwordIn(newPassword),
      oldPassword: passwordIn(oldPassword),
    });
    await this.api.changePasswordPost({ body });
  }

  async requiresCaptchaOnSignUp(): Promise<boolean> {
    try {
      return (await this.api.requiresCaptchaGet()).data?.required_ ?? false;
    } catch (error) {
      this.report(error);
      return false;
    }
  }

  /** Only on this device: no request is sent. */
  async signOut(): Promise<void> {
    const { refresh } = this.current;
    this.hold({});
    await Promise.race([this.forget(refresh), wait(storagePatience)]);
  }

  /** Only one's own: another tab may have begun the next session. */
  private forget(token: string | undefined): Promise<void> {
    return this.store(async (storage) => {
      const stored = await storage.read(entry).catch(() => token);
      if (stored === token) await storage.delete(entry);
    });
  }

  /** One session serves all tabs of a browser: what is stored is theirs. */
  private async restore(): Promise<void> {
    const before = this.current;
    let token: string | undefined;
    try {
      token = await this.store((storage) => storage.read(entry));
      if (this.current !== before || token === before.refresh) return;
      const { exp } = token ? decodePayload(token) : { exp: 0 };
      if (typeof exp !== 'number') throw new Error('The stored token has no expiry');
      if (Date.now() <= exp * 1000) this.hold({ refresh: token });
      else if (before.refresh !== undefined) this.hold({});
    } catch (error) {
      this.report(error);
      if (this.current !== before) return;
      this.hold({});
      await this.forget(token).catch((failure) => this.report(failure));
    }
  }

  private async usableTokens(): Promise<Tokens | undefined> {
    const { id, refresh } = this.current;
    if (!id && refresh === undefined) return undefined;
    if (!id) await this.refresh();
    const left = (this.current.id?.exp ?? 0) * 1000 - Date.now();
    if (left < reserve && timeSince(this.renewedAt) >= reserve) {
      const renewed = this.refresh();
      await (left > enough ? Promise.race([renewed, wait(patience)]) : renewed);
    }
    return this.current;
  }

  /** What comes back when another session has begun, or none, is dropped. */
  private async requestAccessToken(token: string): Promise<void> {
    try {
      const { data } = await this.api.refreshGet({ headers: { Authorization: `Bearer ${token}` } });
      const id = data?.accessToken;
      if (id?.val && this.current.refresh === token) this.hold({ id, refresh: token });
    } catch (error) {
      if (!(error instanceof HttpFailure)) this.report(error);
      else if (error.cause instanceof AuthException && this.current.refresh === token) {
        await this.signOut();
        await this.restore();
      }
    }
  }

  private begin(response: HttpResponse<TyrnSignInResponse | undefined>) {
    const id = response.data?.accessToken;
    const refresh = response.data?.refreshToken?.val;
    if (!id?.val || !refresh) {
      const message = 'The answer holds no session.';
      throw new HttpFailure('unknown', { request: response.request, response, message });
    }
    UserClaims.fromToken(id.val);
    this.hold({ id, refresh });
    this.storeRefreshToken(refresh);
  }

  private hold(tokens: Tokens) {
    const token = tokens.id?.val ?? tokens.refresh;
    try {
      if (token !== undefined) UserClaims.fromToken(token);
    } catch (error) {
      // Nobody can act for a user whom the app can't name. The session stays stored: a newer release may know more.
      this.report(error);
      this.hold({});
      return;
    }
    this.current = tokens;
    this.renewedAt = tokens.id ? Date.now() : 0;
    updateAuthorizationHeaderForClient(this.services.client, tokens.id?.val);
    this.services.stream.add(tokens);
  }

  private async storeRefreshToken(token: string): Promise<void> {
    try {
      await this.store((storage) => storage.write(entry, token));
    } catch (error) {
      this.report(error);
      if (this.current.refresh === token) await this.signOut();
    }
  }

  /** One after the other, so that a sign-out's deletion never comes before the write of its sign-in. */
  private store<T>(operation: (storage: SecureStorage) => Promise<T>): Promise<T> {
    const result = this.stored.then(() => operation(this.services.storage));
    this.stored = result.catch(() => {});
    return result;
  }

  private report(error: unknown) {
    this.services.monitoring.captureException(error);
  }
}

export const secureStorageProvider = provider(secureStorage, { keepAlive: true });

export const tokenStreamControllerProvider = provider(() => new ReplayStream<Tokens>(), { keepAlive: true });

/** Ready before the stored session is restored. */
export const authServiceProvider = asyncProvider(
  async (ref) => {
    const storage = ref.watch(secureStorageProvider);
    const monitoring = ref.watch(errorMonitoringServiceProvider);
    const stream = ref.watch(tokenStreamControllerProvider);
    const { apiBaseUrl, authApiPath, authorizationApiKey } = ref.watch(configurationProvider);
    const client = createHttpClientCustomTimeout({
      baseUrl: apiBaseUrl + authApiPath,
      userAgent: await ref.watch(userAgentProvider.future),
      apiKey: authorizationApiKey,
    });
    return new AuthService({ client, storage, monitoring, stream });
  },
  { keepAlive: true },
);
