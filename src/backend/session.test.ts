/*
 * Drives signing in, renewal and signing out through the providers, with a local HTTP server as
 * the back end and a map as the secure storage. `says` maps the end of a path to an answer and
 * `seen` records the requests; both are reset before each test. `app` builds a new container each
 * time, so no session passes from one test to the next. The tests then compare what the providers
 * tell with the headers and the number of requests that reached the server.
 */
import { createHash } from 'node:crypto';
import { createServer, type IncomingHttpHeaders } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { Configuration, configurationSlot } from '#configuration/configuration';
import { settingsFrom } from '#configuration/settings';
import type { SecureStorage } from '#platform/secure-storage';
import { ErrorMonitoringService, errorMonitoringServiceProvider } from '#services/monitoring';
import { Container, override } from '#state/provider';
import { unauthenticatedLotApiProvider } from './anonymous-repository';
import { authServiceProvider, secureStorageProvider } from './auth-service';
import { authenticatedApisProvider } from './authenticated-repository';
import { Bid } from './online_api/bid';
import {
  authProvider,
  authUserIdProvider,
  hashedIdProvider,
  isAuthenticatedProvider,
  isProfessionalUserProvider,
  isVerifiedUserProvider,
  sessionRestoredProvider,
  userDetailsProvider,
  userEmailProvider,
} from './session';

/**
 * Three parts joined by dots, with the claims as base64url JSON in the middle; the outer two are
 * mere filler. `mark` keeps two tokens of the same user apart, such as "first" and "renewed".
 */
const token = (user: number, mark: string) => {
  const claims = { sub: user, email: `${user}@b.c`, method: 'email', exp: Date.now() / 1000 + 1e6, mark };
  return `h.${Buffer.from(JSON.stringify(claims)).toString('base64url')}.s`;
};
/**
 * `exp` is in whole seconds since the epoch, one hour ahead by default. It is separate from the
 * `exp` claim inside the token, which lies much further off.
 */
const accessToken = (user: number, mark: string, left = 3600) => ({
  exp: Math.floor(Date.now() / 1000) + left,
  val: token(user, mark),
});

/** What the house says to the end of a path, or the status of its refusal; nothing at all to the others. */
let says: Record<string, () => unknown>;
let seen: { path: string; headers: IncomingHttpHeaders }[];
const server = createServer((request, response) => {
  // Drops the first two segments: "/x/y/lot/3" splits into "", "x", "y", "lot", "3" and leaves
  // "lot/3". A query stays attached, which the key with "?lang=fr" relies on.
  const path = request.url!.split('/').slice(3).join('/');
  seen.push({ path, headers: request.headers });
  // The first matching key wins. The request is recorded before its answer is worked out, so an
  // answer can look at its own request as the last entry of `seen`.
  const answer = Object.entries(says).find(([end]) => path.endsWith(end))?.[1]();
  // Leaves the request open without a reply, as a network that stays silent would.
  if (answer === undefined) return;
  const status = typeof answer === 'number' ? answer : 200;
  response.writeHead(status, { 'Content-Type': 'application/json' }).end(JSON.stringify(answer));
});
let settings: ReturnType<typeof settingsFrom>;

beforeAll(async () => {
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  const origin = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
  settings = settingsFrom({
    VITE_API_ORIGIN: origin,
    VITE_BIDDING_ORIGIN: origin,
    VITE_AUTHORIZATION_API_KEY: 'key',
  });
});
afterAll(() => {
  // Requests that were never answered are still open here and would keep the server from closing.
  server.closeAllConnections();
  server.close();
});
beforeEach(() => {
  seen = [];
  says = {
    'sign-in': () => ({ accessToken: accessToken(7, 'first'), refreshToken: { val: token(7, 'refresh') } }),
    refresh: () => ({ accessToken: accessToken(7, 'renewed') }),
    'dozVesko/users': () => ({ id: 7, email: '7@b.c', idCheckStatus: 'VALID' }),
    bid: () => ({}),
    'lot/3?lang=fr': () => ({}),
  };
});

/**
 * `stored` stands for the refresh token left by an earlier run; without it the storage starts
 * empty. `named` is a spy on the real monitoring service and shows which user it was told about.
 */
function app(stored?: string) {
  const kept = new Map(stored === undefined ? [] : [['refreshToken', stored]]);
  const storage: SecureStorage = {
    read: async (key) => kept.get(key),
    write: async (key, value) => void kept.set(key, value),
    delete: async (key) => void kept.delete(key),
  };
  const monitoring = new ErrorMonitoringService();
  const named = vi.spyOn(monitoring, 'setUserInfoScope');
  const container = new Container([
    override(configurationSlot, () => Configuration.briselLive('1', '1', settings)),
    override(secureStorageProvider, () => storage),
    override(errorMonitoringServiceProvider, () => monitoring),
  ]);
  return { container, named };
}
const pathsOf = (end: string) => seen.filter(({ path }) => path.endsWith(end));

test('a stored session is known before the network answers', async () => {
  // With no answers at all, whatever is known below must come from the storage.
  says = {};
  const { container, named } = app(token(7, 'refresh'));
  await container.read(sessionRestoredProvider.future);
  // No renewal was answered, so there is no access token yet; the user's id and email come from
  // the claims of the stored refresh token.
  expect(container.read(authProvider)).toMatchObject({ kind: 'authenticated', idToken: undefined });
  expect(container.read(authUserIdProvider)).toBe(7);
  expect(container.read(userEmailProvider)).toBe('7@b.c');
  // The hash is taken over the id as decimal text and given in lower-case hex.
  expect(container.read(hashedIdProvider)).toBe(createHash('sha256').update('7').digest('hex'));
  expect(named).not.toHaveBeenCalled();
});

test('the identity follows signing in, a renewal, another user and signing out', async () => {
  const { container, named } = app();
  const repositories: unknown[] = [];
  container.listen(authenticatedApisProvider, (repository) => repositories.push(repository));
  container.listen(userDetailsProvider, () => {});
  container.listen(isVerifiedUserProvider, () => {});
  await container.read(sessionRestoredProvider.future);
  expect(container.read(isAuthenticatedProvider)).toBe(false);
  expect(container.read(hashedIdProvider)).toBeUndefined();

  const notifier = container.read(authProvider.notifier);
  await notifier.signIn('7@b.c', 'secret');
  // The details come from a request of their own and may arrive after `signIn` has returned, so
  // the status is polled.
  await expect.poll(() => container.read(isVerifiedUserProvider)).toBe(true);
  expect(container.read(isProfessionalUserProvider)).toBe(false);
  expect(named).toHaveBeenLastCalledWith('7', '7@b.c');
  expect(repositories).toHaveLength(1);

  const before = container.read(authProvider);
  await (await container.read(authServiceProvider.future)).refresh();
  // The state holds the access token and therefore changes with a renewal, while the two checks
  // below show that neither the repositories are rebuilt nor the details fetched again.
  expect(container.read(authProvider)).not.toEqual(before);
  expect(repositories).toHaveLength(1);
  expect(pathsOf('dozVesko/users')).toHaveLength(1);

  // The server ignores the address that is typed in: the next user is whoever these tokens name.
  says['sign-in'] = () => ({
    accessToken: accessToken(8, 'first'),
    refreshToken: { val: token(8, 'refresh') },
  });
  await notifier.signIn('8@b.c', 'secret');
  await expect.poll(() => pathsOf('dozVesko/users')).toHaveLength(2);
  // The details still answer with id 7, so this 8 can only come from the token.
  expect(container.read(authUserIdProvider)).toBe(8);

  await notifier.signOut();
  expect(container.read(isAuthenticatedProvider)).toBe(false);
  // Two more than after the renewal, from the change to user 8 and from signing out.
  expect(repositories).toHaveLength(3);
  expect(named).toHaveBeenLastCalledWith(undefined, undefined);
  // Signed out, the details resolve to nothing and do not reject.
  expect(await container.read(userDetailsProvider.future)).toBeUndefined();
  expect(container.read(isVerifiedUserProvider)).toBe(false);
});

test('each back end gets the token that is good now, and only its own keys', async () => {
  const { container } = app();
  // Taken before anybody signs in and used to the end, which shows that the token is looked up for
  // each request and not fixed when the object is made.
  const apis = container.read(authenticatedApisProvider);
  const service = await container.read(authServiceProvider.future);
  // Token, API key and user agent of the newest request; a header that was not sent gives
  // undefined.
  const last = () => {
    const { headers } = seen.at(-1)!;
    return [
      headers.authorization?.replace('Bearer ', ''),
      headers['authorization-api'],
      headers['user-agent'],
    ];
  };
  const agent = expect.stringMatching(/^VantorelApp\//);

  await (await apis.userApi).getUserInfos();
  expect(last()).toEqual([undefined, 'key', agent]);
  await service.signIn('7@b.c', 'secret');
  const first = (await service.tokens)?.id?.val;
  await (await apis.userApi).getUserInfos();
  expect(last()).toEqual([first, 'key', agent]);
  await service.refresh();
  const renewed = (await service.tokens)?.id?.val;
  expect(renewed).not.toBe(first);
  await (await apis.onlineBidsApi).bidPost({ body: Bid.build({ amount: 10, lotId: 3 }) });
  // The bidding back end gets the token but not the API key.
  expect(last()).toEqual([renewed, undefined, agent]);

  const anybody = await container.read(unauthenticatedLotApiProvider.future);
  await anybody.dozVeskoLotIdGet({ id: 3, lang: 'fr' });
  // Somebody is signed in at this point, yet the anonymous API sends no token.
  expect(last()).toEqual([undefined, 'key', agent]);
  await service.signOut();
  await (await apis.userApi).getUserInfos();
  expect(last()).toEqual([undefined, 'key', agent]);
});

test('a token that is refused before its time is renewed, once for all who sent it, and they send again', async () => {
  const { container } = app();
  const apis = container.read(authenticatedApisProvider);
  const service = await container.read(authServiceProvider.future);
  await service.signIn('7@b.c', 'secret');
  const first = (await service.tokens)!.id!.val;
  const users = says['dozVesko/users']!;
  // Refuses only the first token, so a request repeated with the renewed one succeeds.
  says['dozVesko/users'] = () => (seen.at(-1)!.headers.authorization === `Bearer ${first}` ? 401 : users());
  const read = async () => (await apis.userApi).getUserInfos();
  // Both go out with the first token and are refused, but share one renewal. With their repeats
  // that makes four requests for the details.
  await Promise.all([read(), read()]);
  expect(seen.at(-1)!.headers.authorization).toBe(`Bearer ${(await service.tokens)!.id!.val}`);
  expect(pathsOf('refresh')).toHaveLength(1);

  says['dozVesko/users'] = () => 401;
  await expect(read()).rejects.toThrow();
  // A refused request is repeated once and then fails: the four from above, this attempt and its
  // repeat make six.
  expect(pathsOf('dozVesko/users')).toHaveLength(6);

  // Another tab has signed somebody else in.
  says.refresh = () => ({ accessToken: accessToken(8, 'other') });
  await expect(read()).rejects.toThrow();
  // The renewed token now belongs to user 8, so the request of user 7 is not sent again under it:
  // six and one make seven.
  expect(pathsOf('dozVesko/users')).toHaveLength(7);
});
