/*
 * Runs the real `AuthService` and HTTP client against a local server that plays the authentication
 * service. A test sets `answer`, fills a store in memory, calls `start` and then checks three
 * traces: the requests in `seen`, the sessions in `published` and what the store has kept. The
 * service begins to restore as soon as it is constructed, so the store must be filled before
 * `start`. `seen` and `answer` are shared by all tests, which therefore can't run at the same
 * time.
 */
import { createServer, type IncomingHttpHeaders } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import type { HttpFailure } from '#platform/http';
import type { SecureStorage } from '#platform/secure-storage';
import { ErrorMonitoringService } from '#services/monitoring';
import { gate } from '../../tests/gate';
import {
  DefaultInternalServerErrorException,
  InvalidCaptchaException,
  PasswordMismatchException,
  UserNotFoundException,
} from './auth_api/exceptions';
import { AuthService, type Tokens } from './auth-service';
import { createHttpClientCustomTimeout } from './http-client';
import { ReplayStream } from './replay-stream';

interface Seen {
  path: string;
  headers: IncomingHttpHeaders;
  body: string;
}
interface Answer {
  status?: number;
  body?: unknown;
  type?: string;
}

let seen: Seen[] = [];
/** What the authentication service says; it can take its time. */
let answer: (request: Seen) => Answer | Promise<Answer>;
/**
 * The request is recorded before `answer` is awaited, so a test can see it arrive while its answer
 * is still held back. A string goes out as it is, which allows HTML; other values become JSON, and
 * undefined an empty body.
 */
const server = createServer(async (request, response) => {
  let body = '';
  for await (const chunk of request) body += chunk;
  const one = { path: request.url!, headers: request.headers, body };
  seen.push(one);
  const { status = 200, body: said, type = 'application/json' } = await answer(one);
  response.writeHead(status, { 'Content-Type': type });
  response.end(said === undefined ? '' : typeof said === 'string' ? said : JSON.stringify(said));
});
let baseUrl: string;

// Port 0 lets the system choose a free one, so the address is known only after listening.
beforeAll(async () => {
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  baseUrl = `http://127.0.0.1:${(server.address() as AddressInfo).port}/tyrn`;
});
// `close` alone waits for open requests, and one test leaves a request unanswered for good.
afterAll(() => {
  server.closeAllConnections();
  server.close();
});
// `answer` is not reset: a test that sends requests has to set its own.
beforeEach(() => {
  seen = [];
});
// Several tests replace `Date.now` or `setTimeout`; left in place, they would upset the next test.
afterEach(() => {
  vi.restoreAllMocks();
});

const seconds = () => Math.floor(Date.now() / 1000);
/**
 * Has the three parts of a JWT, but header and signature are dummies, as the service just decodes
 * the payload. `mark` tells apart two tokens of the same user and expiry.
 */
const token = (user: number, exp: number, mark = '') =>
  `h.${Buffer.from(JSON.stringify({ sub: user, email: 'a@b.c', method: 'email', exp, mark })).toString('base64url')}.s`;
/**
 * The expiry stands beside the token and inside it, from one reading of the clock, so the two
 * agree.
 */
const access = (user: number, left: number, mark = '') => {
  const exp = seconds() + left;
  return { exp, val: token(user, exp, mark) };
};
const refreshToken = (user: number) => token(user, seconds() + 1e6, 'refresh');
const session = (user: number, left = 3600) => ({
  accessToken: access(user, left),
  refreshToken: { val: refreshToken(user) },
});

/**
 * A write takes 5 ms while a delete acts at once. If the service did not queue them, a deletion
 * would overtake an earlier write.
 */
class Store implements SecureStorage {
  readonly kept = new Map<string, string>();
  async read(key: string) {
    return this.kept.get(key);
  }
  async write(key: string, value: string) {
    await new Promise((done) => setTimeout(done, 5));
    this.kept.set(key, value);
  }
  async delete(key: string) {
    this.kept.delete(key);
  }
}

/**
 * The listener is attached before the service exists, so `published` misses nothing from the first
 * restore on.
 */
function start(storage: SecureStorage = new Store()) {
  const published: Tokens[] = [];
  const stream = new ReplayStream<Tokens>();
  stream.listen((tokens) => published.push(tokens));
  const monitoring = new ErrorMonitoringService();
  const report = vi.spyOn(monitoring, 'captureException');
  const client = createHttpClientCustomTimeout({ baseUrl, userAgent: 'app', apiKey: 'key' });
  return { service: new AuthService({ client, storage, monitoring, stream }), published, report };
}

const storeWith = (stored: string) => {
  const store = new Store();
  store.kept.set('refreshToken', stored);
  return store;
};
const bearer = ({ headers }: Seen) => headers.authorization?.replace('Bearer ', '');
/**
 * The failure handler is the second argument of `then`, so it does not catch what `unreachable`
 * throws: an unexpected success still fails the test.
 */
const causeOf = (call: Promise<unknown>) =>
  call.then(
    () => expect.unreachable(),
    (failure: HttpFailure) => failure.cause,
  );

// Before the store is read there is no session, hence undefined. After that, two askers and
// `initialize` share one request and get the same object. Two sessions are published: the stored
// refresh token alone, then the one with the access token.
test('restores a session, then renews its access token once for all who ask', async () => {
  const stored = refreshToken(7);
  answer = () => ({ body: { accessToken: access(7, 3600) } });
  const { service, published } = start(storeWith(stored));
  expect(await service.tokens).toBeUndefined();
  await service.restored;
  expect(service.userClaims?.sub).toBe(7);
  const [one, other] = await Promise.all([service.tokens, service.tokens, service.initialize()]);
  expect(one).toBe(other);
  expect(one?.id?.val).toBeDefined();
  expect(seen.map(({ path }) => path)).toEqual(['/tyrn/refresh']);
  expect(bearer(seen[0]!)).toBe(stored);
  expect(published).toEqual([{ refresh: stored }, one]);
});

test.each([
  ['less than five minutes are left', 900, 600_000],
  ['it is five minutes old, where the clock is fast', -60, 299_000],
  ['less than five minutes are left, where a fast clock was set back', -2700, -3_000_000],
])('an access token is renewed once %s', async (_, left, used) => {
  // A whole number of seconds, so `seconds()` rounds nothing away and the limits are hit exactly.
  const began = 1_800_000_000_000;
  vi.spyOn(Date, 'now').mockReturnValue(began);
  answer = ({ path }) => ({
    body: path.endsWith('sign-in') ? session(7, left) : { accessToken: access(7, left) },
  });
  const { service } = start();
  await service.signIn('a@b.c', 'secret');
  // In the first row 900 s less 600 s leaves exactly 300 s, which is not yet below the reserve. In
  // the second the token has expired by this clock but is 299 s old, so it still counts as new. In
  // the third the clock went back 3000 s, and -2700 s becomes 300 s left.
  vi.mocked(Date.now).mockReturnValue(began + used);
  await service.tokens;
  expect(seen).toHaveLength(1);
  // One second more crosses the limit in all rows. The second request for tokens sends nothing,
  // because the new token has just come.
  vi.mocked(Date.now).mockReturnValue(began + used + 1000);
  await service.tokens;
  await service.tokens;
  expect(seen).toHaveLength(2);
});

test('a token that is still good serves whoever can’t wait for the new one', async () => {
  const own = session(7, 500);
  answer = ({ path }) => (path.endsWith('sign-in') ? { body: own } : new Promise<never>(() => {}));
  const { service } = start();
  await service.signIn('a@b.c', 'secret');
  const now = Date.now();
  // Of 500 s, 200 s are left: below the reserve, so a renewal starts, but above the 30 s that
  // suffice for use. The renewal never answers, so the old token is handed out after two seconds
  // of patience.
  vi.spyOn(Date, 'now').mockReturnValue(now + 300_000);
  // `Date.now` stands still here, so the wait is measured with `performance.now`.
  const asked = performance.now();
  expect((await service.tokens)?.id?.val).toBe(own.accessToken.val);
  expect(performance.now() - asked).toBeLessThan(5000);
});

// What signs out is a failure recognised as an `AuthException`, not the status: a 500 with a JSON
// body does, a 500 with HTML does not.
test.each([
  ['a refusal signs out', { status: 401, body: { messageCode: 'refresh.error.revoked.token' } }, true],
  ['a failing server signs out', { status: 500, body: {} }, true],
  ['a gateway in trouble does not', { status: 500, body: '<html>', type: 'text/html' }, false],
  ['a refusal without a known code does not', { status: 503, body: { messageCode: 'later' } }, false],
  ['an answer without a token does not', { body: {} }, false],
])('renewing: %s', async (_, said, signsOut) => {
  answer = () => said;
  const store = storeWith(refreshToken(7));
  const { service, published } = start(store);
  await service.initialize();
  // The first entry is the restored session; signing out adds an empty one.
  expect(published).toHaveLength(signsOut ? 2 : 1);
  expect(store.kept.size).toBe(signsOut ? 0 : 1);
  // Where the session was kept, this asks for a renewal again, and the same bad answer leaves it
  // whole once more.
  expect((await service.tokens)?.refresh === undefined).toBe(signsOut);
});

test.each([
  ['success', { body: { accessToken: access(1, 3600, 'late') } }],
  ['refusal', { status: 401, body: { messageCode: 'refresh.error.revoked.token' } }],
])('the late %s of a former renewal does not touch the next session', async (_, late) => {
  let release = (_: Answer) => {};
  // The renewal hangs until `release` is called, so user 2 can sign in while user 1's request is
  // under way.
  answer = ({ path }) =>
    path.endsWith('refresh') ? new Promise((resolve) => (release = resolve)) : { body: session(2) };
  const store = storeWith(refreshToken(1));
  const { service, published } = start(store);
  await service.restored;
  const renewal = service.refresh();
  // The request must have arrived first, or `release` would still be the empty function.
  await expect.poll(() => seen).toHaveLength(1);
  await service.signOut();
  await service.signIn('b@b.c', 'secret');
  release(late);
  await renewal;
  expect(service.userClaims?.sub).toBe(2);
  expect((await service.tokens)?.id?.val).toBe(published.at(-1)?.id?.val);
  // Restored, signed out, signed in: the late answer adds no fourth entry, as its refresh token is
  // no longer the current one.
  expect(published).toHaveLength(3);
  await expect.poll(() => store.kept.get('refreshToken')).toBe((published.at(-1) as Tokens).refresh);
});

test('signing out right after signing in leaves nothing stored', async () => {
  answer = () => ({ body: session(7) });
  const store = new Store();
  const write = vi.spyOn(store, 'write');
  const { service, published } = start(store);
  await service.signIn('a@b.c', 'secret');
  await service.signOut();
  // `signIn` does not wait for its write. Waiting for it here makes sure that a write landing
  // after the deletion would be noticed.
  await write.mock.results[0]!.value;
  expect(store.kept.size).toBe(0);
  expect(published.at(-1)).toEqual({});
  expect(await service.tokens).toBeUndefined();
});

test('the tabs of a browser share one session, and each ends only its own', async () => {
  answer = ({ body }) => ({ body: session(body.includes('b@b.c') ? 2 : 1) });
  const store = new Store();
  const tabs: (() => void)[] = [];
  // Both services get a wrapper of their own around one store, and `tell` plays the browser's
  // notice of a change made by another tab.
  const shared = (): SecureStorage => ({
    read: (key) => store.read(key),
    write: (key, value) => store.write(key, value),
    delete: (key) => store.delete(key),
    onForeignChange: (listener) => tabs.push(listener),
  });
  const [one, other] = [start(shared()).service, start(shared()).service];
  const tell = () => tabs.forEach((listener) => void listener());
  await one.signIn('a@b.c', 'secret');
  await expect.poll(() => store.kept.size).toBe(1);
  // The first tab is told as well, but finds its own token stored and does nothing. The other
  // takes over user 1 from the refresh token.
  tell();
  await expect.poll(() => other.userClaims?.sub).toBe(1);

  // A frozen tab hears nothing of the next user.
  await other.signIn('b@b.c', 'secret');
  await expect.poll(() => store.kept.get('refreshToken')).toBe(refreshToken(2));
  // The first tab still holds user 1, while user 2's token is stored. The two differ, so nothing
  // is deleted.
  await one.signOut();
  expect(store.kept.size).toBe(1);
  await other.signOut();
  expect(store.kept.size).toBe(0);
});

test('a user whom the app cannot name counts as signed out', async () => {
  // The expiry lies ahead, so the token passes that check and fails on the unknown `method`
  // instead.
  const unknown = `h.${btoa(JSON.stringify({ sub: 7, email: 'a@b.c', method: 'new', exp: seconds() + 60 }))}.s`;
  const store = storeWith(unknown);
  const { service, published } = start(store);
  await service.initialize();
  expect(await service.tokens).toBeUndefined();
  expect(published.at(-1)).toEqual({});
  // An empty session is published, but the token stays in the store.
  expect(store.kept.size).toBe(1);
});

test('an answer without both tokens is no sign-in and leaves the session whole', async () => {
  answer = () => ({ body: session(7) });
  const { service } = start();
  await service.signIn('a@b.c', 'secret');
  // No body, no refresh token, no access token: all are turned down before the running session is
  // touched, whether they answer a sign-in or a code.
  for (const body of [
    undefined,
    { accessToken: access(8, 60) },
    { refreshToken: { val: refreshToken(8) } },
  ]) {
    answer = () => ({ body });
    await expect(service.signIn('c@b.c', 'secret')).rejects.toMatchObject({ kind: 'unknown' });
    await expect(service.confirmSignUp('123456', 'c@b.c')).rejects.toMatchObject({ kind: 'unknown' });
  }
  expect(service.userClaims?.sub).toBe(7);
});

test('a new password goes out with a fresh access token', async () => {
  const fresh = access(7, 3600, 'fresh');
  // The first token has just 10 s left, and the mark shows which of the two is sent later.
  answer = ({ path }) => ({ body: path.endsWith('sign-in') ? session(7, 10) : { accessToken: fresh } });
  const { service } = start();
  await service.signIn('a@b.c', 'secret');
  await service.updatePassword('new ', ' old');
  // `slice(6)` cuts off '/tyrn/'. The refresh must come before the change of password, whose
  // request then carries the new token.
  expect(seen.map(({ path }) => path.slice(6))).toEqual(['sign-in', 'refresh', 'change-password']);
  expect(bearer(seen[2]!)).toBe(fresh.val);
  // The blanks around both passwords are gone from the body.
  expect(JSON.parse(seen[2]!.body)).toEqual({ newPassword: 'new', oldPassword: 'old' });
});

test('a storage that fails is reported and ends the session', async () => {
  const broken = new Store();
  // `delete` still works: the sign-out that follows a failed write ignores the failing read and
  // deletes all the same.
  broken.read = broken.write = async () => {
    throw new Error('no storage');
  };
  answer = () => ({ body: session(7) });
  const { service, published, report } = start(broken);
  await service.initialize();
  await service.signIn('a@b.c', 'secret');
  // Empty after the failed read, then signed in, then empty again because the token could not be
  // written. That last step runs after `signIn` has returned, hence the poll.
  await expect.poll(() => published).toHaveLength(3);
  expect(published.at(-1)).toEqual({});
  expect(report).toHaveBeenCalledTimes(2);
});

test('a key store that is slow to answer makes a guest of nobody for good, and keeps nobody waiting', async () => {
  // Kept under its own name because the mock calls it; through `globalThis` it would call itself.
  // Just the wait of 5000 ms is cut to 20, other waits keep their length.
  const { setTimeout } = globalThis;
  vi.spyOn(globalThis, 'setTimeout').mockImplementation(((callback: () => void, wait = 0) =>
    setTimeout(callback, wait === 5000 ? 20 : wait)) as typeof setTimeout);
  const [stored, next] = [refreshToken(7), session(2)];
  // Answers by the token that was sent, so a renewal for user 7 can't be mistaken for one for user
  // 2.
  answer = (request) => {
    if (request.path.endsWith('sign-in')) return { body: next };
    return { body: { accessToken: bearer(request) === stored ? access(7, 3600) : next.accessToken } };
  };
  const startSlowly = async () => {
    const store = storeWith(stored);
    const unlocking = gate();
    // The first read alone hangs until `unlock`; later reads see the store itself.
    vi.spyOn(store, 'read').mockImplementationOnce(() => unlocking.opened.then(() => stored));
    const started = { ...start(store), store, unlock: unlocking.open };
    await started.service.restored;
    expect(await started.service.tokens).toBeUndefined();
    return started;
  };
  // The session starts late but whole: the read ends, the refresh token is held, and the renewal
  // that waited for it brings the access token.
  const own = await startSlowly();
  own.unlock();
  await expect.poll(() => own.published.at(-1)?.id).toBeDefined();
  expect(own.service.userClaims?.sub).toBe(7);

  // Whoever has signed in meanwhile stays that one.
  const other = await startSlowly();
  await other.service.signIn('b@b.c', 'secret');
  other.unlock();
  // The write was queued behind the hanging read, so it shows up after `unlock`.
  await expect.poll(() => other.store.kept.get('refreshToken')).toBe(next.refreshToken.val);
  expect(other.service.userClaims?.sub).toBe(2);

  // The gate stays shut, so the deletion can't run. `signOut` gives up waiting for it, yet the
  // session in memory has already ended.
  const leaving = await startSlowly();
  await leaving.service.signIn('b@b.c', 'secret');
  await leaving.service.signOut();
  expect(await leaving.service.tokens).toBeUndefined();
});

test('a stored token that has expired stays where it is', async () => {
  const store = storeWith(token(7, seconds() - 1));
  const { service, published } = start(store);
  await service.initialize();
  // Nothing was held before, so there is no change to publish and no token to renew with.
  expect(published).toEqual([]);
  expect(store.kept.size).toBe(1);
  expect(seen).toEqual([]);
});

test('refusals have types', async () => {
  const { service } = start();
  // Without a `type` the server falls back to JSON, as undefined triggers its default.
  const refusal = (status: number, body: unknown, type?: string) => {
    answer = () => ({ status, body, type });
    return causeOf(service.signIn('a@b.c', 'secret'));
  };
  const notFound = await refusal(400, { messageCode: 'user.error.not.found' });
  expect(notFound).toBeInstanceOf(UserNotFoundException);
  expect(String(notFound)).toBe('AuthException: User not found');
  // The code decides, not the status: a known one counts under 500 as it does under 400.
  expect(await refusal(500, { messageCode: 'password.error.mismatch' })).toBeInstanceOf(
    PasswordMismatchException,
  );
  expect(await refusal(400, { messageCode: 'captcha.error.expired' })).toEqual(
    new InvalidCaptchaException('Captcha expired'),
  );
  // Codes are case-sensitive: with a capital letter this one is unknown, and the 500 falls back to
  // the general exception.
  expect(await refusal(500, { messageCode: 'User.error.not.found' })).toBeInstanceOf(
    DefaultInternalServerErrorException,
  );
  // An HTML answer yields no `AuthException`, which is why a gateway's error page does not end a
  // session.
  expect(await refusal(500, '<html>', 'text/html')).toBeInstanceOf(TypeError);
  expect(await refusal(400, {})).toBeUndefined();
});

test('the question for a captcha never fails', async () => {
  const { service, report } = start();
  answer = () => ({ body: { required: true } });
  expect(await service.requiresCaptchaOnSignUp()).toBe(true);
  // A failure reads as "no captcha needed" and is reported once; the successful call before it
  // reported nothing.
  answer = () => ({ status: 400, body: {} });
  expect(await service.requiresCaptchaOnSignUp()).toBe(false);
  expect(report).toHaveBeenCalledTimes(1);
});
