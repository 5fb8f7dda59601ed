import { wait } from '#platform/timer';
import type { AsyncProvider } from './async';
import type { Access } from './provider';

/** For whoever can't go by what was loaded before. */
export function readAnew<T>(ref: Access, provider: AsyncProvider<T>): Promise<T> {
  ref.invalidate(provider);
  return ref.read(provider.future);
}

/** In milliseconds. */
const pause = 1000;
const patience = 5000;

/**
 * For whoever can't go on without the house's own word for what has just changed: reads until it shows that, as the
 * house's answers can lag behind what it has done. After a while it gives what it was told last.
 */
export async function readUntil<T>(read: () => Promise<T>, isShown: (value: T) => boolean): Promise<T> {
  const end = Date.now() + patience;
  while (true) {
    const value = await read();
    if (isShown(value) || Date.now() >= end) return value;
    await wait(pause);
  }
}
