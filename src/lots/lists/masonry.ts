/** Where the cells of a grid lie, whose columns fill up in reading order. */
export interface Masonry {
  readonly columnCount: number;
  readonly columns: readonly number[];
  /** In px; never falling from one cell to the next. */
  readonly tops: readonly number[];
  readonly heights: readonly number[];
  readonly height: number;
}

/** Each cell goes where the grid is shortest, to the left when several columns are. */
export function masonry(heights: readonly number[], columnCount: number, gap: number): Masonry {
  const ends = Array.from({ length: columnCount }, () => 0);
  const columns: number[] = [];
  const tops: number[] = [];
  for (const height of heights) {
    const top = Math.min(...ends);
    const column = ends.indexOf(top);
    columns.push(column);
    tops.push(top);
    ends[column] = top + height + gap;
  }
  return { columnCount, columns, tops, heights, height: Math.max(0, Math.max(...ends) - gap) };
}

/** A run of cells, the end excluded. */
export interface Span {
  readonly start: number;
  readonly end: number;
}

/** The first cell whose top lies at `offset` or below it. */
export function firstFrom(tops: readonly number[], offset: number): number {
  let [low, high] = [0, tops.length];
  while (low < high) {
    const middle = (low + high) >> 1;
    if (tops[middle]! < offset) low = middle + 1;
    else high = middle;
  }
  return low;
}

/** All cells of which something lies between the two offsets. */
export function cellsBetween(
  { tops, heights, columns, columnCount }: Masonry,
  from: number,
  to: number,
): Span {
  const end = firstFrom(tops, to);
  let start = firstFrom(tops, from);
  // A column's last cell that begins above may still reach down here.
  const seen = new Set<number>();
  for (let cell = start - 1; cell >= 0 && seen.size < columnCount; cell--) {
    const column = columns[cell]!;
    if (seen.has(column)) continue;
    seen.add(column);
    if (tops[cell]! + heights[cell]! > from) start = cell;
  }
  return { start: Math.min(start, end), end };
}
