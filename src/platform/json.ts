/**
 * `JSON.parse` sorts keys like "350" to the front, takes 12.0 for 12 and rounds integers beyond 2^53. Its result
 * is put right where an answer needs it, at a fraction of the cost of a parser of our own: keys like "350" get a
 * mark, which keeps them in their place, and the few texts with unusual numbers are read by `readExactly`.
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

const mark = '\x7f';
const texts = new WeakMap<object, string>();

/** The JSON of a text. Keys that are numbers are marked: `bareKey` and `plainJson` give them back. */
export function parseJson(text: string): unknown {
  const json: unknown = JSON.parse(startsWithNumber(text) ? text.replace(numberKey, `$1${mark}$2`) : text);
  if (typeof json !== 'object' || json === null) return json;
  if (hasReal(text)) return readExactly(text);
  texts.set(json, text);
  return json;
}

/** The same JSON read again with care: all keys in their place, integers beyond 2^53 as `bigint`. */
export function exactJson(json: unknown): unknown {
  const text = typeof json === 'object' && json !== null ? texts.get(json) : undefined;
  return text === undefined ? json : readExactly(text);
}

/** Whether a key has lost its place, which `parseJson` does not notice in every text. */
export function hasMovedKeys(json: object): boolean {
  for (const key in json) return isDigit(key, 0);
  return false;
}

export function bareKey(key: string): string {
  return key[0] === mark ? key.slice(1) : key;
}

export function plainJson(json: unknown): unknown {
  if (Array.isArray(json)) return json.map(plainJson);
  if (typeof json !== 'object' || json === null || json instanceof Real) return json;
  return Object.fromEntries(Object.entries(json).map(([key, value]) => [bareKey(key), plainJson(value)]));
}

const numberKey = /([{,]\s*")(\d+"\s*:)/g;

/** Whether some object begins with a key like "350". */
function startsWithNumber(text: string): boolean {
  for (let at = text.indexOf('{"'); at !== -1; at = text.indexOf('{"', at + 2)) {
    if (isDigit(text, at + 2)) return true;
  }
  return false;
}

const real = /\.(?:0+|\d+[eE]\+?\d+)[\s,\]}]/y;

/**
 * Whether there may be a whole number with a fraction or an exponent. Exponents without a point or a plus need no
 * look: nothing writes them below 2^53, and integers beyond it are read again anyway.
 */
function hasReal(text: string): boolean {
  for (let at = text.indexOf('.'); at !== -1; at = text.indexOf('.', at + 1)) {
    real.lastIndex = at;
    if (isDigit(text, at + 1) && real.test(text)) return true;
  }
  return text.includes('+') && /\d[eE]\+\d/.test(text);
}

function isDigit(text: string, at: number): boolean {
  const code = text.charCodeAt(at);
  return code >= 48 && code <= 57;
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
      while (tokens[at] !== '}') {
        const key = readString(tokens[at++]!);
        entries.push([/^\d+$/.test(key) ? mark + key : key, read()]);
      }
      at++;
      return Object.fromEntries(entries);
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

/** `JSON.stringify` for what `parseJson` gives. */
export function writeJson(json: unknown): string {
  if (json instanceof Real || typeof json === 'bigint') return String(json);
  if (Array.isArray(json)) return `[${json.map((item) => writeJson(item ?? null)).join()}]`;
  if (typeof json !== 'object' || json === null) return JSON.stringify(json);
  if ('toJSON' in json && typeof json.toJSON === 'function') return writeJson(json.toJSON());
  const entries = Object.entries(json).filter(([, value]) => value !== undefined);
  return `{${entries.map(([key, value]) => `${JSON.stringify(key)}:${writeJson(value)}`).join()}}`;
}
