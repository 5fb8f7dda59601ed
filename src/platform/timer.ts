const longest = 2 ** 31 - 1;

/** Calls back once when the clock has passed `time` (ms since the epoch), however far away that is. */
export function at(time: number, callback: () => void): () => void {
  let handle: ReturnType<typeof setTimeout>;
  const arm = () => {
    handle = setTimeout(ring, Math.min(Math.max(0, time - Date.now()), longest));
  };
  // Timers can go off a moment before the clock gets there.
  const ring = () => (Date.now() < time ? arm() : callback());
  arm();
  return () => clearTimeout(handle);
}

export const wait = (milliseconds: number) =>
  new Promise<undefined>((resolve) => setTimeout(resolve, milliseconds));
