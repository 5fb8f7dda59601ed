import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { drafts } from '#platform/drafts';
import { isPassing } from '#platform/http';
import { type ErrorMonitoringService, errorMonitoringServiceProvider } from '#services/monitoring';
import { asyncProvider } from '#state/async';
import { BaseNotifier, notifierProvider } from '#state/notifier';
import { provider, type Ref } from '#state/provider';
import { loadOnceSettled, RecentChanges } from '#state/recent-changes';
import type { DozUser } from './api/user';
import {
  type AuthService,
  authServiceProvider,
  type SignUpValues,
  type Tokens,
  tokenStreamControllerProvider,
} from './auth-service';
import { authenticatedApisProvider } from './authenticated-repository';
import type { ReplayStream } from './replay-stream';
import { UserClaims } from './user-claims';

export type AuthState =
  | { readonly kind: 'unauthenticated' }
  /** The access token can still be missing, for instance right after the start. */
  | { readonly kind: 'authenticated'; readonly idToken?: string; readonly refreshToken: string };

interface Services {
  service: Promise<AuthService>;
  stream: ReplayStream<Tokens>;
  monitoring: ErrorMonitoringService;
  /** Makes everything that was read for the former user be read anew. */
  refreshApiProvider(): void;
}

/** Who is signed in, as the token service tells it. */
export class AuthNotifier extends BaseNotifier<AuthState> {
  /** Absent until the token service has started. */
  private ready: AuthService | undefined;
  private stopListening = () => {};

  constructor(private readonly services: Services) {
    super({ kind: 'unauthenticated' });
    services.service.then(
      (service) => this.initialize(service),
      () => {},
    );
  }

  private initialize(service: AuthService) {
    if (!this.mounted) return;
    this.ready = service;
    this.stopListening = this.services.stream.listen((tokens) => this.onNewTokens(tokens));
  }

  override dispose() {
    this.stopListening();
    super.dispose();
  }

  async signIn(email: string, password: string): Promise<void> {
    await (await this.services.service).signIn(email, password);
  }

  async signUp(values: SignUpValues): Promise<void> {
    await (await this.services.service).signUp(values);
  }

  async confirmSignUp(code: string, email: string): Promise<void> {
    await (await this.services.service).confirmSignUp(code, email);
  }

  async resetPassword(email: string): Promise<void> {
    await (await this.services.service).resetPassword(email);
  }

  async confirmPassword(email: string, code: string, password: string): Promise<void> {
    await (await this.services.service).confirmPassword(email, code, password);
  }

  async signOut(): Promise<void> {
    await (await this.services.service).signOut();
  }

  userClaimsFromToken(): UserClaims | undefined {
    return this.ready?.userClaims;
  }

  onNewTokens({ id, refresh }: Tokens) {
    if (refresh === undefined) {
      if (this.state.kind === 'authenticated') this.forgetUser();
      return;
    }
    if (id) this.configureMonitoringServiceUser();
    this.setToken(id?.val, refresh);
  }

  /** However the session ended: by the user, in another tab, or by the house. */
  private forgetUser() {
    drafts.clear();
    this.services.monitoring.setUserInfoScope(undefined, undefined);
    // Before the reload: else it would still ask for the user's own.
    this.state = { kind: 'unauthenticated' };
    this.services.refreshApiProvider();
  }

  setToken(idToken: string | undefined, refreshToken: string) {
    const { state } = this;
    const former = state.kind === 'authenticated' ? userOf(state) : undefined;
    const user = userOf({ idToken, refreshToken });
    if (former !== user) this.services.refreshApiProvider();
    if (former !== undefined && former !== user) drafts.clear();
    this.state = { kind: 'authenticated', idToken, refreshToken };
  }

  configureMonitoringServiceUser() {
    const claims = this.userClaimsFromToken();
    this.services.monitoring.setUserInfoScope(claims && String(claims.sub), claims?.email);
  }
}

function userOf({ idToken, refreshToken }: { idToken?: string; refreshToken: string }): number {
  return UserClaims.fromToken(idToken ?? refreshToken).sub;
}

export const authProvider = notifierProvider(
  (ref) =>
    new AuthNotifier({
      service: ref.watch(authServiceProvider.future),
      stream: ref.watch(tokenStreamControllerProvider),
      monitoring: ref.watch(errorMonitoringServiceProvider),
      refreshApiProvider: () => ref.invalidate(authenticatedApisProvider),
    }),
  { keepAlive: true },
);

/** Settles once it is known whether a session was stored. The network is not waited for. */
export const sessionRestoredProvider = asyncProvider(
  async (ref) => {
    const service = await ref.watch(authServiceProvider.future);
    await service.restored;
    ref.read(authProvider);
    // The restored tokens reach the state in a step of their own.
    await new Promise((next) => setTimeout(next));
  },
  { keepAlive: true },
);

export const isAuthenticatedProvider = provider(
  (ref) => ref.watch(authProvider, ({ kind }) => kind === 'authenticated'),
  { keepAlive: true },
);

export const userClaimsProvider = provider(
  (ref) => {
    const isSignedIn = ref.watch(authProvider).kind === 'authenticated';
    return isSignedIn ? ref.watch(authProvider.notifier).userClaimsFromToken() : undefined;
  },
  { keepAlive: true },
);

export const authUserIdProvider = provider((ref) => ref.watch(userClaimsProvider)?.sub, { keepAlive: true });

/** For what somebody has typed: it is built anew when they have signed out, or somebody else takes over. */
export function forgottenWithUser(ref: Ref) {
  ref.listen(authUserIdProvider, (_, former) => {
    if (former !== undefined) ref.invalidateSelf();
  });
}

/** A record for each user: what one has changed isn't laid over what the house tells of the next. */
export const recentChangesOfUser = <T>() =>
  provider(
    (ref) => {
      ref.watch(authUserIdProvider);
      return new RecentChanges<T>();
    },
    { keepAlive: true, same: Object.is },
  );

/** How the back ends name the user to other bidders. */
export const hashedIdProvider = provider(
  (ref) => {
    const id = ref.watch(authUserIdProvider);
    return id === undefined ? undefined : bytesToHex(sha256(utf8ToBytes(String(id))));
  },
  { keepAlive: true },
);

export const userEmailProvider = provider((ref) => ref.watch(userClaimsProvider)?.email);

/** What the house has just taken of the user's record. */
export const recentUserChangesProvider = recentChangesOfUser<DozUser>();

/** The user's record. Whoever changes it on the back end invalidates this. */
export const userDetailsProvider = asyncProvider(
  async (ref) => {
    const isSignedIn = ref.watch(isAuthenticatedProvider);
    const apis = ref.watch(authenticatedApisProvider);
    if (!isSignedIn) return undefined;
    const recent = ref.read(recentUserChangesProvider);
    const askedAt = Date.now();
    const { data } = await (await apis.userApi).getUserInfos();
    // The house draws conclusions: a company's number brings its documents.
    loadOnceSettled(ref, askedAt, recent.settledAt);
    return data && recent.over(data, askedAt);
  },
  { keepAlive: true, owner: authUserIdProvider, retryAfter: isPassing },
);

const userFlag = (isSet: (user: DozUser) => boolean) =>
  provider(
    (ref) => {
      const details = ref.watch(userDetailsProvider);
      return details.kind === 'data' && details.value !== undefined && isSet(details.value);
    },
    { keepAlive: true },
  );

export const isVerifiedUserProvider = userFlag(({ idCheckStatus }) => idCheckStatus?.name === 'VALID');

export const isProfessionalUserProvider = userFlag(({ professional }) => professional === true);
