import { encode } from './address';
import { parseJson, writeJson } from './json';
import { pluginNamed } from './plugin';

export type HttpFailureKind =
  'connectionTimeout' | 'receiveTimeout' | 'badResponse' | 'cancelled' | 'connectionError' | 'unknown';

export type QueryValue = string | number | boolean | readonly (string | number)[];

export interface HttpRequestOptions {
  method: 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';
  path: string;
  /** Sent in this order; a list gives one pair an element. */
  query?: ReadonlyMap<string, QueryValue>;
  /** Sent as JSON; a text goes out as it is. */
  body?: unknown;
  headers?: Readonly<Record<string, string>>;
  /** Overrides the client's own, in milliseconds. */
  receiveTimeout?: number;
  /** Goes out even when the app is closed meanwhile; for small bodies only. */
  keepalive?: boolean;
}

/** What was sent. Headers and body hold secrets, so nothing that lists an object's fields sees them. */
export class HttpRequest {
  readonly #headers: Readonly<Record<string, string>>;
  readonly #body: unknown;

  constructor(
    readonly method: string,
    readonly url: string,
    headers: Readonly<Record<string, string>>,
    body: unknown,
  ) {
    this.#headers = headers;
    this.#body = body;
  }

  get headers() {
    return this.#headers;
  }

  get body() {
    return this.#body;
  }
}

export interface HttpResponse<T = unknown> {
  /** Decoded JSON or text; absent when the answer has no body, or null in its place. */
  readonly data: T;
  readonly request: HttpRequest;
  readonly statusCode: number | undefined;
  readonly statusMessage: string;
  readonly isRedirect: boolean;
  readonly headers: Headers;
}

interface FailureDetails {
  request: HttpRequest;
  response?: HttpResponse | undefined;
  message?: string;
  cause?: unknown;
}

/** Every way in which a call can fail. Request and response stay out of what a monitor would serialise. */
export class HttpFailure extends Error {
  override readonly name = 'HttpFailure';
  readonly #request: HttpRequest;
  readonly #response: HttpResponse | undefined;

  constructor(
    readonly kind: HttpFailureKind,
    { request, response, message, cause }: FailureDetails,
  ) {
    super(message, cause === undefined ? undefined : { cause });
    this.#request = request;
    this.#response = response;
  }

  get request() {
    return this.#request;
  }

  get response() {
    return this.#response;
  }
}

/** The server said no. After any other failure it may still have done what it was asked. */
export function isRefusal(error: unknown): boolean {
  const status = error instanceof HttpFailure ? (error.response?.statusCode ?? 0) : 0;
  return status >= 400 && status < 500;
}

/** Refusals that speak of the moment: of a token that may still be renewed, or of too much at once. */
const passingRefusals = new Set([401, 408, 425, 429]);

/** The same request may work a little later. An answer that can't be read stays so, and so do most refusals. */
export function isPassing(error: unknown): boolean {
  if (!(error instanceof HttpFailure) || error.kind === 'unknown') return false;
  const { statusCode = 0, data } = error.response ?? {};
  // With 403 a gateway asks whether the user is human; the house itself says no in JSON.
  return !isRefusal(error) || passingRefusals.has(statusCode) || (statusCode === 403 && isPage(data));
}

/** Each hook hands its value on or replaces it. */
export interface Interceptor {
  onRequest?(options: HttpRequestOptions): HttpRequestOptions;
  onResponse?(response: HttpResponse): HttpResponse;
  /** What it throws becomes the cause of a failure of kind unknown, without a response. */
  onError?(failure: HttpFailure): HttpFailure;
}

interface HttpClientOptions {
  baseUrl: string;
  headers?: Record<string, string>;
  connectTimeout: number;
  receiveTimeout: number;
}

export class HttpClient {
  /** Sent with every request of this client. */
  readonly headers: Map<string, string>;
  readonly interceptors: Interceptor[] = [];
  /** Removes the reason of a refusal, if it can: the request is then sent once more. */
  mend: ((failure: HttpFailure) => Promise<boolean>) | undefined;

  constructor(private readonly options: HttpClientOptions) {
    this.headers = new Map(Object.entries(options.headers ?? {}));
  }

  async request(options: HttpRequestOptions): Promise<HttpResponse> {
    try {
      const asked = this.interceptors.reduce((value, hook) => hook.onRequest?.(value) ?? value, options);
      const response = await this.send(asked).catch(async (failure: HttpFailure) => {
        if (await this.mend?.(failure)) return this.send(asked);
        throw failure;
      });
      return this.interceptors.reduce((value, hook) => hook.onResponse?.(value) ?? value, response);
    } catch (error) {
      throw this.interceptors.reduce(
        (failure, hook) => intercept(failure, hook),
        error instanceof HttpFailure
          ? error
          : new HttpFailure('unknown', { request: this.describe(options), cause: error }),
      );
    }
  }

  /** The request as it would be sent. */
  describe({ method, path, query, body, headers }: HttpRequestOptions): HttpRequest {
    const all: Record<string, string> = { ...Object.fromEntries(this.headers), ...headers };
    if (body !== undefined && !Object.keys(all).some((name) => name.toLowerCase() === 'content-type')) {
      all['Content-Type'] = 'application/json';
    }
    return new HttpRequest(method, addressOf(this.options.baseUrl, path, query), all, body);
  }

  private async send(options: HttpRequestOptions): Promise<HttpResponse> {
    const request = this.describe(options);
    const { body } = options;
    const text = body === undefined || typeof body === 'string' ? body : writeJson(body);
    const receiveTimeout = options.receiveTimeout ?? this.options.receiveTimeout;
    const limit = new Limit(request);
    try {
      // The browser does not say when the connection opened: the headers may take both waits together.
      limit.start('connectionTimeout', this.options.connectTimeout + receiveTimeout);
      const sent = fetch(request.url, {
        method: request.method,
        headers: allowed(request.headers),
        body: text,
        signal: limit.signal,
        cache: 'no-store',
        credentials: 'omit',
        keepalive: options.keepalive,
      });
      const answer = await limit.within(sent);
      limit.start('receiveTimeout', receiveTimeout);
      return this.read(request, answer, await limit.within(answer.text()));
    } catch (error) {
      throw limit.failureOf(error);
    } finally {
      limit.end();
    }
  }

  private read(request: HttpRequest, answer: Response, text: string): HttpResponse {
    const respond = (data: unknown): HttpResponse => ({
      data,
      request,
      statusCode: answer.status,
      statusMessage: answer.statusText,
      isRedirect: answer.redirected,
      headers: answer.headers,
    });
    const isEmpty = text === '' || (hasOwnClient() && isWrittenForNothing(text, answer));
    let data: unknown = isEmpty ? undefined : text;
    let fault: unknown;
    if (!isEmpty && isJson(answer.headers.get('content-type'))) {
      try {
        data = parseJson(text) ?? undefined;
      } catch (error) {
        fault = error;
      }
    }
    const response = respond(data);
    if (!answer.ok) {
      const message = `The server answered with status ${answer.status}.`;
      throw new HttpFailure('badResponse', { request, response, message });
    }
    if (isPage(data) || (isEmpty && isUnreadPage(answer))) {
      const message = 'A page came in place of the answer.';
      throw new HttpFailure('badResponse', { request, response, message });
    }
    if (fault) throw new HttpFailure('unknown', { request, response, cause: fault });
    return response;
  }
}

function intercept(failure: HttpFailure, hook: Interceptor): HttpFailure {
  try {
    return hook.onError?.(failure) ?? failure;
  } catch (cause) {
    return new HttpFailure('unknown', { request: failure.request, cause });
  }
}

/** Ends a request that takes too long, and remembers which wait was too long. */
class Limit {
  private readonly controller = new AbortController();
  private timer: ReturnType<typeof setTimeout> | undefined;
  private passed: { kind: HttpFailureKind; milliseconds: number } | undefined;

  constructor(private readonly request: HttpRequest) {}

  get signal() {
    return this.controller.signal;
  }

  /** Fails in time by itself: the phone's own HTTP client does not heed the signal. */
  within<T>(work: Promise<T>): Promise<T> {
    const late = new Promise<never>((_, reject) => {
      this.signal.addEventListener('abort', () => reject(this.signal.reason), { once: true });
    });
    return Promise.race([work, late]);
  }

  start(kind: HttpFailureKind, milliseconds: number) {
    this.end();
    this.timer = setTimeout(() => {
      this.passed = { kind, milliseconds };
      this.controller.abort();
    }, milliseconds);
  }

  end() {
    clearTimeout(this.timer);
  }

  failureOf(error: unknown): HttpFailure {
    const { request, passed } = this;
    if (error instanceof HttpFailure) return error;
    if (passed) {
      const message = `No complete answer within ${passed.milliseconds} ms.`;
      return new HttpFailure(passed.kind, { request, message });
    }
    if (error instanceof DOMException && error.name === 'AbortError') {
      return new HttpFailure('cancelled', { request, cause: error });
    }
    // A refused, lost or forbidden connection shows as nothing but a bare TypeError; a phone's own client names it.
    const isLost =
      error instanceof TypeError || typeof (error as { code?: unknown } | null)?.code === 'string';
    const kind = isLost ? 'connectionError' : 'unknown';
    return new HttpFailure(kind, { request, cause: error });
  }
}

/** What a gateway shows people while it is being maintained, perhaps with status 200. No answer begins like that. */
const isPage = (data: unknown) => typeof data === 'string' && /^\s*</.test(data);

/**
 * Of a page that isn't in UTF-8 an iPhone's own client gives only the length. An empty answer has some 20 bytes when it
 * is compressed, a page far more than 100.
 */
const isUnreadPage = ({ headers }: Response) => Number(headers.get('content-length')) > 100;

/** In a phone's shell `fetch` goes through this plugin. */
const hasOwnClient = () => pluginNamed('CapacitorHttp') !== undefined;

/** In place of a missing body it puts an empty text, or on an iPhone that it could read none. */
const isWrittenForNothing = (text: string, { headers }: Response) =>
  text === '""' || headers.get('content-length') === '0';

/** From a page Safari and Firefox would ask the gateway for leave to send this one. A phone's own client just does. */
function allowed(headers: Readonly<Record<string, string>>): Record<string, string> {
  const { 'User-Agent': agent, ...others } = headers;
  const isPage = 'document' in globalThis && !hasOwnClient();
  return isPage || agent === undefined ? others : { ...others, 'User-Agent': agent };
}

function isJson(contentType: string | null): boolean {
  return /^\s*(?:(?:application|text)\/json|[^;]+\+json)\s*(?:;|$)/i.test(contentType ?? '');
}

function addressOf(base: string, path: string, query?: ReadonlyMap<string, QueryValue>): string {
  const address = (base + path).replace(/([^:])\/{2,}/g, '$1/');
  const pairs = [...(query ?? [])].flatMap(([name, value]) =>
    [value].flat().map((one) => `${encodeQuery(name)}=${encodeQuery(String(one))}`),
  );
  if (pairs.length === 0) return address;
  return address + (address.includes('?') ? '&' : '?') + pairs.join('&');
}

function encodeQuery(text: string): string {
  return encode(text).replaceAll('%20', '+');
}
