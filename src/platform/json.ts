/**
 * `JSON.parse` loses the order of keys like "350", takes 12.0 for 12 and rounds integers beyond 2^53.
 * Few texts hold any of these, so the quick parser goes first; `exactJson` then reads such a text again.
 */

/** A whole number that was written with a fraction or an exponent, such as 12.0. */
export class Real {
  constructor(private readonly text: string) {}

  valueOf(): number {
    return Number(this.text);
  }

  toString(): string {
    return this.text;
  }
}

const texts = new WeakMap<object, string>();
const orders = new WeakMap<object, readonly string[]>();

const exponent = /[eE]\+?\d+[,}\]\s]/;
const emptyFraction = /\.0+[,}\]\s]/;

export function parseJson(text: string): unknown {
  const json: unknown = JSON.parse(text);
  if (typeof json !== 'object' || json === null) return json;
  if (exponent.test(text) || (text.includes('.0') && emptyFraction.test(text))) return readExactly(text);
  texts.set(json, text);
  return json;
}

/** The same answer with its keys in the order of the text, and integers beyond 2^53 as `bigint`. */
export function exactJson(json: unknown): unknown {
  const text = typeof json === 'object' && json !== null ? texts.get(json) : undefined;
  return text === undefined ? json : readExactly(text);
}

/** Keys like "350" come first in every object: when the first key is none of them, no key has moved. */
export function hasMovedKeys(json: object): boolean {
  return startsWithIndex(json) && !orders.has(json);
}

export function keysOf(json: object): readonly string[] {
  return orders.get(json) ?? Object.keys(json);
}

export function orderedObject(entries: readonly (readonly [string, unknown])[]): object {
  const json = Object.fromEntries(entries);
  if (startsWithIndex(json)) orders.set(json, [...new Set(entries.map(([key]) => key))]);
  return json;
}

function startsWithIndex(json: object): boolean {
  for (const key in json) return key >= '0' && key < ':';
  return false;
}

const token = /"[^"\\]*(?:\\.[^"\\]*)*"|[{}[\]]|[\w.+-]+/g;

/** Reads a text that is known to be valid, so that commas and colons need no look. */
function readExactly(text: string): unknown {
  const tokens = text.match(token)!;
  let at = 0;

  function read(): unknown {
    const start = tokens[at++]!;
    if (start === '{') {
      const entries: [string, unknown][] = [];
      while (tokens[at] !== '}') entries.push([readString(tokens[at++]!), read()]);
      at++;
      return orderedObject(entries);
    }
    if (start === '[') {
      const items: unknown[] = [];
      while (tokens[at] !== ']') items.push(read());
      at++;
      return items;
    }
    if (start[0] === '"') return readString(start);
    return start < 'a' ? readNumber(start) : JSON.parse(start);
  }

  return read();
}

function readString(text: string): string {
  return text.includes('\\') ? JSON.parse(text) : text.slice(1, -1);
}

function readNumber(text: string): unknown {
  const number = Number(text);
  if (!Number.isInteger(number)) return number;
  if (/[.eE]/.test(text)) return new Real(text);
  return Number.isSafeInteger(number) ? number : BigInt(text);
}

export function writeJson(json: unknown): string {
  if (json instanceof Real || typeof json === 'bigint') return String(json);
  if (Array.isArray(json)) return `[${json.map((item) => writeJson(item ?? null)).join()}]`;
  if (typeof json !== 'object' || json === null) return JSON.stringify(json);
  if ('toJSON' in json && typeof json.toJSON === 'function') return writeJson(json.toJSON());
  const fields = json as Record<string, unknown>;
  const keys = keysOf(json).filter((key) => fields[key] !== undefined);
  return `{${keys.map((key) => `${JSON.stringify(key)}:${writeJson(fields[key])}`).join()}}`;
}
