/** A fixed wait in milliseconds, and the bound below which a random one is added. */
export interface BackOffStep {
  minAttemptDelayMs: number;
  variableDelayTimeFrameMs: number;
}

const steps = (...rows: [number, number][]): readonly BackOffStep[] =>
  rows.map(([minAttemptDelayMs, variableDelayTimeFrameMs]) => ({
    minAttemptDelayMs,
    variableDelayTimeFrameMs,
  }));

export const liveBackOff = steps(
  [500, 500],
  [1000, 1000],
  [1500, 1500],
  [3000, 2000],
  [6000, 3000],
  [8000, 5000],
);

export const onlineBackOff = steps([1000, 250], [2000, 500], [4000, 1000], [6000, 2000], [8000, 5000]);

/** How long to wait before connecting again; attempts beyond the table wait as long as its last row says. */
export function computeBackOffTiming(attempt: number, table: readonly BackOffStep[]): number {
  const { minAttemptDelayMs, variableDelayTimeFrameMs } = table[Math.min(attempt, table.length - 1)]!;
  return minAttemptDelayMs + Math.floor(Math.random() * variableDelayTimeFrameMs);
}
