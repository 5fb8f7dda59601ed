/*
 * Sends requests through HttpClient to a local server and checks what comes back or how the call
 * fails. Each test puts its own reply into the shared `answer`, so the tests must run one after
 * another. Where a phone's client is imitated, `fetch` itself is replaced and the server is not
 * asked.
 */
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { gzipSync } from 'node:zlib';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { HttpClient, HttpFailure, type HttpRequestOptions, isPassing, isRefusal } from './http';

let answer: (request: IncomingMessage, response: ServerResponse, body: string) => void;
const server = createServer(async (request, response) => {
  let body = '';
  for await (const chunk of request) body += chunk;
  answer(request, response, body);
});
let baseUrl: string;

beforeAll(async () => {
  // Port 0 lets the system pick a free one, so the address is known only once the server listens.
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  baseUrl = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
});
afterAll(() => {
  // Some tests leave requests unanswered, and `close` alone would wait for those connections.
  server.closeAllConnections();
  server.close();
});

const patient = 10_000;
const clientOf = (url = baseUrl, connectTimeout = patient, receiveTimeout = patient) =>
  new HttpClient({ baseUrl: url, headers: { 'User-Agent': 'app' }, connectTimeout, receiveTimeout });
/**
 * The client adds both waits until the headers arrive, so this one gives up on them after 50 + 50
 * = 100 ms.
 */
const hasty = () => clientOf(baseUrl, 50, 50);
const get = { method: 'GET', path: '/' } as const;
/**
 * The second handler does not catch what the first one throws, so a request that unexpectedly
 * succeeds fails the test.
 */
const failureOf = (client: HttpClient, options: HttpRequestOptions = get) =>
  client.request(options).then(
    () => expect.unreachable(),
    (error: HttpFailure) => error,
  );

test('sends address, headers and body as asked', async () => {
  answer = (request, response, body) => {
    const { method, url, headers } = request;
    response.setHeader('Content-Type', 'application/json; charset=utf-8');
    response.end(JSON.stringify({ method, url, headers, body }));
  };
  // The slash at the end meets the one in "/lots"; the client makes one of the two.
  const client = clientOf(`${baseUrl}/`);
  // An empty list gives no pair at all, while [3, 12] gives cat=3&cat=12. The order of the map is
  // kept.
  const query = new Map<string, string | number | boolean | number[]>([
    ['q', 'a vase & "so"'],
    ['none', []],
    ['cat', [3, 12]],
    ['facet', false],
  ]);
  const { data } = await client.request({ method: 'PATCH', path: '/lots', query, body: { name: 'é' } });
  expect(data).toMatchObject({
    method: 'PATCH',
    url: '/lots?q=a+vase+%26+%22so%22&cat=3&cat=12&facet=false',
    body: '{"name":"é"}',
    headers: { 'content-type': 'application/json', 'user-agent': 'app' },
  });
});

test('tells the failures apart', async () => {
  const client = clientOf();
  answer = (_, response) => {
    response.writeHead(404, { 'Content-Type': 'application/problem+json' }).end('{"messageCode":"gone"}');
  };
  const refused = await failureOf(client);
  expect(refused).toMatchObject({ kind: 'badResponse' });
  expect(refused.response).toMatchObject({ statusCode: 404, data: { messageCode: 'gone' } });

  // The body is no JSON, but the status is judged before the parse error, so the raw text stays as
  // data.
  answer = (_, response) => response.writeHead(500, { 'Content-Type': 'application/json' }).end('<html>');
  expect(await failureOf(client)).toMatchObject({ kind: 'badResponse', response: { data: '<html>' } });

  answer = (_, response) => response.writeHead(200, { 'Content-Type': 'application/json' }).end('{"half');
  expect(await failureOf(client)).toMatchObject({ kind: 'unknown', cause: expect.any(SyntaxError) });

  answer = () => {};
  expect(await failureOf(hasty())).toMatchObject({ kind: 'connectionTimeout' });

  // The headers go out with the first chunk and the body never ends, so only the second wait, of
  // 50 ms, can run out.
  answer = (_, response) => response.writeHead(200).write('half');
  expect(await failureOf(clientOf(baseUrl, patient, 50))).toMatchObject({ kind: 'receiveTimeout' });

  answer = (request) => request.socket.destroy();
  expect(await failureOf(client)).toMatchObject({ kind: 'connectionError' });
  expect(await failureOf(clientOf('http://127.0.0.1:1'))).toMatchObject({ kind: 'connectionError' });
});

test.each([
  ['text/html', '<!DOCTYPE html>\n<title>We will be back soon</title>'],
  ['text/html; charset=utf-8', '\n<!-- 17 --><html lang="en">Are you human?</html>'],
  ['application/json', '<html>'],
])(
  'a page of some gateway, sent as %s, is neither done nor refused, and is asked for once',
  async (type, page) => {
    let count = 0;
    answer = (_, response) => {
      count++;
      response.writeHead(200, { 'Content-Type': type }).end(page);
    };
    const failure = await failureOf(clientOf());
    expect(failure).toMatchObject({ kind: 'badResponse', response: { statusCode: 200, data: page } });
    // Status 200 is no refusal, hence passing. The "<html>" sent as JSON also fails to parse, but
    // the check for a page comes before that error is thrown.
    expect([isPassing(failure), isRefusal(failure), count]).toEqual([true, false, 1]);
  },
);

test('status 403 is a passing refusal only with a page that asks whether the user is human', async () => {
  const isPassingWith = async (body: string) => {
    answer = (_, response) => response.writeHead(403).end(body);
    return isPassing(await failureOf(clientOf()));
  };
  // Without a content type both bodies stay plain text; what decides is whether the text begins
  // with "<".
  expect(await isPassingWith('<html>Are you human?</html>')).toBe(true);
  expect(await isPassingWith('{"messageCode":"favorites.full"}')).toBe(false);
});

// Some servers compress nothing into 20 bytes, others into 23.
test.each([gzipSync('null'), gzipSync(''), gzipSync('', { level: 0 })])(
  'an answer without data is one also when it comes compressed',
  async (body) => {
    const headers = { 'Content-Type': 'application/json', 'Content-Encoding': 'gzip' };
    // The length counts compressed bytes. It must stay at or below 100 here, or an empty text
    // would be taken for a page that could not be read.
    answer = (_, response) =>
      response.writeHead(200, { ...headers, 'Content-Length': body.length }).end(body);
    expect((await clientOf().request(get)).data).toBeUndefined();
  },
);

test('waits longer where a request asks for it', async () => {
  answer = (_, response) => setTimeout(() => response.end('paid'), 300);
  // Headers may now take 50 + 10,000 ms; with the client's own 100 ms the answer after 300 would
  // be too late.
  const { data } = await hasty().request({ ...get, receiveTimeout: patient });
  expect(data).toBe('paid');
});

test('a fetch that cannot be called off does not keep anybody waiting', async () => {
  // This promise ignores the abort signal, so only the race inside the client can end the wait.
  vi.stubGlobal('fetch', () => new Promise(() => {}));
  expect(await failureOf(hasty())).toMatchObject({ kind: 'connectionTimeout' });
  vi.unstubAllGlobals();
});

test("a phone's own client fails and answers in its own way", async () => {
  vi.stubGlobal('Capacitor', { Plugins: { CapacitorHttp: {} } });
  // The error is no TypeError; its `code`, being a string, marks the connection as lost.
  vi.stubGlobal('fetch', () => Promise.reject(Object.assign(new Error(), { code: 'NSURLErrorDomain' })));
  expect(await failureOf(clientOf())).toMatchObject({ kind: 'connectionError' });
  // The body is two quotation marks, which in the shell count as no body.
  vi.stubGlobal('fetch', async () => Response.json(''));
  expect((await clientOf().request(get)).data).toBeUndefined();
  // Here the text is not empty, and the length of 0 tells that there was nothing to read.
  const unread = () => Response.json('It could not be read.', { headers: { 'Content-Length': '0' } });
  vi.stubGlobal('fetch', async () => unread());
  expect((await clientOf().request(get)).data).toBeUndefined();
  // A page with an "é" in Latin-1.
  vi.stubGlobal('fetch', async () => new Response(undefined, { headers: { 'Content-Length': '1200' } }));
  // An empty text with a length of 1200, above the limit of 100, counts as a page.
  expect(await failureOf(clientOf())).toMatchObject({ kind: 'badResponse' });
  vi.unstubAllGlobals();
});

test('an error hook replaces the failure, or gives its cause by throwing', async () => {
  answer = (_, response) => response.writeHead(400).end();
  const client = clientOf();
  const seen: string[] = [];
  const note = {
    onError(failure: HttpFailure) {
      seen.push(failure.kind);
      return failure;
    },
  };
  const mapping = {
    onError() {
      throw new RangeError('typed');
    },
  };
  // Hooks run in this order, each on the result of the one before: the first `note` gets the
  // server's refusal, the second what became of the error thrown in between.
  client.interceptors.push(note, mapping, note);
  const failure = await failureOf(client);
  expect(failure).toMatchObject({ kind: 'unknown', cause: new RangeError('typed'), response: undefined });
  expect(seen).toEqual(['badResponse', 'unknown']);
});

test('a failure shows neither headers nor body to whoever serialises it', async () => {
  answer = (_, response) => response.writeHead(400).end('secret');
  const client = clientOf();
  // Headers are read anew for each request, so one set after construction is sent too.
  client.headers.set('Authorization', 'Bearer secret');
  const failure = await failureOf(client, { method: 'POST', path: '/pay', body: { cvv: 'secret' } });
  expect(failure).toBeInstanceOf(HttpFailure);
  expect(failure.request.headers.Authorization).toBe('Bearer secret');
  // Headers, body and response sit in private fields behind getters of the class, which neither
  // `JSON.stringify` nor a spread picks up.
  expect(JSON.stringify([failure, failure.request, { ...failure }])).not.toContain('secret');
});
