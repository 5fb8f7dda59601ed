import { setTimeout as pause } from 'node:timers/promises';

/** What happens to a request instead of, or on top of, the house's own answer. */
export interface Rule {
  /** "GET /dozVesko/lot/search", or the path of one request. */
  match: string;
  query?: Record<string, string>;
  user?: number;
  /** How often it applies; always without it. */
  times?: number;
  /** In milliseconds; it holds back the deed too. */
  delay?: number;
  /** Holds back as `delay` does, until this is settled; for tests. */
  until?: Promise<unknown>;
  /** No answer ever comes. */
  hang?: boolean;
  /** The connection is lost. */
  cut?: boolean;
  status?: number;
  headers?: Record<string, string>;
  /** Sent as it stands. */
  body?: string;
  /** Merged into the true answer. */
  patch?: object;
  /** The house does at once what it was asked to, and only the answer is late or spoiled. */
  after?: boolean;
  /** For so many milliseconds after a deed it still tells how things stood before that; for what is only read. */
  behind?: number;
}

interface Asked {
  operation: string;
  path: string;
  query: URLSearchParams;
  user: number | undefined;
}

/** Ways to make the house slow, wrong or unreachable. */
export class Rules {
  /** For every answer, in milliseconds. */
  latency = { min: 0, max: 0 };
  private rules: Rule[] = [];

  /** Replaces all rules. */
  set(rules: readonly Rule[]): void {
    this.rules = rules.map((rule) => ({ ...rule }));
  }

  add(rule: Rule): void {
    this.rules.push({ ...rule });
  }

  list(): readonly Rule[] {
    return this.rules;
  }

  /** The first rule that fits; using it up counts. */
  take({ operation, path, query, user }: Asked): Rule | undefined {
    const rule = this.rules.find(
      (one) =>
        one.times !== 0 &&
        (one.match === operation || one.match === path) &&
        (one.user === undefined || one.user === user) &&
        Object.entries(one.query ?? {}).every(([name, value]) => query.getAll(name).includes(value)),
    );
    if (rule?.times) rule.times--;
    return rule;
  }

  async wait(rule: Rule | undefined): Promise<void> {
    const { min, max } = this.latency;
    const time = min + Math.random() * (max - min) + (rule?.delay ?? 0);
    if (time > 0) await pause(time);
    await rule?.until;
  }
}

export const spoils = (rule: Rule | undefined) =>
  rule !== undefined && (rule.hang || rule.cut || rule.status !== undefined || rule.body !== undefined);

/** Objects are merged key by key; everything else is replaced. */
export function merged(base: unknown, patch: unknown): unknown {
  const isObject = (value: unknown): value is Record<string, unknown> =>
    typeof value === 'object' && value !== null && !Array.isArray(value);
  if (!isObject(base) || !isObject(patch)) return patch;
  const entries = Object.entries(patch).map(([key, value]) => [key, merged(base[key], value)]);
  return { ...base, ...Object.fromEntries(entries) };
}
