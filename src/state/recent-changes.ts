import { at } from '#platform/timer';
import type { Ref } from './provider';

/**
 * The house's lists can lag behind what it has done. What it has taken, answered or pushed counts for so many
 * milliseconds over any list that was asked for within that time.
 */
export const lag = 4000;

/** What one user has changed of late. Take hold of it before the request for a change goes out. */
export class RecentChanges<T> {
  private readonly changes = new Map<string, { settledAt: number; change(told: T): T }>();
  private latest = 0;

  /** A list that was asked for before that can lack one of them. */
  get settledAt(): number {
    return this.latest;
  }

  /** Once the house has taken it. It takes the place of the last change by the same key. */
  add(key: string, change: (told: T) => T) {
    this.latest = Date.now() + lag;
    this.changes.delete(key);
    this.changes.set(key, { settledAt: this.latest, change });
  }

  /** What the house has told, with what that may lack. */
  over(told: T, askedAt: number): T {
    const recent = [...this.changes.values()].filter(({ settledAt }) => askedAt < settledAt);
    return recent.reduce((value, { change }) => change(value), told);
  }
}

/** For what only the house can write: whoever has asked for it too early loads it once more. */
export function loadOnceSettled(ref: Ref, askedAt: number, settledAt: number) {
  if (askedAt < settledAt) ref.onDispose(at(settledAt, () => ref.invalidateSelf()));
}

/** For what the house may have done without telling us: its lists tell it now, or after a while. */
export function askTwice(ask: () => void) {
  ask();
  at(Date.now() + lag, ask);
}
