/*
 * Matches a request to a mounted operation, runs it and writes the result, while rules may delay,
 * replace, patch or break off the exchange. A request passes the origin check, is logged with its
 * body, takes at most one rule, and is then run and answered. Failures inside an operation become
 * replies too, so the writing step handles one shape. Deeds and delayed reads meet in a shared map
 * of past replies, which is refreshed just before a deed runs.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { type Language, languages } from '../world/objects';
import { type Call, Document, EventStream, Refusal, type Service } from './answers';
import type { Entry, Log } from './log';
import { answerText } from './protocol';
import { merged, Rules, spoils } from './rules';

interface Route {
  prefix: string;
  method: string;
  pattern: RegExp;
  /** "GET /dozVesko/lot/{id}" */
  operation: string;
  answer: Service[string];
}

interface Reply {
  status: number;
  headers?: Record<string, string>;
  body: string | Uint8Array | EventStream;
}

/** What a reader that lags behind is told. */
interface Past {
  /**
   * Milliseconds, from the rule; `until` is the moment up to which the kept reply is still told.
   */
  readonly behind: number;
  read(): Promise<Reply>;
  reply?: Reply | undefined;
  until: number;
}

interface Doors {
  /** Whose token came with a request. */
  userOf(request: IncomingMessage): number | undefined;
  /** May refuse a call before anything else. */
  admit(prefix: string, request: IncomingMessage): void;
  now(): number;
  log: Log;
}

/** Takes requests in, finds the operation that they ask for, and writes its answer. */
export class Gateway {
  readonly rules = new Rules();
  /**
   * In the order of mounting; the first route that fits answers.
   */
  private readonly routes: Route[] = [];
  /** By reader and address. */
  private readonly pasts = new Map<string, Past>();

  constructor(private readonly doors: Doors) {}

  /** `below` is the part of the prefix by which rules know these operations. */
  mount(prefix: string, service: Service, below = ''): void {
    for (const [name, answer] of Object.entries(service)) {
      const [method, path] = name.split(' ') as [string, string];
      // "/lot/{id}" becomes ^/lot/(?<id>[^/]+)$, so a parameter fills exactly one segment, and
      // dots in the path match only dots.
      const pattern = new RegExp(`^${path.replaceAll('.', '\\.').replace(/\{(\w+)\}/g, '(?<$1>[^/]+)')}$`);
      // The pattern leaves out both prefix and `below`; only the operation's name carries `below`,
      // and rules and answer models look it up by that name.
      this.routes.push({ prefix, method, pattern, operation: `${method} ${below}${path}`, answer });
    }
  }

  knows(operation: string): boolean {
    return this.routes.some((route) => route.operation === operation);
  }

  /** Whether the house, and not the app, answers at this path. */
  owns({ pathname }: URL): boolean {
    // A prefix claims everything beneath it, so an unknown path there gets the house's 404.
    // Without a prefix only the exact patterns count.
    return this.routes.some(({ prefix, pattern }) =>
      prefix ? pathname.startsWith(`${prefix}/`) : pattern.test(pathname),
    );
  }

  async answer(request: IncomingMessage, response: ServerResponse, url: URL): Promise<void> {
    const { method = 'GET', headers } = request;
    if (!allowOrigin(request, response)) {
      response.writeHead(403).end();
      return;
    }
    // A preflight ends here: it is neither logged nor does it use up a rule.
    if (method === 'OPTIONS') {
      response.writeHead(204).end();
      return;
    }
    const { log, now, userOf } = this.doors;
    const { pathname, search, searchParams: query } = url;
    const route = this.routes.find(
      (one) =>
        one.method === method &&
        pathname.startsWith(one.prefix) &&
        one.pattern.test(pathname.slice(one.prefix.length)),
    );
    const path = route ? pathname.slice(route.prefix.length) : pathname;
    const user = userOf(request);
    // The time is taken first, but the entry is added only when the whole body has arrived.
    const entry: Entry = log.add({
      time: now(),
      user,
      method,
      path,
      query: search,
      headers,
      body: await bodyOf(request),
    });
    const rule = this.rules.take({
      operation: route?.operation ?? '',
      path: `${method} ${path}`,
      query,
      user,
    });
    const spoiled = spoils(rule);
    let reply: Reply | undefined;
    // There is one wait for each request, either before the deed or, with `after`, once it is
    // done.
    if (!rule?.after) await this.rules.wait(rule);
    // A spoiled request without `after` never reaches its operation: a rule with only status 503
    // changes nothing and sends an empty body.
    if (!spoiled || rule?.after) {
      const call = () => this.call(route, path, request, entry.body, query, rule?.patch);
      // Must come before the call, or the kept replies would already show the deed.
      if (method !== 'GET') await this.keepPasts();
      reply = await (rule?.behind ? this.past(`${user} ${url}`, rule.behind, call) : call());
    }
    if (rule?.after) await this.rules.wait(rule);
    // The response stays open and unwritten, and the log entry gets no status.
    if (rule?.hang) return;
    if (rule?.cut) {
      request.socket.destroy();
      return;
    }
    const status = (entry.status = rule?.status ?? reply?.status ?? 200);
    // Later headers win: the rule's over the reply's, the reply's over these defaults.
    response.writeHead(status, {
      'Cache-Control': 'no-store',
      // When a kept connection is cut, a browser sends its request once more by itself, and `cut` would do nothing.
      Connection: 'close',
      'Content-Type': 'application/json; charset=utf-8',
      ...reply?.headers,
      ...rule?.headers,
    });
    const body = spoiled ? (rule?.body ?? '') : (reply?.body ?? '');
    if (body instanceof EventStream) {
      // A comment line in the event stream format, which listeners ignore; it sends the headers
      // off before the first event.
      response.write(':\n\n');
      response.on(
        'close',
        body.open((event) => response.write(`data: ${JSON.stringify(event)}\n\n`)),
      );
    } else response.end(body);
  }

  /**
   * Remembers how to repeat this read and keeps any earlier reply and its end. A reader's first
   * read is always fresh, since nothing has been kept for it yet.
   */
  private async past(reader: string, behind: number, read: () => Promise<Reply>): Promise<Reply> {
    const { reply, until = 0 } = this.pasts.get(reader) ?? {};
    this.pasts.set(reader, { behind, read, reply, until });
    return reply && this.doors.now() < until ? reply : read();
  }

  /** Before each deed. */
  private async keepPasts(): Promise<void> {
    const now = this.doors.now();
    // With `behind` 500 and a deed at 10,000, the reply from before it is told until 10,500. A
    // second deed at 10,200 neither replaces that reply nor extends the time.
    for (const past of this.pasts.values())
      if (now >= past.until) Object.assign(past, { reply: await past.read(), until: now + past.behind });
  }

  private async call(
    route: Route | undefined,
    path: string,
    request: IncomingMessage,
    body: unknown,
    query: URLSearchParams,
    patch: object | undefined,
  ): Promise<Reply> {
    try {
      if (!route) throw new Refusal(404, 'operation.not.found');
      this.doors.admit(route.prefix, request);
      // The route was chosen by this same pattern and path, so it matches again.
      const parameters = route.pattern.exec(path)!.groups;
      // Decoded only after matching, so "a%2Fb" counts as one segment and arrives as "a/b".
      const text = (name: string) => decodeURIComponent(parameters![name]!);
      const id = (name: string) => {
        const number = Number(text(name));
        if (!Number.isSafeInteger(number)) throw new Refusal(404, 'not.found');
        return number;
      };
      const call: Call = { request, query, body: body ?? {}, language: languageOf(query), text, id };
      const answer = await route.answer(call);
      if (answer instanceof Document)
        return {
          status: answer.status,
          headers: { 'Content-Type': answer.type, ...answer.headers },
          body: answer.content,
        };
      if (answer instanceof EventStream)
        return { status: 200, headers: { 'Content-Type': 'text/event-stream' }, body: answer };
      const patched = (json: unknown) => (patch ? merged(json, patch) : json);
      return { status: 200, body: answerText(route.operation, answer ?? {}, patched) };
    } catch (failure) {
      // A Refusal keeps its own status and code; any other failure is printed and shown to the
      // caller only as a 500.
      const refusal = failure instanceof Refusal ? failure : new Refusal(500, 'house.fault');
      if (failure !== refusal) console.error(failure);
      const { status, code, params } = refusal;
      // Payment clients get the code under `error`; the others get `messageCode` and the
      // parameters.
      const isPayment = route?.prefix === '/payment';
      return {
        status,
        body: JSON.stringify(
          isPayment ? { message: code, error: code } : { message: code, messageCode: code, params },
        ),
      };
    }
  }
}

const languageOf = (query: URLSearchParams): Language =>
  languages.find((language) => query.get('lang')?.includes(language)) ?? 'en';

async function bodyOf(request: IncomingMessage): Promise<unknown> {
  const chunks: Buffer[] = [];
  for await (const chunk of request) chunks.push(chunk as Buffer);
  // Joined before decoding, since a character of several bytes may be split between chunks.
  const text = Buffer.concat(chunks).toString();
  try {
    return text ? JSON.parse(text) : undefined;
  } catch {
    // What is not JSON is passed on as text; an empty body gives undefined.
    return text;
  }
}

export const isLocal = (origin: string) =>
  /^https?:\/\/(localhost|127\.0\.0\.1|\[::1\])(:\d+)?$/.test(origin);

/** Apps on this machine may call the house from any port; no other web site may. */
function allowOrigin({ headers }: IncomingMessage, response: ServerResponse): boolean {
  const { origin, host } = headers;
  // Requests without an Origin, or from the house's own host, need no extra headers.
  if (!origin || origin.replace(/^https?:\/\//, '') === host) return true;
  if (!isLocal(origin)) return false;
  response.setHeader('Access-Control-Allow-Origin', origin);
  response.setHeader('Access-Control-Allow-Headers', 'Authorization, Authorization-Api, Content-Type');
  response.setHeader('Access-Control-Allow-Methods', 'GET, POST, PUT, PATCH, DELETE');
  // The permission names one origin, so a cache must not reuse it for another.
  response.setHeader('Vary', 'Origin');
  return true;
}
