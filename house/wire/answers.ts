import type { IncomingMessage } from 'node:http';
import type { Language } from '../world/objects';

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
    readonly status = 200,
  ) {}
}

/** An answer that never ends: each thing sent is an event for the page that listens. */
export class EventStream {
  /** `open` begins to send, and returns what ends it. */
  constructor(readonly open: (send: (event: object) => void) => () => void) {}
}
