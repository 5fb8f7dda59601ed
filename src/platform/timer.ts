import { onLifeCycleChange } from './life-cycle';

/** What `setTimeout` can wait for at most, in milliseconds. */
export const longestTimer = 2 ** 31 - 1;

/**
 * Calls back once when the clock has passed `time` (ms since the epoch), however far away that is. Timers stand still
 * while a phone sleeps, so it looks again when the app is back on the screen.
 */
export function at(time: number, callback: () => void): () => void {
  let handle: ReturnType<typeof setTimeout>;
  const arm = () => {
    clearTimeout(handle);
    handle = setTimeout(ring, Math.min(Math.max(0, time - Date.now()), longestTimer));
  };
  const ring = () => {
    // Timers can go off a moment before the clock gets there.
    if (Date.now() < time) return arm();
    stop();
    callback();
  };
  const unlisten = onLifeCycleChange((state) => state === 'resumed' && arm());
  const stop = () => {
    clearTimeout(handle);
    unlisten();
  };
  arm();
  return stop;
}

/** In milliseconds; never less than nothing, also when the phone's clock has been set back. */
export const timeSince = (time: number) => Math.abs(Date.now() - time);

/** In milliseconds. Drawn anew each time: phones that ask again in step would keep a house overloaded. */
export const retryDelay = () => 5000 + Math.random() * 10_000;

export const wait = (milliseconds: number) =>
  new Promise<undefined>((resolve) => setTimeout(resolve, milliseconds));
