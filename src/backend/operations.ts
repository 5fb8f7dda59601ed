import { encodeSegment } from '#platform/address';
import {
  type HttpClient,
  HttpFailure,
  type HttpRequestOptions,
  type HttpResponse,
  type QueryValue,
} from '#platform/http';
import { Logger } from '#platform/log';
import { type Registry, read } from '#values/registry';
import { json, list, integer as oneInteger, text as oneText, type Readable, type Type } from '#values/type';

const logger = new Logger('back end');

/** A parameter that a caller may leave out, or that has another name on the wire. */
interface Optional<Value> {
  readonly optional: Readable<Value>;
  readonly wireName?: string;
}

/** Sent with every call; no caller can give it. */
interface Fixed {
  readonly fixed: QueryValue;
}

/** What the caller adds to the headers of the client. */
export const callerHeaders: Optional<Readonly<Record<string, string>>> = { optional: json as never };

export const texts = list(oneText);
export const integers = list(oneInteger);

export function optional<Value>(type: Readable<Value>, wireName?: string): Optional<Value> {
  return { optional: type, wireName };
}

export function fixed(value: QueryValue): Fixed {
  return { fixed: value };
}

// biome-ignore lint/suspicious/noExplicitAny: a table holds values of every type
type Any = any;
type Parameter = Type<Any, Any> | Optional<Any> | Fixed;

/**
 * What an operation is given, in the order in which it goes into the address. `body` is the model that is sent;
 * `headers` come on top of the client's own.
 */
type Parameters = Readonly<Record<string, Parameter>>;

interface Operation<P extends Parameters, Result> {
  readonly method: HttpRequestOptions['method'];
  readonly path: string;
  readonly parameters: P;
  readonly result: Readable<Result> | undefined;
  readonly receiveTimeout?: number;
  readonly keepalive?: boolean;
}

/** A row of an API's table. Without a result type the response comes back as it is. */
export function call<P extends Parameters, Result = unknown>(
  address: `${HttpRequestOptions['method']} /${string}`,
  parameters: P,
  result?: Readable<Result>,
  options?: Pick<HttpRequestOptions, 'receiveTimeout' | 'keepalive'>,
): Operation<P, Result> {
  const [method, path] = address.split(' ') as [HttpRequestOptions['method'], string];
  return { method, path, parameters, result, ...options };
}

type NameOf<P, Kind> = { [Name in keyof P]: P[Name] extends Kind ? Name : never }[keyof P];
type Arguments<P> = {
  readonly [Name in Exclude<keyof P, NameOf<P, Fixed | Optional<Any>>>]: P[Name] extends Readable<infer Value>
    ? Value
    : never;
} & {
  readonly [Name in NameOf<P, Optional<Any>>]?: P[Name] extends Optional<infer Value> ? Value : never;
};
type Call<P, Data> = (
  ...given: keyof P extends NameOf<P, Fixed | Optional<Any>>
    ? [values?: Arguments<P>]
    : [values: Arguments<P>]
) => Promise<HttpResponse<Data>>;

type Table = Readonly<Record<string, Operation<Any, Any>>>;
type Api<T extends Table, Missing> = {
  new (
    client: HttpClient,
  ): {
    readonly [Name in keyof T]: T[Name] extends Operation<infer P, infer Result>
      ? Call<P, Result | Missing>
      : never;
  };
  readonly operations: T;
};

interface Backend {
  readonly registry: Registry;
  /** Whether an answer without a body is one without data, or a failure. */
  readonly allowsEmptyAnswers: boolean;
}

/** For one REST back end: makes a class from a table, with a method a row. */
export function apisOf(
  backend: Backend & { allowsEmptyAnswers: true },
): <T extends Table>(table: T) => Api<T, undefined>;
export function apisOf(backend: Backend): <T extends Table>(table: T) => Api<T, never>;
export function apisOf(backend: Backend) {
  return (table: Table) => {
    class Api {
      static readonly operations = table;

      constructor(readonly client: HttpClient) {}
    }
    for (const [name, operation] of Object.entries(table)) {
      Object.defineProperty(Api.prototype, name, {
        value(this: Api, values: Values = {}) {
          return perform(this.client, backend, operation, values);
        },
      });
    }
    return Api as never;
  };
}

type Values = Readonly<Record<string, unknown>>;

async function perform(
  client: HttpClient,
  { registry, allowsEmptyAnswers }: Backend,
  operation: Operation<Parameters, unknown>,
  values: Values,
): Promise<HttpResponse> {
  const { method, parameters, result, receiveTimeout, keepalive } = operation;
  const options: HttpRequestOptions = { method, receiveTimeout, keepalive, ...addressOf(operation, values) };
  if (parameters.headers) options.headers = values.headers as HttpRequestOptions['headers'];
  if (parameters.body) {
    try {
      options.body = (parameters.body as Type<unknown>).write(values.body);
    } catch (cause) {
      throw new HttpFailure('unknown', { request: client.describe(options), cause });
    }
  }
  const response = await client.request(options);
  if (!result || (response.data === undefined && allowsEmptyAnswers)) return response;
  try {
    return { ...response, data: read(registry, result, response.data) };
  } catch (cause) {
    const reason = cause instanceof Error ? cause.message : cause;
    const message = `The answer to ${method} ${operation.path} cannot be read: ${reason}`;
    const failure = new HttpFailure('unknown', { request: response.request, response, cause, message });
    // Whoever asked knows only that it failed.
    logger.severe(message, failure);
    throw failure;
  }
}

function addressOf({ path, parameters }: Operation<Parameters, unknown>, values: Values) {
  const query = new Map<string, QueryValue>();
  let address = path;
  for (const [name, parameter] of Object.entries(parameters)) {
    const value = 'fixed' in parameter ? parameter.fixed : (values[name] as QueryValue | undefined);
    if (value === undefined || name === 'body' || name === 'headers') continue;
    const marker = `{${name}}`;
    if (path.includes(marker)) address = address.replace(marker, () => encodeSegment(String(value)));
    else query.set(('wireName' in parameter && parameter.wireName) || name, value);
  }
  return { path: address, query };
}
