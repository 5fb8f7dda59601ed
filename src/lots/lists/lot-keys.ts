/** A key for each lot. One can come twice: the house's list may move on between two pages. */
export function lotKeys(ids: readonly number[]): string[] {
  const times = new Map<number, number>();
  return ids.map((id) => {
    const before = times.get(id) ?? 0;
    times.set(id, before + 1);
    return before === 0 ? String(id) : `${id} ${before}`;
  });
}
