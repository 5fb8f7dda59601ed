/*
 * Leads HTTP requests to services whose keys read like 'GET /path/{id}'. Mounting turns the keys
 * into routes, and both the question whether a path is the house's and the search for an operation
 * go through that one list. A request gets its CORS headers first, then its route, the guard, its
 * body and the operation; the result, or what was thrown, becomes the response.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { type Call, Document, Refusal, type Service, writeJson } from './answers';
import { type Language, languages } from './objects';

interface Route {
  prefix: string;
  method: string;
  pattern: RegExp;
  service: Service;
  name: string;
}

/** Takes requests in, finds the operation that they ask for, and writes its answer. */
export class Gateway {
  private readonly routes: Route[] = [];

  /** `guard` sees every call of these services first and may refuse it. */
  constructor(private readonly guard: (prefix: string, request: IncomingMessage) => void) {}

  mount(prefix: string, service: Service): void {
    for (const name of Object.keys(service)) {
      const [method, path] = name.split(' ') as [string, string];
      // Each name in braces becomes a named group for one path segment: /_house/lot/{id} gives the
      // id 12 for /_house/lot/12 and does not match /_house/lot/12/x.
      const pattern = new RegExp(`^${path.replaceAll('.', '\\.').replace(/\{(\w+)\}/g, '(?<$1>[^/]+)')}$`);
      this.routes.push({ prefix, method, pattern, service, name });
    }
  }

  /** Whether the house, and not the app, answers at this path. */
  owns(url: URL): boolean {
    // Under a prefix every path is the house's, so an unknown one gets its 404. Without a prefix
    // only paths that fit a pattern are, whatever the method.
    return this.routes.some(
      ({ prefix, pattern }) =>
        (prefix !== '' && url.pathname.startsWith(`${prefix}/`)) ||
        (prefix === '' && pattern.test(url.pathname)),
    );
  }

  async answer(request: IncomingMessage, response: ServerResponse, url: URL): Promise<void> {
    // Must come before any writeHead, after which no header can be added; refusals need these
    // headers too.
    allowOrigin(request, response);
    if (request.method === 'OPTIONS') {
      response.writeHead(204).end();
      return;
    }
    try {
      const answer = await this.call(request, url);
      if (answer instanceof Document) {
        response.writeHead(200, { 'Content-Type': answer.type, ...answer.headers }).end(answer.content);
      } else {
        send(response, 200, answer);
      }
    } catch (failure) {
      if (failure instanceof Refusal) {
        const { status, code, params } = failure;
        send(response, status, { message: code, messageCode: code, params });
      } else {
        console.error(failure);
        send(response, 500, { message: String(failure), messageCode: 'house.fault', params: {} });
      }
    }
  }

  private async call(request: IncomingMessage, url: URL): Promise<unknown> {
    for (const { prefix, method, pattern, service, name } of this.routes) {
      // The first match in mounting order wins, so a fixed path has to be mounted before a pattern
      // that also fits it.
      if (method !== request.method || !url.pathname.startsWith(prefix)) continue;
      const found = pattern.exec(url.pathname.slice(prefix.length));
      if (!found) continue;
      // Stands before readBody, so a refused call never has its body parsed.
      this.guard(prefix, request);
      const text = (parameter: string) => decodeURIComponent(found.groups![parameter]!);
      const call: Call = {
        request,
        query: url.searchParams,
        body: await readBody(request),
        language: languageOf(url.searchParams.get('lang')),
        text,
        id(parameter) {
          const id = Number(text(parameter));
          // Text such as 'abc' or '1.5' is answered like an id that does not exist.
          if (!Number.isSafeInteger(id)) throw new Refusal(404, 'not.found');
          return id;
        },
      };
      return service[name]!(call);
    }
    throw new Refusal(404, 'operation.not.found');
  }
}

/**
 * It is enough that the text contains a known language; null and unknown ones give 'en'.
 */
const languageOf = (text: string | null): Language =>
  languages.find((language) => text?.includes(language)) ?? 'en';

function send(response: ServerResponse, status: number, answer: unknown): void {
  response.writeHead(status, {
    'Content-Type': 'application/json; charset=utf-8',
    'Cache-Control': 'no-store',
  });
  // Operations that return nothing answer with an empty object, so the response is still JSON.
  response.end(writeJson(answer ?? {}));
}

async function readBody(request: IncomingMessage): Promise<unknown> {
  const chunks: Buffer[] = [];
  for await (const chunk of request) chunks.push(chunk as Buffer);
  const text = Buffer.concat(chunks).toString();
  // Without a body, operations get an empty object and can take fields from it unchecked.
  if (!text) return {};
  try {
    return JSON.parse(text);
  } catch {
    throw new Refusal(400, 'body.unreadable');
  }
}

export const isLocal = (origin: string) =>
  /^https?:\/\/(localhost|127\.0\.0\.1|\[::1\])(:\d+)?$/.test(origin);

/** Apps on this machine may call the house from any port. */
function allowOrigin(request: IncomingMessage, response: ServerResponse): void {
  const { origin } = request.headers;
  if (!origin || !isLocal(origin)) return;
  response.setHeader('Access-Control-Allow-Origin', origin);
  response.setHeader('Access-Control-Allow-Headers', 'Authorization, Authorization-Api, Content-Type');
  response.setHeader('Access-Control-Allow-Methods', 'GET, POST, PUT, PATCH, DELETE');
  // The headers depend on the origin, so a cache must not reuse them for another.
  response.setHeader('Vary', 'Origin');
}
