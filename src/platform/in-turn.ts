/** In milliseconds. A tab can fall asleep in its turn. */
const patience = 5000;

/** Does what no two tabs of a browser shall do at once. A browser without locks does it right away. */
export async function inTurn<T>(name: string, work: () => Promise<T>): Promise<T> {
  const locks: LockManager | undefined = globalThis.navigator?.locks;
  if (!locks) return work();
  let isOn = false;
  const begin = () => {
    isOn = true;
    return work();
  };
  try {
    return await locks.request(name, { signal: AbortSignal.timeout(patience) }, begin);
  } catch (error) {
    if (isOn) throw error;
    return work();
  }
}
