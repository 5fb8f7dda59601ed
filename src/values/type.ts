import { bareKey, hasMovedKeys, plainJson, Real } from '#platform/json';
import { DeserializationError, FormatError } from './failures';
import { instantOf } from './instant';

/** What a type must know of the answer that it is read from. */
export interface Reading {
  /** An unknown enum value fails the answer instead of becoming the enum's first constant. */
  readonly strictEnums: boolean;
  /** The JSON has the order of its keys and all digits of its integers. */
  readonly exact: boolean;
}

/** Thrown on JSON that the quick parser may have altered; the registry then reads the exact one. */
export const inexact = new Error('The JSON must be read exactly');

export interface Readable<Value> {
  read(json: unknown, reading: Reading): Value;
}

/** How one kind of value travels as JSON. `Init` is what `build` takes for it. */
export interface Type<Value, Init = Value> extends Readable<Value> {
  readonly label: string;
  /** The value as JSON; of a model only the keys that are set. */
  write(value: Value): unknown;
  /** What a list or a map holds. */
  readonly item?: Type<unknown>;
  /** Only types that hold others: makes the value from what was given, or an empty one. */
  build?(init?: Init): Value;
}

export function misfit(label: string, json: unknown): never {
  const kind = json === null ? 'null' : Array.isArray(json) ? 'a list' : `a ${typeof json}`;
  throw new DeserializationError(label, `${kind} is no ${label}`);
}

/** A number such as 12.0 is held by an object of its own. */
export const isObject = (json: unknown): json is Readonly<Record<string, unknown>> =>
  typeof json === 'object' && json !== null && !Array.isArray(json) && !(json instanceof Real);

/** Adds a level to a failure on its way out. */
export function wrapped(label: string, failure: unknown): unknown {
  return failure === inexact || failure instanceof FormatError
    ? failure
    : new DeserializationError(label, failure);
}

export const text: Type<string> = {
  label: 'text',
  read: (json) => (typeof json === 'string' ? json : misfit('text', json)),
  write: (value) => value,
};

export const boolean: Type<boolean> = {
  label: 'boolean',
  read: (json) => (typeof json === 'boolean' ? json : misfit('boolean', json)),
  write: (value) => value,
};

/**
 * A whole number of up to 64 bits. Identifiers beyond 2^53 are held as `bigint`, which compares and prints
 * exactly; nobody calculates with them.
 */
export const integer: Type<number> = {
  label: 'integer',
  read(json, reading) {
    if (Number.isSafeInteger(json)) return json as number;
    if (typeof json === 'bigint' && BigInt.asIntN(64, json) === json) return json as unknown as number;
    if (Number.isInteger(json) && !reading.exact) throw inexact;
    return misfit('integer', json);
  },
  write: (value) => value,
};

const unusualNumbers = new Map<unknown, number>([
  ['NaN', Number.NaN],
  ['INF', Number.POSITIVE_INFINITY],
  ['-INF', Number.NEGATIVE_INFINITY],
]);

export const number: Type<number> = {
  label: 'number',
  read(json) {
    if (typeof json === 'number') return json;
    if (json instanceof Real) return Number(json);
    return typeof json === 'bigint' ? Number(json) : (unusualNumbers.get(json) ?? misfit('number', json));
  },
  write(value) {
    if (Number.isFinite(value)) return value;
    return Number.isNaN(value) ? 'NaN' : value > 0 ? 'INF' : '-INF';
  },
};

/** An instant, as ISO-8601 text. */
export const dateTime: Type<Date> = {
  label: 'date-time',
  read: (json) => (typeof json === 'string' ? instantOf(json) : misfit('date-time', json)),
  write: (value) => value.toISOString(),
};

/** Any JSON, kept as it came. */
export const json: Type<unknown> = {
  label: 'JSON',
  read(value, { exact }) {
    if (!exact && hasRounded(value)) throw inexact;
    return plainJson(value);
  },
  write: (value) => value,
};

function hasRounded(value: unknown): boolean {
  if (typeof value === 'number') return Number.isInteger(value) && !Number.isSafeInteger(value);
  return typeof value === 'object' && value !== null && Object.values(value).some(hasRounded);
}

// @__NO_SIDE_EFFECTS__
export function list<Value, Init>(item: Type<Value, Init>): Type<readonly Value[], readonly Init[]> {
  const label = `list of ${item.label}`;
  return {
    label,
    item: item as Type<unknown>,
    read(json, reading) {
      if (!Array.isArray(json)) return misfit(label, json);
      try {
        return json.map((each) => item.read(each, reading));
      } catch (failure) {
        throw wrapped(label, failure);
      }
    },
    write: (values) => values.map((each) => item.write(each)),
    build: (inits = []) => inits.map((each) => (item.build ? item.build(each) : (each as unknown as Value))),
  };
}

/** For a model that holds others of its own kind. */
// @__NO_SIDE_EFFECTS__
export function lazy<Value, Init>(label: string, type: () => Type<Value, Init>): Type<Value, Init> {
  return {
    label,
    read: (json, reading) => type().read(json, reading),
    write: (value) => type().write(value),
    build: (init) => type().build!(init),
  };
}

export type Entries<Value> = ReadonlyMap<string, Value> | Readonly<Record<string, Value>>;

/** Texts to values, in the order of the JSON. Unlike everywhere else, a null is kept here. */
// @__NO_SIDE_EFFECTS__
export function map<Value, Init>(
  item: Type<Value, Init>,
): Type<ReadonlyMap<string, Value | null>, Entries<Init | null>> {
  const label = `map of ${item.label}`;
  return {
    label,
    item: item as Type<unknown>,
    read(json, reading) {
      if (!isObject(json)) return misfit(label, json);
      if (!reading.exact && hasMovedKeys(json)) throw inexact;
      try {
        const values = new Map<string, Value | null>();
        for (const key in json) {
          const each = json[key];
          values.set(bareKey(key), each === null ? null : item.read(each, reading));
        }
        return values;
      } catch (failure) {
        throw wrapped(label, failure);
      }
    },
    write: (values) =>
      Object.fromEntries([...values].map(([key, each]) => [key, each === null ? null : item.write(each)])),
    build(inits = {}) {
      const entries = inits instanceof Map ? [...inits] : Object.entries(inits);
      return new Map(
        entries.map(([key, each]) => [key, each === null || !item.build ? each : item.build(each)]),
      );
    },
  };
}
