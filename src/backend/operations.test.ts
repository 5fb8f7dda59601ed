/*
 * Checks the classes that `apisOf` makes from a table by calling them against a local HTTP server.
 * A test sets the reply with `ok`, calls a method, then compares the result with the request
 * recorded in `seen`. One table is built twice, as `Lenient` and `Strict`, to show how the back
 * end's settings change the outcome. The tests share `answer` and `seen`, so they must run one
 * after another.
 */
import { createServer, type IncomingMessage } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { HttpClient, HttpFailure } from '#platform/http';
import { model, required } from '#values/model';
import { integer, json, text } from '#values/type';
import { severeRecords } from '../../tests/severe';
import { apisOf, call, callerHeaders } from './operations';

/**
 * Never emptied, so tests look at the last entry or compare lengths.
 */
const seen: { request: IncomingMessage; body: string }[] = [];
let answer: { status: number; type: string; body: string };
const server = createServer(async (request, response) => {
  let body = '';
  // Reads the body to its end before recording, so an entry in `seen` is complete.
  for await (const chunk of request) body += chunk;
  seen.push({ request, body });
  response.writeHead(answer.status, { 'Content-Type': answer.type }).end(answer.body);
});
let client: HttpClient;

beforeAll(async () => {
  // Port 0 lets the system choose a free port, which is read back below.
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  const baseUrl = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
  client = new HttpClient({ baseUrl, connectTimeout: 1000, receiveTimeout: 1000 });
});
afterAll(() => {
  // Connections the client keeps alive would otherwise hold up `close`.
  server.closeAllConnections();
  server.close();
});

const Wish = model('Wish', { id: required(integer), note: text });
const table = {
  read: call('GET /wishes/{owner}', { owner: text }, Wish),
  write: call('POST /wishes', { body: Wish, headers: callerHeaders }, json),
  report: call('POST /report', {}),
};
const Lenient = apisOf({ registry: { strictEnums: false }, allowsEmptyAnswers: true })(table);
const Strict = apisOf({ registry: { strictEnums: true }, allowsEmptyAnswers: false })(table);

const ok = (body: string, type = 'application/json') => {
  answer = { status: 200, type, body };
};
/**
 * Turns an expected rejection into a value to inspect; a call that succeeds fails the test.
 */
const failureOf = (call: Promise<unknown>) =>
  call.then(
    () => expect.unreachable(),
    (error: HttpFailure) => error,
  );

test('sends a model and reads one', async () => {
  ok('{"id":7,"unknown":[]}');
  const api = new Lenient(client);
  expect((await api.read({ owner: 'a/b c' })).data?.id).toBe(7);
  // The slash is escaped too, so the owner "a/b c" stays a single path segment.
  expect(seen.at(-1)?.request.url).toBe('/wishes/a%2Fb%20c');
  const { data } = await api.write({ body: Wish.build({ id: 1 }), headers: { Accept: '*/*' } });
  expect(data).toEqual({ id: 7, unknown: [] });
  // The unset `note` is left out of the body and not sent as null.
  expect(seen.at(-1)?.body).toBe('{"id":1}');
  expect(seen.at(-1)?.request.headers).toMatchObject({ accept: '*/*', 'content-type': 'application/json' });
});

test.each(['', 'null'])('the empty answer "%s" is one without data, or a failure', async (body) => {
  ok(body);
  expect((await new Lenient(client).read({ owner: 'a' })).data).toBeUndefined();
  // The failure arises while reading an answer that did arrive, hence the status 200 on it.
  expect(await failureOf(new Strict(client).read({ owner: 'a' }))).toMatchObject({
    kind: 'unknown',
    response: { statusCode: 200 },
  });
  // Without a result type nothing is read, so even `Strict` accepts an empty answer.
  expect((await new Strict(client).report()).statusCode).toBe(200);
});

test.each([
  ['a text', 'OK', 'text/plain'],
  ['a model without a required key', '{"note":"x"}', 'application/json'],
])('%s is no answer', async (_, body, type) => {
  ok(body, type);
  const reports = severeRecords();
  const failure = await failureOf(new Lenient(client).read({ owner: 'a' }));
  expect(failure).toBeInstanceOf(HttpFailure);
  // The log names the path template and not the address with its values filled in.
  expect(reports).toMatchObject([
    { message: expect.stringContaining('GET /wishes/{owner}'), error: failure },
  ]);
  expect(failure).toMatchObject({ kind: 'unknown', cause: expect.any(Error), response: { statusCode: 200 } });
});

test('nothing is sent when an argument cannot be', async () => {
  const count = seen.length;
  const api = new Lenient(client);
  // These would change which path is addressed, so encoding rejects them before a request is made.
  for (const owner of ['', '.', '..']) await expect(api.read({ owner })).rejects.toThrow(RangeError);
  // An error while writing the body is wrapped in an `HttpFailure`, unlike the `RangeError` above.
  expect(await failureOf(api.write({ body: null as never }))).toMatchObject({ kind: 'unknown' });
  expect(seen).toHaveLength(count);
});
