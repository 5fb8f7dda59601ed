interface DayGroup<T> {
  readonly day: Date;
  readonly items: readonly T[];
}

/**
 * Neighbours on the same day of the device's calendar, in the given order: a day that comes again has another
 * group. What has no date is left out.
 */
export function groupByDay<T>(items: readonly T[], dateOf: (item: T) => Date | undefined): DayGroup<T>[] {
  const groups: { day: Date; items: T[] }[] = [];
  for (const item of items) {
    const day = dateOf(item);
    if (!day) continue;
    const open = groups.at(-1);
    if (open?.day.toDateString() === day.toDateString()) open.items.push(item);
    else groups.push({ day, items: [item] });
  }
  return groups;
}
