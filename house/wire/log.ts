import type { IncomingHttpHeaders } from 'node:http';
import type { Frame } from './line';

export interface Entry {
  /** Unix milliseconds. */
  time: number;
  user?: number;
  method: string;
  path: string;
  query: string;
  headers: IncomingHttpHeaders;
  body?: unknown;
  status?: number;
}

const kept = 20_000;

/** What was asked and said, in order, for tests and developers. It lives in memory only. */
export class Log {
  private entries: (Entry | (Frame & { time: number }))[] = [];

  add<T extends Entry | (Frame & { time: number })>(entry: T): T {
    this.entries.push(entry);
    if (this.entries.length > kept) this.entries = this.entries.slice(-kept / 2);
    return entry;
  }

  /** Requests and frames since a moment; `match` is a part of "GET /path" or of a line's name. */
  read({ since = 0, match = '' }: { since?: number; match?: string } = {}) {
    return this.entries.filter(
      (entry) =>
        entry.time >= since &&
        ('line' in entry ? entry.line : `${entry.method} ${entry.path}`).includes(match),
    );
  }

  clear(): void {
    this.entries = [];
  }
}
