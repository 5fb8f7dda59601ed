import { vi } from 'vitest';

/** Whatever waits until the house's lists have had time waits no longer: the clock moves on instead. */
export function hurry() {
  const { setTimeout } = globalThis;
  const { now } = Date;
  let skipped = 0;
  vi.spyOn(Date, 'now').mockImplementation(() => now() + skipped);
  vi.spyOn(globalThis, 'setTimeout').mockImplementation(((callback: () => void, wait = 0) => {
    // Requests give up after 5000.
    if (wait < 1000 || wait >= 5000) return setTimeout(callback, wait);
    const end = Date.now() + wait;
    return setTimeout(() => {
      skipped += Math.max(0, end - Date.now());
      callback();
    }, 20);
  }) as typeof setTimeout);
}
