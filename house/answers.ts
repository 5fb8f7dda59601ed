import type { IncomingMessage } from 'node:http';
import type { Language } from './objects';

/** What a service says instead of an answer. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly code: string,
    readonly params: Record<string, string> = {},
  ) {
    super(code);
  }
}

/** A request as the services see it. */
export interface Call {
  request: IncomingMessage;
  query: URLSearchParams;
  // biome-ignore lint/suspicious/noExplicitAny: what a stranger sends
  body: any;
  language: Language;
  /** A number in the path; 404 for anything else. */
  id(name: string): number;
  text(name: string): string;
}

export type Operation = (call: Call) => unknown;

/** Operations by method and path: "GET /dozVesko/lot/{id}". */
export type Service = Record<string, Operation>;

/** Answers that are no JSON. */
export class Document {
  constructor(
    readonly type: string,
    readonly content: string | Uint8Array,
    readonly headers: Record<string, string> = {},
  ) {}
}

/** As `JSON.stringify`, but a map keeps the order of its entries, which numeric keys of an object would lose. */
export function writeJson(value: unknown): string {
  if (value instanceof Map) {
    return `{${[...value].map(([key, entry]) => `${JSON.stringify(String(key))}:${writeJson(entry)}`).join()}}`;
  }
  if (Array.isArray(value)) return `[${value.map((entry) => writeJson(entry ?? null)).join()}]`;
  if (typeof value === 'object' && value !== null) {
    return `{${Object.entries(value)
      .filter(([, entry]) => entry !== undefined)
      .map(([key, entry]) => `${JSON.stringify(key)}:${writeJson(entry)}`)
      .join()}}`;
  }
  return JSON.stringify(value);
}
