const longest = 2 ** 31 - 1;

/** Calls back once when the clock has passed `time` (ms since the epoch), however far away that is. */
export function at(time: number, callback: () => void): () => void {
  let handle: ReturnType<typeof setTimeout>;
  const arm = () => {
    const left = time - Date.now();
    handle = left <= longest ? setTimeout(callback, Math.max(0, left)) : setTimeout(arm, longest);
  };
  arm();
  return () => clearTimeout(handle);
}
