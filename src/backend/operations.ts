import {
  encodeSegment,
  type HttpClient,
  HttpFailure,
  type HttpRequestOptions,
  type HttpResponse,
  type QueryValue,
} from '#platform/http';
import { type Registry, read, write } from '#values/registry';
import type { Type } from '#values/type';

type Headers = Readonly<Record<string, string>>;

/** What one argument of an operation is. Most go into the address, in the order of the operation's table. */
interface Parameter<Value> {
  readonly wireName?: string;
  readonly fixed?: QueryValue;
  readonly body?: Type<Value, never>;
  readonly isHeaders?: true;
  /** Never there: it tells the compiler what a caller gives. */
  readonly accepts?: (value: Value) => void;
}

export const text: Parameter<string> = {};
export const integer: Parameter<number> = {};
export const boolean: Parameter<boolean> = {};
export const texts: Parameter<readonly string[]> = {};
export const integers: Parameter<readonly number[]> = {};
export const headers: Parameter<Headers | undefined> = { isHeaders: true };

export function optional<Value>(parameter: Parameter<Value>): Parameter<Value | undefined> {
  return parameter as Parameter<Value | undefined>;
}

/** Sent with every call; no caller can give it. */
export function fixed(value: QueryValue): Parameter<never> {
  return { fixed: value };
}

export function named<Value>(wireName: string, parameter: Parameter<Value>): Parameter<Value> {
  return { ...parameter, wireName };
}

export function json<Value>(type: Type<Value, never>): Parameter<Value> {
  return { body: type };
}

// biome-ignore lint/suspicious/noExplicitAny: a table holds parameters and results of every type
type Any = any;
type Parameters = Readonly<Record<string, Parameter<Any>>>;

interface Options {
  receiveTimeout?: number;
}

interface Operation<P extends Parameters, Result> extends Options {
  readonly method: HttpRequestOptions['method'];
  readonly path: string;
  readonly parameters: P;
  readonly result: Type<Result, never> | undefined;
}

type Address = `${HttpRequestOptions['method']} /${string}`;

/** A row of an API's table. Without a result type the response comes back as it is. */
export function call<P extends Parameters, Result = undefined>(
  address: Address,
  parameters: P,
  result?: Type<Result, never>,
  options?: Options,
): Operation<P, Result> {
  const [method, path] = address.split(' ') as [HttpRequestOptions['method'], string];
  return { method, path, parameters, result, ...options };
}

type Accepted<P> = P extends Parameter<infer Value> ? Value : never;
type Given<P> = {
  [Name in keyof P as [Accepted<P[Name]>] extends [never] ? never : Name]: Accepted<P[Name]>;
};
type OptionalName<T> = { [Name in keyof T]-?: undefined extends T[Name] ? Name : never }[keyof T];
type Arguments<T> = Omit<T, OptionalName<T>> & Partial<Pick<T, OptionalName<T>>>;
type Call<P, Data> = (
  ...given: keyof P extends OptionalName<P> ? [values?: Arguments<P>] : [values: Arguments<P>]
) => Promise<HttpResponse<Data>>;
type Calls<Table, Missing> = {
  readonly [Name in keyof Table]: Table[Name] extends Operation<infer P, infer Result>
    ? Call<Given<P>, Result | Missing>
    : never;
};

/** One REST back end: how it writes its values, and whether an answer may come without a body. */
export interface Backend<Missing extends undefined = undefined> {
  readonly registry: Registry;
  readonly allowsEmptyAnswers: [Missing] extends [never] ? false : true;
}

/** A class with one method for each row of the table. */
export function apiOf<Table extends Readonly<Record<string, Operation<Any, Any>>>, Missing extends undefined>(
  backend: Backend<Missing>,
  table: Table,
): new (client: HttpClient) => Calls<Table, Missing> {
  class Api {
    constructor(readonly client: HttpClient) {}
  }
  for (const [name, operation] of Object.entries(table)) {
    Object.defineProperty(Api.prototype, name, {
      value(this: Api, values: Readonly<Record<string, unknown>> = {}) {
        return perform(this.client, backend, operation, values);
      },
    });
  }
  return Api as never;
}

async function perform(
  client: HttpClient,
  { registry, allowsEmptyAnswers }: Backend<Any>,
  operation: Operation<Parameters, unknown>,
  values: Readonly<Record<string, unknown>>,
): Promise<HttpResponse> {
  const { method, result, receiveTimeout } = operation;
  const options: HttpRequestOptions = { method, receiveTimeout, ...addressOf(operation, values) };
  for (const [name, parameter] of Object.entries(operation.parameters)) {
    if (parameter.isHeaders) options.headers = values[name] as Headers;
    if (!parameter.body) continue;
    try {
      options.body = write(registry, parameter.body, values[name]);
    } catch (cause) {
      throw new HttpFailure('unknown', { request: client.describe(options), cause });
    }
  }
  const response = await client.request(options);
  if (!result) return response;
  if (response.data === undefined && allowsEmptyAnswers) return response;
  try {
    return { ...response, data: read(registry, result, response.data) };
  } catch (cause) {
    throw new HttpFailure('unknown', { request: response.request, response, cause });
  }
}

function addressOf({ path, parameters }: Operation<Parameters, unknown>, values: Readonly<Record<string, unknown>>) {
  const query = new Map<string, QueryValue>();
  let address = path;
  for (const [name, { wireName = name, fixed, body, isHeaders }] of Object.entries(parameters)) {
    const value = fixed ?? (values[name] as QueryValue | undefined);
    if (value === undefined || body || isHeaders) continue;
    if (path.includes(`{${name}}`)) address = address.replace(`{${name}}`, () => segmentOf(String(value)));
    else query.set(wireName, value);
  }
  return { path: address, query };
}

/** A segment of dots or nothing would lead to another operation, encoded or not. */
function segmentOf(text: string): string {
  if (/^\.{0,2}$/.test(text)) throw new RangeError(`"${text}" cannot be part of an address`);
  return encodeSegment(text);
}
