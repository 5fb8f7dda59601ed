import { wait } from '#platform/timer';
import type { AsyncProvider } from './async';
import type { Access } from './provider';

/** In milliseconds. */
const pause = 1000;
const patience = 5000;

/**
 * Reads anew what somebody has just changed, until it shows that: the house's answers can lag behind what it has done.
 * After a while it gives what it was told last.
 */
export async function readUntil<T>(
  ref: Access,
  provider: AsyncProvider<T>,
  isShown: (value: T) => boolean,
): Promise<T> {
  const end = Date.now() + patience;
  while (true) {
    ref.invalidate(provider);
    const value = await ref.read(provider.future);
    if (isShown(value) || Date.now() >= end) return value;
    await wait(pause);
  }
}
